#pragma once
#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

/// Reads an Ogg Vorbis file with libvorbisfile, on any thread and without a loudspeaker. The mixer library could read
/// such files too, but silences everything while it does.
class OggReader {
public:
    /// Opens a file, whose `bytes` must outlive the reader. Throws `std::runtime_error` unless the file is mono or
    /// stereo at the mixer's rate.
    explicit OggReader(std::string_view bytes);
    ~OggReader();

    double Seconds() const;
    /// All samples of the sound, left and right in turn. A damaged file gives what comes before the damage.
    std::vector<std::int16_t> ReadAll();

private:
    struct Vorbis;
    std::unique_ptr<Vorbis> _vorbis;
};
