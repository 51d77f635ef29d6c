/*
 * Keeps the list of visits: beginning one adds an entry without an end, and ending one finds that
 * entry again by its start time.
 */
#include "server/time/unix_time_save_data.h"

void UnixTimeSaveData::BeginVisit(std::int64_t now) {
    std::erase_if(_userSessionStats, [](const UserSessionStat& visit) { return visit.EndTime == 0; });
    _userSessionStats.push_back({now, 0});
    if (_lastVisit == 0 && _createTime == 0) _createTime = now;  // the player's first visit
    _lastVisit = now;
    SetDirty();
}

void UnixTimeSaveData::EndVisit(std::int64_t now) {
    // Each further call for the same visit overwrites its end, so the latest one counts.
    for (UserSessionStat& visit : _userSessionStats)
        if (visit.StartTime == _lastVisit) visit.EndTime = now;
    SetDirty();
}

void UnixTimeSaveData::Describe(Fields<UnixTimeSaveData>& f) {
    using D = UnixTimeSaveData;
    f("UserSessionStats", &D::_userSessionStats);
    f("LastTimeOnlineSession", &D::_lastTimeOnlineSession);
    f("LastVisit", &D::_lastVisit);
    f("CreateTime", &D::_createTime);
    f("LastMidnightTime", &D::_lastMidnightTime);
}
