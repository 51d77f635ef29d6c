/*
 * Turns game events into progress on the annexes whose window is current, and pays rewards by
 * chance. An event first passes through the base interval service, then each matching annex
 * updates its amount. Once that amount reaches the goal, the event also counts as an attempt, and
 * a win puts the drawn rewards into the stock and announces the annex as ready. Attempts, progress
 * and paid totals live in each annex's save data, so they carry over between events.
 */
#include "activities/annexes/annex_service.h"

#include <cmath>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/probability_service.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "foundation/debug/debug_options.h"
#include "foundation/text/string_color_extension.h"

void AnnexSaveData::Describe(Fields<AnnexSaveData>& f) {
    f.Base<IntervalDrivenSaveData>();
    f("AttNum", &AnnexSaveData::_attemptNumber);
    f("AnnCrAm", &AnnexSaveData::_annexCurrentAmount);
    f("AnnReqAm", &AnnexSaveData::_annexRequiredAmount);
}

/// Lets an event start annexes (side goals) before they count it, so that an annex may count the event that starts it.
void AnnexService::HandleEvent(const EventData& event) {
    IntervalService::HandleEvent(event);
    HandleEventByCurrentAnnex(event);
}

void AnnexService::HandleEventByCurrentAnnex(const EventData& event) {
    for (AnnexStateData& state : States()) {
        const AnnexEventParams& goal = state.OriginData.AnnexEventParams;
        if (state.State() != IntervalState::Current || goal.EventType != event.Event || !event.IsValid(goal)) continue;
        state.SaveData.SetAnnexCurrentAmount(event.Complete(goal, state.SaveData.AnnexCurrentAmount()));
        // Nothing here resets the amount after a win, so later matching events keep rolling. A
        // goal of 0 rolls at the first one.
        if (goal.Required == 0 || state.SaveData.AnnexCurrentAmount() >= goal.Required) AddAnnexReward(state, event);
    }
}

bool AnnexService::IsCanGetAnnex(AnnexStateData& state) {
    constexpr float SureAtPercent = 120;  // the chances of all attempts since the last success, added up
    const int probability = state.OriginData.Probability, attempt = state.SaveData.AttemptNumber() + 1;
    state.SaveData.SetAttemptNumber(attempt);
    // The attempt is already stored by now. Leaving here also keeps the division below from
    // meeting a zero.
    if (probability <= 0) return false;
    // With a probability of 25, 120 / 25 = 4.8 rounds up to 5, so the fifth attempt wins whatever
    // the roll.
    return float(attempt) >= std::ceil(SureAtPercent / float(probability)) || Random::Get().Int(0, 100) < probability;
}

void AnnexService::AddAnnexReward(AnnexStateData& state, const EventData& event) {
    using StringColorExtension::ToBlue;
    const int id = state.OriginData.Id;
    if (DebugOptions::Current().IsLogEnabled())
        Log::Info("Try get reward from {} : {}", ToBlue("Annex"), ToBlue(std::to_string(id)));
    if (!IsCanGetAnnex(state)) return;

    AnnexSaveData& save = state.SaveData;
    save.SetAttemptNumber(0);
    for (const auto& reward : ProbabilityService::CalculateReward(state.OriginData.ProbabilityElements, 1, 0)) {
        // The sum is formed in 64 bits, because two large ints could overflow before Saturated
        // sees them.
        save.SetAnnexRequiredAmount(Saturated(std::int64_t(save.AnnexRequiredAmount()) + reward.Value));
        StockManager::Transaction().Add({.Materials = {reward},
                                         .IsUnlimited = true,
                                         .IsNeedToRefresh = !event.RewardVisualizationParams,
                                         .RewardParams = event.RewardVisualizationParams,
                                         .TransactionContext = {{.EventType = EventType::ReadyAnnex, .Target = id}}});
    }
    EventListener::OnDataUpdate(ReadyAnnexEventData(id));
}
