#pragma once
#include "activities/scouts/mission_house_save_data.h"
#include "gamedata/units/facility_kinds.h"
#include "ui/facilities/scouts/scout_rewards.h"
#include "ui/framework/windows/window.h"

class Countdown;
class SpeedUpButton;

struct ScoutInfoParams : IWindowParams {
    MissionHouseScoutAdminItem AdminData;
    ScoutKey Scout;
};

/// Shows a scout who is out: what they may find, when they are back, and a button that calls them back at once.
class ScoutInfoWindow : public Window<ScoutInfoParams> {
public:
    static void Describe(Fields<ScoutInfoWindow>& f);

protected:
    std::string AssetKey() const override { return "ScoutInfoWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<Image> _scoutImage;
    Ref<Label> _header, _scoutDescription;
    Ref<Countdown> _timerText;
    Ref<SpeedUpButton> _speedUp;
    ItemPool<MissionHouseRewardField> _resIcons;
};
