#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

class SoundMixer;

/// The loudspeaker: plays what the mixer renders, and decodes sound files. All use of the system's sound library is
/// behind this class.
class SoundDevice {
public:
    /// Opens the loudspeaker. Without one the device stays closed and the game silent, which is no error.
    explicit SoundDevice(SoundMixer& mixer);
    ~SoundDevice();
    SoundDevice(const SoundDevice&) = delete;
    SoundDevice& operator=(const SoundDevice&) = delete;

    static bool IsOpen();
    /// Decodes a sound file to stereo samples at the mixer's rate, on any thread, while the device is open. May throw.
    static std::vector<std::int16_t> Decode(std::string_view file);

private:
    bool _isMine = false;
};
