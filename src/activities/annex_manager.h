#pragma once
#include "activities/annexes/annex_service.h"
#include "progression/time_windows/interval_driven_manager.h"

/// The player's progress on each annex (a bonus reward for a limited time) that runs now or may begin.
class AnnexUserSave final : public SaveRecord<AnnexUserSave> {
public:
    std::vector<AnnexSaveData> AnnexData;

    std::string GetSaveKey() const override { return SaveKeys::User("AnnexManager"); }
    static void Describe(Fields<AnnexUserSave>& f);
};

/// Keeps the annexes: bonus rewards that, for a while, come with things that the player does anyway.
class AnnexManager final : public IntervalDrivenManager<AnnexManager, AnnexUserSave> {
public:
    static const AnnexService& Annexes() { return Instance()->_annexService; }

    Routine Load(GameState state) override;

private:
    AnnexService _annexService;
};
