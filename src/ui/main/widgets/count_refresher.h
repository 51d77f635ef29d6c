#pragma once
#include <functional>

/// Counts from the shown number to a new one, a step in each frame; from 0 it jumps.
class CountRefresher {
public:
    bool IsNeedRefresh = false;

    /// Starts to count to a new number. `callBack` runs in the first step after the arrival.
    void SetParams(int updateCount, std::function<void()> callBack = {});
    /// Sets the number without counting.
    void SetCount(int updateCount);
    /// Counts one step and answers the number to show. The whole count takes 1 / `speed` seconds.
    int RefreshCount(float speed);
    int Count() const { return _currentCount; }

private:
    int _currentCount = 0, _startCount = 0, _updateCount = 0;
    double _countTimer = 0;
    std::function<void()> _refreshCallBack;
};
