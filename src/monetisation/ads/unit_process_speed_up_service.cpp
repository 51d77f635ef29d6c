/*
 * Shortens or ends a unit's running process, an upgrade or else a crafting, and tells the event
 * listeners of it. The deadline in the unit's record is the base of all time reckoning, and 0
 * there stands for no process. For bucks, the price is taken first, then the process is announced
 * and completed. For a video, IsCanShowAd decides whether to offer it, GetSpeedUpButtonText names
 * the saving, and WatchAdForSpeedUp leads to SpeedUpProcessByAds when the video calls back. The
 * saving is reckoned afresh at that moment, from the time still left.
 */
#include "monetisation/ads/unit_process_speed_up_service.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads_manager.h"
#include "server/time/unix_time.h"
#include "tutorial/tutorial_manager.h"
#include "units/unit_base.h"

namespace UnitProcessSpeedUpService {
namespace {

/// The most seconds that an upgrade or production may still take for a video to end it at once.
constexpr int FinishedByVideo = 600;

// Gives 0 in any other state, which the callers take to mean that nothing runs.
std::int64_t DeadlineOf(const UnitData& record) {
    if (record.ActionState() == ActionState::Upgrade) return record.UpgradeTime();
    return record.ActionState() == ActionState::Crafting ? record.CraftingTime() : 0;
}

IActivity* RunningActivity(const UnitBase& unit) {
    if (unit.IsUpgrade()) return unit.UpgradeActivity.get();
    return unit.IsCrafting() ? unit.CraftingActivity.get() : nullptr;
}

// 2400 seconds left save half, 1200, while 3600 left save a quarter, 900.
int SecondsSavedByVideo(int remain) {
    constexpr int HalvedUpTo = 2400;
    return remain <= HalvedUpTo ? remain / 2 : remain / 4;
}

void Announce(const UnitData& record, bool isUpgrade, SpeedUpParams params) {
    const auto publish = [&](auto event) {
        event.SpeedUpParams = params;
        EventListener::OnDataUpdate(event);
    };
    if (isUpgrade)
        publish(TargetEventData(EventType::SpeedUpUpgrade, record.SId(), 1, 0));
    else
        publish(RecipeEventData(EventType::SpeedUpCrafting, record.Id(), record.SId(), record.FormulaId()));
}

}  // namespace

int GetProcessRemainTime(const UnitData& unitData) {
    const std::int64_t deadline = DeadlineOf(unitData);
    return deadline ? int(UnixTime::GetRemainingTimeProcess(deadline)) : 0;
}

bool SpeedUpProcessByBucks(UnitBase& unit, int price, bool tellsGoods) {
    IActivity* running = RunningActivity(unit);
    if (!running) return false;
    const bool isUpgrade = unit.IsUpgrade();
    TransactionContext reason{
        .EventType = isUpgrade ? EventType::ImmediatelyCompleteUpgrade : EventType::SpeedUpCrafting,
        .Target = unit.UnitData.SId()};
    const auto start = running->ContextOfSpentMaterialsForStartActivity();
    if (tellsGoods && start) reason.AddedMaterials = start->AddedMaterials;
    // A price of 0 skips the transaction and completes the process for free. A failed removal
    // returns before anything is announced or completed.
    if (price > 0 && !StockManager::Transaction().Remove({.Materials = {{StockManager::Bucks, price}},
                                                          .RewardParams = unit.RewardParams(),
                                                          .TransactionContext = reason}))
        return false;
    // Comes before the completion, because the seconds are measured here from the deadline of the
    // process that still runs.
    Announce(unit.UnitData, isUpgrade, {price, GetProcessRemainTime(unit.UnitData)});
    running->ImmediatelyCompleteProcess();
    return true;
}

// ---- videos

bool IsCanShowAd(const UnitBase& unit) {
    // Both bounds are included, so 60 and 14400 seconds are refused. With nothing running the
    // remaining time is 0, which the same test refuses.
    constexpr int FirstUserLevel = 5, Shortest = 61, Longest = 14399;
    const int remain = GetProcessRemainTime(unit.UnitData);
    return unit.UnitAdminData->IsCanShowAd() && UserManager::UserLevel() >= FirstUserLevel &&
           !TutorialManager::IsTutorialActive() && remain >= Shortest && remain <= Longest &&
           !unit.UnitData.IsAdWatchedForProcess() && AdsManager::Limit().Check(AdsType::UnitInteraction) &&
           AdsManager::RewardedAd().IsReady();
}

std::string GetSpeedUpButtonText(const UnitData& unitData) {
    if (!DeadlineOf(unitData)) {
        Log::Error("Incorrect process for speedUp");
        return {};
    }
    const int remain = GetProcessRemainTime(unitData);
    if (remain <= FinishedByVideo) return PointerHelper::LoadLocale("flash:1499358606646");
    // Whole minutes, rounded down: 1000 seconds left save 500, shown as 8.
    return Replace(PointerHelper::LoadLocale("flash:1616432126"), "%d",
                   std::to_string(SecondsSavedByVideo(remain) / 60));
}

void WatchAdForSpeedUp(UnitBase& unit) {
    AdsManager::RewardedAd().Show(AdsType::UnitInteraction, &unit, [&unit, deadline = DeadlineOf(unit.UnitData)] {
        // A process that was replaced or got another deadline during the video no longer matches
        // and is left alone. Two zeros would match, hence the first test.
        if (deadline && deadline == DeadlineOf(unit.UnitData)) SpeedUpProcessByAds(unit);
    });
}

void SpeedUpProcessByAds(UnitBase& unit) {
    IActivity* running = RunningActivity(unit);
    if (!running) return Log::Error("Incorrect process for speedUp");
    UnitData& record = unit.UnitData;
    const bool isUpgrade = unit.IsUpgrade();
    // Read before the process changes, since the event below reports the seconds that were left
    // before the saving.
    const int remain = GetProcessRemainTime(record);
    // With 3600 seconds left the deadline comes 900 closer, so 2700 remain.
    const std::int64_t deadline = DeadlineOf(record) - SecondsSavedByVideo(remain);
    record.SetIsAdWatchedForProcess(true);  // until the process ends
    if (remain <= FinishedByVideo) {
        running->ImmediatelyCompleteProcess();
    } else {
        isUpgrade ? record.SetUpgradeTime(deadline) : record.SetCraftingTime(deadline);
        running->Restore();  // goes on towards the new deadline, and announces that one
    }
    Announce(record, isUpgrade, {0, remain});
    // Counts towards the limit that IsCanShowAd checks. A video whose process ended meanwhile does
    // not get this far.
    AdsManager::Limit().SetViewed(AdsType::UnitInteraction);
}

}  // namespace UnitProcessSpeedUpService
