#pragma once
#include <cstdint>
#include <vector>

#include "save/savable.h"

/// One visit of the player: from the start of the game to the last time that it left the screen.
struct UserSessionStat {
    std::int64_t StartTime = 0, EndTime = 0;  // the end is 0 while nobody knows it

    static void Describe(auto& f) {
        f("StartTime", &UserSessionStat::StartTime);
        f("EndTime", &UserSessionStat::EndTime);
    }
};

/// When the player was here.
class UnixTimeSaveData : public SaveRecord<UnixTimeSaveData> {
public:
    const std::vector<UserSessionStat>& UserSessionStats() const { return _userSessionStats; }  // the oldest first
    std::int64_t LastVisit() const { return _lastVisit; }                // when the current visit began
    std::int64_t CreateTime() const { return _createTime; }              // when the city was founded
    std::int64_t LastMidnightTime() const { return _lastMidnightTime; }  // of the last day that was noticed

    /// Visits that never ended, because the game was killed, are forgotten.
    void BeginVisit(std::int64_t now);
    void EndVisit(std::int64_t now);
    void SetCreateTime(std::int64_t value) { Change(_createTime, value); }
    void SetLastMidnightTime(std::int64_t value) { Change(_lastMidnightTime, value); }

    std::string GetSaveKey() const override { return SaveKeys::User("UnixTime"); }
    static void Describe(Fields<UnixTimeSaveData>& f);

private:
    std::vector<UserSessionStat> _userSessionStats;
    std::int64_t _lastTimeOnlineSession = 0;  // for the server
    std::int64_t _lastVisit = 0, _createTime = 0, _lastMidnightTime = 0;
};
