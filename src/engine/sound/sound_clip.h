#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/assets.h"

/// The content of a sound clip. Whatever plays the clip shares it, so the clip may be unloaded at any time.
struct SoundData {
    double Length = 0;                  // seconds
    std::vector<std::int16_t> Samples;  // left and right in turn; empty without a loudspeaker
    std::string Packed;  // instead of `Samples`, for long clips: Ogg Vorbis, unpacked only while it plays
};

/// A sound file, ready to play.
class SoundClip : public Asset {
public:
    double Length() const { return Data->Length; }
    std::shared_ptr<const SoundData> Data;

    /// Makes a clip from a file's content, for `Assets::Register("SoundClip", SoundClip::Make)`. Throws for anything
    /// but wave files and Ogg Vorbis.
    static std::unique_ptr<Asset> Make(const std::string& file, std::string_view content);
};
