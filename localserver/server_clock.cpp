#include "localserver/server_clock.h"

#include <algorithm>
#include <fstream>

ServerClock::ServerClock(std::filesystem::path file) : _file(std::move(file)) {
    std::ifstream(_file) >> _latest >> _ahead;
}

std::int64_t ServerClock::At(std::int64_t machineTime) {
    // Keeps the server's clock ahead of a machine's clock that was set back, until the latter has caught up.
    _ahead = machineTime >= _latest ? 0 : std::max(_ahead, _latest - machineTime);
    _latest = machineTime + _ahead;
    constexpr int SecondsBetweenNotes = 10;
    if (_latest - _kept >= SecondsBetweenNotes) {
        std::ofstream(_file) << _latest << ' ' << _ahead;
        _kept = _latest;
    }
    return _latest;
}
