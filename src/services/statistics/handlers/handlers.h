#pragma once
#include <stdexcept>
#include <utility>

#include "economy/events/event_records.h"
#include "services/statistics/analytics.h"
#include "services/statistics/statistic_names.h"
#include "ui/framework/windows/window.h"

/// The functions in `HandlerService`'s table, and what they share. Each handler looks up all that it needs before it
/// sends, and throws when something is missing, so that no report is partial.
namespace StatisticHandlers {

// ---- the economy
void SpentCurrencyHandler(Analytics& analytics, const StockRemoveEventData& event);
void EarnedCurrencyHandler(Analytics& analytics, const StockAddEventData& event);
void AddToStockHandler(Analytics& analytics, const StockAddEventData& event);
void OfferHandler(Analytics& analytics, const OfferEventData& event);
void PaymentHandler(Analytics& analytics, const OfferEventData& event);
void MaterialsPackOfferViewHandler(Analytics& analytics, const SimpleEventData& event);

// ---- the player's progress
void QuestHandler(Analytics& analytics, const QuestEventData& event);
void FinishMissionHandler(Analytics& analytics, const MissionEventData& event);
void DeliverOrderHandler(Analytics& analytics, const DeliverOrderEventData& event);
void SmartInvaderStoryHandler(Analytics& analytics, const SmartInvaderStoryEventData& event);
void RecipeHandler(Analytics& analytics, const RecipeEventData& event);
void ReadyCraftHandler(Analytics& analytics, const ReadyCraftEventData& event);
void RoadBuyHandler(Analytics& analytics, const TargetEventData& event);
void UpgradeHandler(Analytics& analytics, const TargetEventData& event);
void ConfirmUnitReplaceFromStockHandler(Analytics& analytics, const TargetEventData& event);
void LevelUpHandler(Analytics& analytics, const TargetEventData& event);
void PlayTimeHandler(Analytics& analytics, const SimpleEventData& event);
void TutorialHandler(Analytics& analytics, const TutorialEventData& event);

// ---- rewards
void AdsHandler(Analytics& analytics, const AdsEventData& event);
void FreeRewardHandler(Analytics& analytics, const FreeRewardEventData& event);
void MarkCalendarHandler(Analytics& analytics, const SimpleEventData& event);
void WishCompleteHandler(Analytics& analytics, const WishEventData& event);
void RewardOnTimerHandler(Analytics& analytics, const RewardOnTimerEventData& event);
void AdministrationRewardHandler(Analytics& analytics, const AdministrationRewardEventData& event);

// ---- other players, and the interface
void SocialHandler(Analytics& analytics, const SocialEventData& event);
void ConnectHandler(Analytics& analytics, const AuthorizationEventData& event);
void ChooseAvatarHandler(Analytics& analytics, const SimpleEventData& event);
void RoadBuyPanelHandler(Analytics& analytics, const OpenPanelEventData& event);
void TransitionMapHandler(Analytics& analytics, const OpenWindowEventData& event);
void RateUsHandler(Analytics& analytics, const SimpleEventData& event);
void CutSceneSkipHandler(Analytics& analytics, const SimpleEventData& event);
void ChangeLanguageHandler(Analytics& analytics, const EventData& event);
void PushNotificationHandler(Analytics& analytics, const PushNotificationEventData& event);

// ---- what they share
namespace Key = StatisticParam;

/// Returns the analytics services' name for the thing with this sid.
std::string NameOfSid(int sid);
StatisticParameters MapName();
StatisticParameters ListOfItems(const std::vector<ScriptableIntInt>& items);
StatisticParameters Balances();
/// True only at the first call for `flag`, for reports that are sent once in a player's life.
inline bool IsFirstTime(FirstTimeHandlerData& flag) {
    return !std::exchange(flag._completed, true);
}
/// Writes a line into later crash reports, which show what the player did last.
void LeaveTrace(std::string_view line);

template <class T>
const T& Found(const T* row, std::string_view what, int id) {
    if (!row) throw std::out_of_range(fmt::format("there is no {} {}", what, id));
    return *row;
}

}  // namespace StatisticHandlers
