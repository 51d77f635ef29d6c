#pragma once
#include <cstdint>
#include <filesystem>

/// The server's own clock. It follows the machine's clock but never goes back, not even between two runs. Otherwise, if
/// somebody set the machine's clock to a later date by mistake and then back, whatever players began in between would
/// not end before that date.
class ServerClock {
public:
    /// Remembers the server's time in `file`.
    explicit ServerClock(std::filesystem::path file);

    /// Returns the server's time at the moment when the machine's clock shows `machineTime`.
    std::int64_t At(std::int64_t machineTime);

private:
    std::filesystem::path _file;
    std::int64_t _latest = 0, _ahead = 0, _kept = 0;
};
