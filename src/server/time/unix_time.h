#pragma once
#include <chrono>
#include <cstdint>
#include <string>
#include <string_view>

#include "foundation/lifecycle/manager.h"
#include "server/time/unix_time_save_data.h"

/// The game's "now" in seconds since 1970 (UTC), with which all deadlines are compared. Every answer of the game server
/// sets it, and `Timer` moves it on every second; without a server it begins with the device's clock. Also remembers
/// when the player was in the game, and notices when a new day begins.
///
///     const int left = int(unit.UpgradeTime - UnixTime::NowTime());
///     UnixTime::OnCrossingThroughMidnight().Subscribe(this, [this] { ResetReward(); });
class UnixTime final : public SingleSavableRepresentative<UnixTime, UnixTimeSaveData>, public IManager {
public:
    static constexpr int OneHourInSeconds = 3600, TwentyFourHoursInSeconds = 86400;

    /// The current time, or 0 until it is first known.
    static std::int64_t NowTime() { return Instance() ? Instance()->_nowTime : 0; }
    /// The last midnight, and with `FutureMidnight` the next one. The server decides when a day begins.
    static std::int64_t PastMidnight() { return Instance() ? Instance()->_pastMidnight : 0; }
    static std::int64_t FutureMidnight() { return PastMidnight() + TwentyFourHoursInSeconds; }
    /// How long the game has been on the screen since it was started or last brought back.
    static int SessionDuration() { return Instance() ? Instance()->_sessionDuration : 0; }
    static void SetSessionDuration(int seconds);

    /// Raised when a new day has begun: at midnight, at the end of a load or of a return to the game, or when the
    /// server answers.
    static Event<>& OnCrossingThroughMidnight() { return Instance()->_onCrossingThroughMidnight; }
    /// Raises `OnCrossingThroughMidnight` as if a new day had begun, for developers.
    static void InvokeCrossingThroughMidnight() { OnCrossingThroughMidnight().Raise(); }

    // ---- what moves the clock
    /// Asks the server for the time if it is not known yet, notes the beginning of the player's visit, and starts the
    /// clock. Called once after the start.
    static Routine InitTime();
    /// Sets the clock by an answer of the server that took `seconds` to arrive.
    static void SetServerTimeAsNowTime(std::int64_t serverTime, double seconds = 0);
    /// Sets the last midnight. With 0, when the server does not tell it, the game works it out.
    static void SetMidnightTime(std::int64_t midnight);
    /// Moves the clock on by the time that the application was away.
    static void CatchUp();
    /// Called when the game leaves the screen: notes the end of the player's visit to the game, until they come back.
    static void SetEndOfSession();

    // ---- the player's visits
    /// When the player's previous visit to the game began; for a new player, this visit.
    static std::int64_t LastVisit();
    /// Whole days between the player's last visit to the game and this one.
    static int MissedDays();
    /// Reads from a stored record when the player's last visit to the game began; 0 when there is none.
    static std::int64_t GetLastVisitFromSave(std::string_view saveStr);

    // ---- reckoning
    static constexpr int HoursToSeconds(int hours) { return hours * OneHourInSeconds; }
    static std::chrono::sys_seconds DateTimeBySeconds(std::int64_t seconds) {
        return std::chrono::sys_seconds(std::chrono::seconds(seconds));
    }
    /// Seconds from now to a moment, below 0 when it is past. `GetPassedTimeProcess` counts from a moment to now.
    static std::int64_t GetRemainingTimeProcess(std::int64_t endProcessTime) { return endProcessTime - NowTime(); }
    static std::int64_t GetPassedTimeProcess(std::int64_t startProcessTime) { return NowTime() - startProcessTime; }
    /// The time left until a moment as a text, 0 once it is past. In `format`, runs of d, h, m and s stand for days,
    /// hours, minutes and seconds with as many digits; a backslash keeps the next character: R"(hh\:mm\:ss)" gives
    /// "01:02:05".
    static std::string GetRemainingTimeProcess(std::int64_t endProcessTime, std::string_view format);
    /// The latest day on or before `time` that is the weekday `startOfWeek`.
    static std::chrono::sys_days StartOfWeek(std::chrono::sys_seconds time, std::chrono::weekday startOfWeek) {
        const auto day = std::chrono::floor<std::chrono::days>(time);
        return day - (std::chrono::weekday(day) - startOfWeek);
    }
    /// Puts the time until the next midnight into `seconds`. False when it is past, and the new day has not been
    /// noticed yet.
    static bool RemainingMidnight(std::int64_t& seconds);
    /// The next noon in the device's time zone that is at least six hours away.
    static std::int64_t GetTwelveHoursThisOrNextDay(std::int64_t now);
    /// When the week ends in the device's time zone: at midnight between Saturday and Sunday.
    static std::int64_t GetEndOfWeek();

    // ---- durations for the player to read
    /// A duration as a text: "2 days 5 hours 10 minutes"; with `onlyDay` just the days, if any.
    static std::string SecondsToDate(std::int64_t seconds, bool onlyDay);
    /// A duration in its two largest units: "2d 5h", or one word when the smaller one is 0: "2 days".
    static std::string SecondsToShortDate(std::int64_t seconds);

    void SaveData() override;
    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    void Tick();
    void SetLocalTime();
    void CheckLastMidnight();
    std::int64_t LastMidnightBefore(std::int64_t now) const;
    void KnowCreateTime(const char* when);

    std::int64_t _nowTime = 0, _pastMidnight = 0;
    int _sessionDuration = 0;
    double _movedAt = 0;  // when the current second began, by the clock that counts sleep
    Event<> _onCrossingThroughMidnight;
    Subscription _afterLoad = 0;
    bool _checksDayAtEnd = false;  // a new day waits for the end of the current load or return
};
