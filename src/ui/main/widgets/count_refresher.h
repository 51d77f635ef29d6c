#pragma once
#include <functional>

/// Counts from the number that is shown to a new one, a step in each frame. From 0 it jumps.
class CountRefresher {
public:
    bool IsNeedRefresh = false;

    /// `callBack` runs in the first step after it has arrived.
    void SetParams(int updateCount, std::function<void()> callBack = {});
    /// Without counting.
    void SetCount(int updateCount);
    /// One step; answers the number to show. The whole way takes 1 / `speed` seconds.
    int RefreshCount(float speed);
    int Count() const { return _currentCount; }

private:
    int _currentCount = 0, _startCount = 0, _updateCount = 0;
    double _countTimer = 0;
    std::function<void()> _refreshCallBack;
};
