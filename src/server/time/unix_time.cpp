#include "server/time/unix_time.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "server/reachability/internet_reachability_manager.h"
#include "server/requests/web_request_service.h"
#include "server/time/timer.h"

namespace {

constexpr std::int64_t SecondsPerDay = UnixTime::TwentyFourHoursInSeconds;

std::int64_t FloorDivide(std::int64_t value, std::int64_t by) {
    return value / by - (value % by < 0 ? 1 : 0);
}
/// When the day of a moment begins, for a clock that is `zoneOffset` seconds ahead of UTC.
std::int64_t StartOfDay(std::int64_t time, std::int64_t zoneOffset = 0) {
    return FloorDivide(time + zoneOffset, SecondsPerDay) * SecondsPerDay - zoneOffset;
}
std::string TimeOfDay(std::int64_t time) {
    const std::int64_t seconds = time - StartOfDay(time);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600, seconds / 60 % 60, seconds % 60);
}

}  // namespace

// ---- the manager

Routine UnixTime::Load(GameState state) {
    Initialize(this);
    if (state == GameState::ReloadWithNewSave) SaveContainer.BeginVisit(_nowTime);  // the new save lacks this visit
    Log::Info("UnixTime Load Save: {}", SaveContainer.ToText());
    if (InternetReachabilityManager::Status() != NetStatus::Online) SetMidnightTime(0);
    _afterLoad = PlayState::OnWorldLoaded().Subscribe(this, [this] { KnowCreateTime("OnWorldLoaded"); });
    co_return;
}

void UnixTime::Unload(GameState) {
    PlayState::OnWorldLoaded().Unsubscribe(_afterLoad);
}

void UnixTime::SaveData() {
    if (PlayState::IsWorldLoaded()) KnowCreateTime("while saving");
    SingleSavableRepresentative::SaveData();
}

/// Makes sure that the save knows when the city was founded. A save without that time comes from a city that was never
/// saved properly, which is worth a report.
void UnixTime::KnowCreateTime(const char* when) {
    if (SaveContainer.CreateTime() != 0) return;
    SaveContainer.SetCreateTime(_nowTime);
    CloudServicesManager::CrashReport.LogException(
        std::runtime_error(fmt::format("Unix time create time is zero {}", when)));
}

// ---- the clock

Routine UnixTime::InitTime() {
    UnixTime* time = Instance();
    // Asks the server for the time only if it is not known yet: mostly the network check has just brought it.
    if (time->_nowTime == 0) {
        WWWPostData request("user", "time");
        request.IsNeedCheckVersion = false;
        request.OnComplete = [](const JsonText&) { Log::Info("Online - {}", TimeOfDay(NowTime())); };
        request.OnTimeout = [time](const std::string&) { time->SetLocalTime(); };
        co_await WebRequestService::SendWebRequest(std::move(request));
    }
    CatchUp();
    time->SaveContainer.BeginVisit(time->_nowTime);
    Timer::OnTick().Subscribe(time, [time] { time->Tick(); });
}

void UnixTime::SetServerTimeAsNowTime(std::int64_t serverTime, double seconds) {
    if (!Instance()) return;
    CatchUp();  // or the time since the last tick would count twice
    // Leaves the clock alone if it may be right. The server may have read its own clock at any of the `seconds` that
    // the answer took, so late answers would only set the game's clock back.
    std::int64_t& now = Instance()->_nowTime;
    const std::int64_t latest = serverTime + std::int64_t(seconds);
    const std::int64_t before = std::exchange(now, now == 0 ? serverTime : std::clamp(now, serverTime, latest));
    constexpr std::int64_t Jitter = 2;  // seconds of rounding, for which timers need not begin anew
    if (before != 0 && std::abs(now - before) > Jitter) Timer::RecalculateTimers();
}

void UnixTime::SetLocalTime() {
    SetServerTimeAsNowTime(std::int64_t(Clock::Get().UnixTime()));
    SetMidnightTime(0);
    Log::Info("Offline: {}", TimeOfDay(_nowTime));
}

void UnixTime::Tick() {
    // Mostly one second has passed since the last tick; after a long frame it is more, as missed ticks do not come
    // later.
    const double since = Clock::Get().TimeWithSleep() - _movedAt;
    const std::int64_t seconds = since < -0.5 ? 0 : std::max<std::int64_t>(1, std::llround(since));
    _nowTime += seconds;
    _movedAt += double(seconds);
    ++_sessionDuration;
    // Begins the new day at midnight, when countdowns to it end, not with the server's next answer.
    if (PlayState::IsWorldLoaded() && _nowTime > FutureMidnight()) SetMidnightTime(0);
}

void UnixTime::CatchUp() {
    UnixTime* time = Instance();
    if (!time) return;
    constexpr double Jitter = 0.01;  // of frame times, so that whole seconds stay whole
    const double away = std::floor(Clock::Get().TimeWithSleep() - time->_movedAt + Jitter);
    time->_movedAt += away;
    if (time->_nowTime != 0) time->_nowTime += std::int64_t(away);
}

