#include "engine/sound/sound_clip.h"

#include <cmath>
#include <stdexcept>

#include "engine/sound/sound_device.h"
#include "engine/sound/sound_mixer.h"

namespace {

std::uint32_t Number(std::string_view bytes, std::size_t at, int size) {
    std::uint32_t value = 0;
    for (int i = size; i-- > 0;) value = value << 8 | std::uint8_t(bytes[at + std::size_t(i)]);
    return value;
}

/// Seconds of a plain or packed wave file, 0 when it is none or cut short. Read here and not by the sound library,
/// which answers only while a loudspeaker is open: lengths must not depend on one.
double LengthOf(std::string_view file) {
    if (file.size() < 12 || file.substr(0, 4) != "RIFF" || file.substr(8, 4) != "WAVE") return 0;
    std::uint32_t rate = 0, bytesPerSecond = 0, frames = 0;
    for (std::size_t at = 12; at + 8 <= file.size();) {
        const std::string_view name = file.substr(at, 4);
        const std::size_t size = Number(file, at + 4, 4);
        at += 8;
        if (size > file.size() - at) return 0;
        if (name == "fmt " && size >= 16) {
            const bool isPlain = Number(file, at, 2) == 1;
            (isPlain ? bytesPerSecond : rate) = Number(file, at + (isPlain ? 8 : 4), 4);
        }
        if (name == "fact" && size >= 4) frames = Number(file, at, 4);
        if (name == "data") return bytesPerSecond ? double(size) / bytesPerSecond : rate ? double(frames) / rate : 0;
        at += size + size % 2;
    }
    return 0;
}

}  // namespace

std::unique_ptr<Asset> SoundClip::Make(const std::string&, std::string_view content) {
    auto data = std::make_shared<SoundData>();
    data->Length = LengthOf(content);
    if (data->Length == 0) throw std::runtime_error("is no complete wave file");
    if (SoundDevice::IsOpen()) {
        data->Samples = SoundDevice::Decode(content);
        // Packed sounds end with silence that fills their last block, which loops must not have.
        const auto length = std::size_t(std::lround(data->Length * SoundMixer::Rate)) * 2;
        if (data->Samples.size() > length) data->Samples.resize(length);
    }
    auto clip = std::make_unique<SoundClip>();
    clip->Data = std::move(data);
    return clip;
}
