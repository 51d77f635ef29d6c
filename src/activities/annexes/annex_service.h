#pragma once
#include "gamedata/life/annex_data_model.h"
#include "progression/time_windows/interval_service.h"

/// The player's progress on one annex, a side goal for a limited time.
class AnnexSaveData : public IntervalDrivenSaveData {
public:
    /// How often the annex's reward was rolled for since the player last won it.
    int AttemptNumber() const { return _attemptNumber; }
    void SetAttemptNumber(int value) { Change(_attemptNumber, value); }
    /// How far the player has come with the events that the annex counts.
    int AnnexCurrentAmount() const { return _annexCurrentAmount; }
    void SetAnnexCurrentAmount(int value) { Change(_annexCurrentAmount, value); }
    /// The sum of all rewards that the annex has paid.
    int AnnexRequiredAmount() const { return _annexRequiredAmount; }
    void SetAnnexRequiredAmount(int value) { Change(_annexRequiredAmount, value); }

    static void Describe(Fields<AnnexSaveData>& f);

private:
    int _attemptNumber = 0, _annexCurrentAmount = 0, _annexRequiredAmount = 0;
};

using AnnexStateData = IntervalStateOf<AnnexDataItem, AnnexSaveData>;

/// Runs the annexes, side goals for a limited time. An annex counts the events that it names. Once there are enough,
/// each further event rolls for a reward, which is certain after a number of failures.
class AnnexService final : public IntervalService<AnnexStateData> {
public:
    /// Counts one attempt at an annex's reward, and rolls for it.
    static bool IsCanGetAnnex(AnnexStateData& state);

protected:
    void HandleEvent(const EventData& event) override;

private:
    void HandleEventByCurrentAnnex(const EventData& event);
    static void AddAnnexReward(AnnexStateData& state, const EventData& event);
};