void UnixTime::SetSessionDuration(int seconds) {
    if (Instance()) Instance()->_sessionDuration = seconds;
}

void UnixTime::SetEndOfSession() {
    if (Instance()) Instance()->SaveContainer.EndVisit(NowTime());
}

// ---- the change of day

void UnixTime::SetMidnightTime(std::int64_t midnight) {
    UnixTime* time = Instance();
    if (!time) return;
    time->_pastMidnight = midnight > 0 ? midnight : time->LastMidnightBefore(NowTime());
    if (PlayState::IsWorldLoaded()) return time->CheckLastMidnight();
    // Looks for a new day only at the end of the load, or of the return to the game, that is under way.
    if (std::exchange(time->_checksDayAtEnd, true)) return;
    PlayState::OnWorldLoaded().Subscribe(time, [time] {
        time->_checksDayAtEnd = false;
        time->CheckLastMidnight();
    });
}

/// Works out the last midnight when no server tells it: moves the known one on by whole days.
std::int64_t UnixTime::LastMidnightBefore(std::int64_t now) const {
    if (now == 0) now = std::int64_t(Clock::Get().UnixTime());
    const std::int64_t known = _pastMidnight != 0 ? _pastMidnight : SaveContainer.LastMidnightTime();
    return StartOfDay(now, -known);
}

void UnixTime::CheckLastMidnight() {
    const std::int64_t last = SaveContainer.LastMidnightTime();
    if (last != 0 && last + SecondsPerDay >= _nowTime) return;
    try {
        _onCrossingThroughMidnight.Raise();
    } catch (const std::exception& e) {
        Log::Error("a handler of the new day failed: {}", e.what());  // the day has come all the same
    }
    SaveContainer.SetLastMidnightTime(_pastMidnight);
}

std::string UnixTime::GetRemainingTimeProcess(std::int64_t endProcessTime, std::string_view format) {
    const std::int64_t left = std::max<std::int64_t>(GetRemainingTimeProcess(endProcessTime), 0);
    const std::int64_t parts[] = {left / TwentyFourHoursInSeconds, left / OneHourInSeconds % 24, left / 60 % 60,
                                  left % 60};
    std::string text;
    while (!format.empty()) {
        std::size_t length = 1;
        if (const std::size_t part = std::string_view("dhms").find(format[0]); part != std::string_view::npos) {
            length = std::min(format.find_first_not_of(format[0]), format.size());
            text += fmt::format("{:0{}}", parts[part], length);
        } else {
            if (format[0] == '\\' && format.size() > 1) format.remove_prefix(1);
            text += format[0];
        }
        format.remove_prefix(length);
    }
    return text;
}

bool UnixTime::RemainingMidnight(std::int64_t& seconds) {
    seconds = std::max<std::int64_t>(0, FutureMidnight() - NowTime());
    return NowTime() <= FutureMidnight();
}

std::int64_t UnixTime::GetTwelveHoursThisOrNextDay(std::int64_t now) {
    constexpr int Noon = 12 * OneHourInSeconds, Least = 6 * OneHourInSeconds;
    const std::int64_t noon = StartOfDay(now, Clock::Get().ZoneOffsetSeconds()) + Noon;
    const std::int64_t next = noon < now ? noon + SecondsPerDay : noon;
    return next - now < Least ? next + SecondsPerDay : next;
}

std::int64_t UnixTime::GetEndOfWeek() {
    constexpr std::int64_t FirstSunday = 3 * SecondsPerDay;  // 1970-01-04
    const int zone = Clock::Get().ZoneOffsetSeconds();
    const std::int64_t local = std::int64_t(Clock::Get().UnixTime()) + zone;
    return FirstSunday + (FloorDivide(local - FirstSunday, 7 * SecondsPerDay) + 1) * 7 * SecondsPerDay - zone;
}

// ---- the player's visits

std::int64_t UnixTime::LastVisit() {
    if (!Instance()) return 0;
    const UnixTimeSaveData& save = Instance()->SaveContainer;
    const auto& visits = save.UserSessionStats();
    const auto before = std::find_if(visits.rbegin(), visits.rend(),
                                     [&](const auto& visit) { return visit.StartTime != save.LastVisit(); });
    return before == visits.rend() ? save.LastVisit() : before->StartTime;
}

int UnixTime::MissedDays() {
    if (!Instance()) return 0;
    const UnixTimeSaveData& save = Instance()->SaveContainer;
    std::int64_t end = 0;
    for (const UserSessionStat& visit : save.UserSessionStats()) end = std::max(end, visit.EndTime);
    return end == 0 ? 0 : int((save.LastVisit() - end) / SecondsPerDay);
}

std::int64_t UnixTime::GetLastVisitFromSave(std::string_view saveStr) {
    if (saveStr.empty() || saveStr == "[]") return 0;
    UnixTimeSaveData save;
    FromJson(saveStr, save);
    return save.LastVisit();
}
