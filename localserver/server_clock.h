#pragma once
#include <cstdint>
#include <filesystem>

/// The server's clock. It follows the machine's but never goes back, not even between two runs. Otherwise, after the
/// machine's clock was set ahead by mistake and then back, what players began in between would not end before the wrong
/// date.
class ServerClock {
public:
    /// Remembers the server's time in `file`.
    explicit ServerClock(std::filesystem::path file);

    /// Returns the server's time when the machine's clock shows `machineTime`.
    std::int64_t At(std::int64_t machineTime);

private:
    std::filesystem::path _file;
    std::int64_t _latest = 0, _ahead = 0, _kept = 0;
};
