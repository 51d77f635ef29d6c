/*
 * Packs a sound into the bytes of a wave or Ogg Vorbis file, held in memory as a string. Both
 * formats carry the stamp in a comment ahead of the samples, where StampIn finds it again from the
 * file's beginning alone. WaveFile nests chunks inside chunks; OggFile runs a VorbisEncoder, which
 * writes its headers when it is made and then encodes one sound.
 */
#include "artkit/sound/sound_files.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <stdexcept>
#include <vector>

namespace artkit::sound {

namespace {

// Vorbis comments have the form NAME=value, so the mark has to end with the equals sign. Clips
// written with another mark would seem to have no stamp.
constexpr std::string_view StampMark = "SOURCES=";

// The lowest byte goes first, as wave files want it: 44100 in four bytes is 44 AC 00 00.
void Put(std::string& out, std::size_t value, int bytes) {
    for (int i = 0; i < bytes; ++i) out.push_back(static_cast<char>(value >> (8 * i)));
}

// `name` must have four characters. The size counts the content alone, and no padding is added, so
// the content needs an even length; the comment has 8 + 32 = 40 bytes.
std::string Chunk(std::string name, const std::string& content) {
    Put(name, content.size(), 4);
    return name + content;
}

/// Returns the sound's channels as they are stored: a single one when left and right are the same.
std::vector<const std::vector<float>*> SidesOf(const Stereo& sound) {
    // The pointers reach into `sound`, which must outlive them.
    if (sound.Left == sound.Right) return {&sound.Left};
    return {&sound.Left, &sound.Right};
}

class VorbisEncoder {
public:
    VorbisEncoder(int channels, const std::string& comment) {
        constexpr float quality = 0.4f;  // about 100 kbit/s for two sides
        vorbis_info_init(&_info);
        if (vorbis_encode_init_vbr(&_info, channels, SampleRate, quality) != 0)
            throw std::runtime_error("libvorbis cannot encode this sound");
        vorbis_analysis_init(&_state, &_info);
        vorbis_block_init(&_state, &_block);
        ogg_stream_init(&_stream, 1);  // a fixed number, so that the same sound gives the same bytes

        vorbis_comment comments;
        vorbis_comment_init(&comments);
        vorbis_comment_add(&comments, comment.c_str());
        ogg_packet headers[3];
        vorbis_analysis_headerout(&_state, &comments, &headers[0], &headers[1], &headers[2]);
        // The order is fixed by the format: identification, comments, setup. The stream copies the
        // packets, so the comments can be cleared afterwards.
        for (ogg_packet& header : headers) ogg_stream_packetin(&_stream, &header);
        vorbis_comment_clear(&comments);
        TakePages(ogg_stream_flush);  // the sound must begin on a page of its own
    }
    ~VorbisEncoder() {
        ogg_stream_clear(&_stream);
        vorbis_block_clear(&_block);
        vorbis_dsp_clear(&_state);
        vorbis_info_clear(&_info);
    }
    // libvorbis keeps pointers between these members, and a copy would also free them twice.
    VorbisEncoder(const VorbisEncoder&) = delete;

    // Works once for each encoder, since it ends the stream and moves the bytes out. `sides` must
    // match the constructor's channel count and have equal lengths.
    std::string Encode(const std::vector<const std::vector<float>*>& sides) {
        constexpr std::size_t atOnce = 4096;
        const std::size_t frames = sides.front()->size();
        for (std::size_t start = 0; start < frames; start += atOnce) {
            const std::size_t count = std::min(atOnce, frames - start);
            float** room = vorbis_analysis_buffer(&_state, int(count));
            for (std::size_t i = 0; i < sides.size(); ++i) std::copy_n(sides[i]->data() + start, count, room[i]);
            Analyse(int(count));
        }
        Analyse(0);  // tells the encoder that the sound has ended
        TakePages(ogg_stream_flush);
        return std::move(_file);
    }

private:
    void Analyse(int frames) {
        vorbis_analysis_wrote(&_state, frames);
        // Samples that do not yet fill a block wait inside the encoder for the next call.
        while (vorbis_analysis_blockout(&_state, &_block) == 1) {
            vorbis_analysis(&_block, nullptr);
            vorbis_bitrate_addblock(&_block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&_state, &packet);)
                ogg_stream_packetin(&_stream, &packet);
            // Takes only pages that are full; ogg_stream_flush, used for the headers and the end,
            // also forces out a partly filled one.
            TakePages(ogg_stream_pageout);
        }
    }
    void TakePages(int (*next)(ogg_stream_state*, ogg_page*)) {
        for (ogg_page page; next(&_stream, &page);) {
            // A page points into the stream's own storage, so it is copied before the next call.
            _file.append(reinterpret_cast<const char*>(page.header), std::size_t(page.header_len));
            _file.append(reinterpret_cast<const char*>(page.body), std::size_t(page.body_len));
        }
    }

    vorbis_info _info;
    vorbis_dsp_state _state;
    vorbis_block _block;
    ogg_stream_state _stream;
    std::string _file;
};

}  // namespace

std::string WaveFile(const Stereo& sound, const std::string& stamp) {
    const auto sides = SidesOf(sound);
    std::string format, samples;
    Put(format, 1, 2);  // the format of plain samples
    Put(format, sides.size(), 2);
    Put(format, SampleRate, 4);
    Put(format, SampleRate * sides.size() * 2, 4);
    Put(format, sides.size() * 2, 2);
    Put(format, 16, 2);
    for (std::size_t i = 0; i < sound.Frames(); ++i)
        for (const auto* side : sides)
            Put(samples, std::uint16_t(std::lround(std::clamp((*side)[i], -1.0f, 1.0f) * 32767)), 2);
    // Stands before the samples so that the stamp falls within StampedStart: with this layout it
    // takes bytes 64 to 95.
    const std::string comment = Chunk("LIST", "INFO" + Chunk("ICMT", std::string(StampMark) + stamp));
    return Chunk("RIFF", "WAVE" + Chunk("fmt ", format) + comment + Chunk("data", samples));
}

std::string OggFile(const Stereo& sound, const std::string& stamp) {
    const auto sides = SidesOf(sound);
    return VorbisEncoder(int(sides.size()), std::string(StampMark) + stamp).Encode(sides);
}

std::string StampIn(std::string_view start) {
    const std::size_t mark = start.find(StampMark);
    // Cuts a fixed length, so a stamp must have exactly StampSize characters, as Digest::Text
    // gives.
    return mark == start.npos ? "" : std::string(start.substr(mark + StampMark.size(), StampSize));
}

}  // namespace artkit::sound
