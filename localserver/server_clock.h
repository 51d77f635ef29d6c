#pragma once
#include <cstdint>
#include <filesystem>

/// The server's own clock. It follows the machine's but never goes back, not even between two runs: when somebody has
/// set the machine's clock wrong and right again, all that was begun meanwhile would take until that wrong date.
class ServerClock {
public:
    /// Remembers its time in that file.
    explicit ServerClock(std::filesystem::path file);

    /// What it shows while the machine's clock shows `machineTime`.
    std::int64_t At(std::int64_t machineTime);

private:
    std::filesystem::path _file;
    std::int64_t _latest = 0, _ahead = 0, _kept = 0;
};
