#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"

/// What a clip consists of. Whatever plays it holds it too, so that a clip may be unloaded at any time.
struct SoundData {
    double Length = 0;                  // seconds
    std::vector<std::int16_t> Samples;  // both sides in turn; empty without a loudspeaker
    std::string Packed;  // instead of them, for long clips: Ogg Vorbis, which is unpacked only while it plays
};

/// A sound file, ready to be played.
class SoundClip : public Asset {
public:
    double Length() const { return Data->Length; }
    std::shared_ptr<const SoundData> Data;

    /// For `Assets::Register("SoundClip", SoundClip::Make)`. Throws when the content is neither a wave file nor
    /// Ogg Vorbis.
    static std::unique_ptr<Asset> Make(const std::string& file, std::string_view content);
};
