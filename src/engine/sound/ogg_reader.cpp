/*
 * Unpacks Ogg Vorbis held in memory to 16-bit stereo samples. The constructor gives libvorbisfile
 * callbacks that treat the bytes as a file, then rejects content of the wrong form, so the other
 * methods work on a checked stream. `ReadAll` moves the read position and does not rewind, so a
 * second call goes on from where the first ended.
 */
#include "engine/sound/ogg_reader.h"

#define OV_EXCLUDE_STATIC_CALLBACKS
#include <vorbis/vorbisfile.h>

#include <algorithm>
#include <stdexcept>

#include "engine/sound/sound_mixer.h"

struct OggReader::Vorbis {
    explicit Vorbis(std::string_view content) : bytes(content) {
        if (ov_open_callbacks(this, &file, nullptr, 0, {&Take, &Seek, nullptr, &Tell}) != 0)
            throw std::runtime_error("is no complete Ogg Vorbis file");
    }
    ~Vorbis() { ov_clear(&file); }

    // Near the end `copy` gives fewer bytes than asked, and at the end 0, which the library takes
    // as the end of the file. It would throw for a position past the end, which `Seek` refuses to
    // set.
    static std::size_t Take(void* to, std::size_t size, std::size_t count, void* source) {
        auto& self = *static_cast<Vorbis*>(source);
        const std::size_t taken = self.bytes.copy(static_cast<char*>(to), size * count, self.next);
        self.next += taken;
        return taken / size;
    }
    static int Seek(void* source, ogg_int64_t offset, int from) {
        auto& self = *static_cast<Vorbis*>(source);
        offset += ogg_int64_t(from == SEEK_SET ? 0 : from == SEEK_CUR ? self.next : self.bytes.size());
        if (offset < 0 || offset > ogg_int64_t(self.bytes.size())) return -1;
        self.next = std::size_t(offset);
        return 0;
    }
    static long Tell(void* source) { return long(static_cast<Vorbis*>(source)->next); }

    std::string_view bytes;
    std::size_t next = 0;
    OggVorbis_File file;
};

OggReader::OggReader(std::string_view bytes) : _vorbis(std::make_unique<Vorbis>(bytes)) {
    constexpr double longest = 20 * 60;  // seconds: `ReadAll` makes room for what the file claims
    const vorbis_info& info = *ov_info(&_vorbis->file, 0);
    // Streams chained in one file may differ in rate and channels, and `info` describes the first
    // alone, so exactly one is accepted. At the longest, the samples take 1200 * 44100 * 4 bytes,
    // about 212 MB.
    if (ov_streams(&_vorbis->file) != 1 || info.rate != SoundMixer::Rate || info.channels > 2 || Seconds() > longest)
        throw std::runtime_error("is not the kind of Ogg Vorbis file that the game plays");
}
OggReader::~OggReader() = default;

double OggReader::Seconds() const {
    return std::max(ov_time_total(&_vorbis->file, -1), 0.0);
}

std::vector<std::int16_t> OggReader::ReadAll() {
    OggVorbis_File* file = &_vorbis->file;
    // In a mono file this is 0, so both sides get the same channel.
    const int right = ov_info(file, 0)->channels - 1;
    std::vector<std::int16_t> samples;
    samples.reserve(std::size_t(std::max<ogg_int64_t>(ov_pcm_total(file, -1), 0)) * 2);
    float** sides = nullptr;
    // Decoded peaks can pass 1.0, and without the clamp they would not fit 16 bits: 1.2 * 32767 is
    // 39320.
    for (long frames = 0; (frames = ov_read_float(file, &sides, 4096, nullptr)) > 0;)
        for (long i = 0; i < frames; ++i)
            for (const int side : {0, right})
                samples.push_back(std::int16_t(std::clamp(sides[side][i], -1.0f, 1.0f) * 32767));
    return samples;
}
