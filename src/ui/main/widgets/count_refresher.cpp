/*
 * Interpolates linearly between the number shown when `SetParams` was called and the target. The
 * owner calls `RefreshCount` again and again while `IsNeedRefresh` is true.
 */
#include "ui/main/widgets/count_refresher.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"

void CountRefresher::SetParams(int updateCount, std::function<void()> callBack) {
    _refreshCallBack = std::move(callBack);
    _startCount = _currentCount;
    _updateCount = updateCount;
    // From 0 the timer starts at its end, so the first step already lands on the target.
    _countTimer = _currentCount == 0 ? 1 : 0;
    IsNeedRefresh = true;
}

void CountRefresher::SetCount(int updateCount) {
    _currentCount = _updateCount = updateCount;
    IsNeedRefresh = true;
}

int CountRefresher::RefreshCount(float speed) {
    if (_currentCount == _updateCount) {
        IsNeedRefresh = false;
        // Runs a copy, since the callback may call `SetParams` and so replace the member.
        if (const auto callBack = _refreshCallBack) callBack();
    } else {
        // Halfway from 10 to 20, with the timer at 0.5, this gives 15.
        _currentCount = int(std::lround(std::lerp(double(_startCount), double(_updateCount), _countTimer)));
        _countTimer = std::min(_countTimer + Clock::Get().FrameTime() * speed, 1.0);
    }
    return _currentCount;
}
