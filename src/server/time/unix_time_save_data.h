#pragma once
#include <cstdint>
#include <vector>

#include "save/savable.h"

/// One visit to the game: from the game's start to the last time that it left the screen.
struct UserSessionStat {
    std::int64_t StartTime = 0, EndTime = 0;  // the end is 0 while it is not known

    static void Describe(auto& f) {
        f("StartTime", &UserSessionStat::StartTime);
        f("EndTime", &UserSessionStat::EndTime);
    }
};

/// Stores when the player has visited the game.
class UnixTimeSaveData : public SaveRecord<UnixTimeSaveData> {
public:
    const std::vector<UserSessionStat>& UserSessionStats() const { return _userSessionStats; }  // the oldest first
    std::int64_t LastVisit() const { return _lastVisit; }                // when the current visit began
    std::int64_t CreateTime() const { return _createTime; }              // when the city was founded
    std::int64_t LastMidnightTime() const { return _lastMidnightTime; }  // when the last day began that was noticed

    /// Notes that a visit to the game begins. Earlier visits that never ended, as the game was killed, are forgotten.
    void BeginVisit(std::int64_t now);
    void EndVisit(std::int64_t now);
    void SetCreateTime(std::int64_t value) { Change(_createTime, value); }
    void SetLastMidnightTime(std::int64_t value) { Change(_lastMidnightTime, value); }

    std::string GetSaveKey() const override { return SaveKeys::User("UnixTime"); }
    static void Describe(Fields<UnixTimeSaveData>& f);

private:
    std::vector<UserSessionStat> _userSessionStats;
    std::int64_t _lastTimeOnlineSession = 0;  // kept for the server
    std::int64_t _lastVisit = 0, _createTime = 0, _lastMidnightTime = 0;
};
