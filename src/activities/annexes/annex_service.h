#pragma once
#include "gamedata/life/annex_data_model.h"
#include "progression/time_windows/interval_service.h"

/// The player's progress on one annex.
class AnnexSaveData : public IntervalDrivenSaveData {
public:
    /// Rolls since the last success.
    int AttemptNumber() const { return _attemptNumber; }
    void SetAttemptNumber(int value) { Change(_attemptNumber, value); }
    /// What the annex has counted while it was current.
    int AnnexCurrentAmount() const { return _annexCurrentAmount; }
    void SetAnnexCurrentAmount(int value) { Change(_annexCurrentAmount, value); }
    /// The sum of all amounts that it has paid.
    int AnnexRequiredAmount() const { return _annexRequiredAmount; }
    void SetAnnexRequiredAmount(int value) { Change(_annexRequiredAmount, value); }

    static void Describe(Fields<AnnexSaveData>& f);

private:
    int _attemptNumber = 0, _annexCurrentAmount = 0, _annexRequiredAmount = 0;
};

using AnnexStateData = IntervalStateOf<AnnexDataItem, AnnexSaveData>;

/// While an annex is current it counts the events that it names. Once there are enough, each further one rolls for a
/// reward, and bad luck lasts only so long.
class AnnexService final : public IntervalService<AnnexStateData> {
public:
    /// Counts one attempt and rolls it.
    static bool IsCanGetAnnex(AnnexStateData& state);

protected:
    void HandleEvent(const EventData& event) override;

private:
    void HandleEventByCurrentAnnex(const EventData& event);
    static void AddAnnexReward(AnnexStateData& state, const EventData& event);
};
