#pragma once
#include <cstdint>
#include <filesystem>

/// The server's own clock. It follows the machine's clock but never goes back, not even between two runs. Otherwise,
/// once somebody has set the machine's clock wrong and right again, all that players began in between would take until
/// the wrong date.
class ServerClock {
public:
    /// Remembers the server's time in that file.
    explicit ServerClock(std::filesystem::path file);

    /// Returns the server's time at the moment when the machine's clock shows `machineTime`.
    std::int64_t At(std::int64_t machineTime);

private:
    std::filesystem::path _file;
    std::int64_t _latest = 0, _ahead = 0, _kept = 0;
};
