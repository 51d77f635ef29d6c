/*
 * Turns a sound file's bytes into `SoundData` that players can share. The length is found first,
 * which needs no loudspeaker, and a length of 0 rejects the file. Content is stored only while the
 * device is open: a copy of the packed bytes for Ogg, decoded samples for the rest.
 */
#include "engine/sound/sound_clip.h"

#include <stdexcept>

#include "engine/sound/ogg_reader.h"
#include "engine/sound/sound_device.h"

namespace {

// The lowest byte comes first: the bytes 44 AC 00 00 give 0xAC44, which is 44100.
std::uint32_t Number(std::string_view bytes, std::size_t at, int size) {
    std::uint32_t value = 0;
    for (int i = size; i-- > 0;) value = value << 8 | std::uint8_t(bytes[at + std::size_t(i)]);
    return value;
}

/// The length of a plain wave file in seconds; 0 when the file is broken or of another kind. The sound library would
/// tell it only while a loudspeaker is open.
double LengthOf(std::string_view file) {
    if (file.size() < 12 || file.substr(0, 4) != "RIFF" || file.substr(8, 4) != "WAVE") return 0;
    std::uint32_t bytesPerSecond = 0;
    // Each chunk is a 4-byte name, a 4-byte size and the content. The format must come before the
    // data, whose length depends on it: 352800 bytes at 176400 per second last 2 seconds.
    for (std::size_t at = 12; at + 8 <= file.size();) {
        const std::string_view name = file.substr(at, 4);
        const std::size_t size = Number(file, at + 4, 4);
        at += 8;
        if (size > file.size() - at) return 0;
        if (name == "fmt " && size >= 16 && Number(file, at, 2) == 1) bytesPerSecond = Number(file, at + 8, 4);
        if (name == "data") return bytesPerSecond ? double(size) / bytesPerSecond : 0;
        // A chunk of odd size is followed by a padding byte, so 5 bytes of content take 6.
        at += size + size % 2;
    }
    return 0;
}

}  // namespace

std::unique_ptr<Asset> SoundClip::Make(const std::string&, std::string_view content) {
    auto data = std::make_shared<SoundData>();
    const bool isPacked = content.starts_with("OggS");
    data->Length = isPacked ? OggReader(content).Seconds() : LengthOf(content);
    if (data->Length == 0) throw std::runtime_error("is no complete sound file");
    if (SoundDevice::IsOpen()) {
        if (isPacked)
            data->Packed = content;
        else
            data->Samples = SoundDevice::Decode(content);
    }
    auto clip = std::make_unique<SoundClip>();
    clip->Data = std::move(data);
    return clip;
}
