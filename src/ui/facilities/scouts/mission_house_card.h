#pragma once
#include <functional>

#include "activities/scouts/mission_house_save_data.h"
#include "engine/motion/sequence.h"
#include "gamedata/units/facility_kinds.h"
#include "ui/facilities/scouts/scout_rewards.h"

class Countdown;
class MissionHouseRequireField;

/// The card of one scout in the scout camp's window. A tap unfolds what the scout needs, how long they are still out,
/// or what they have brought.
class MissionHouseCard : public Component {
public:
    static constexpr float ViewSize = 470, OpenViewSize = 1025;

    struct Params {
        ScoutKey Scout;
        const MissionHouseAdminItem* AdminItem = nullptr;
        const Sprite* Picture = nullptr;
        std::function<void()> UnitStartJob, OpenScoutInfoPanel;
        // Set only for the last scout's card, which would unfold out of sight: how much of the card would be hidden,
        // and how to scroll the list.
        std::function<float()> HiddenWidth;
        std::function<void(float)> OnScrollMoveToLeft;
    };

    void Initialize(Params params);
    void CleanUp();

    void OnClick();
    void OnScoutStartButtonClick();
    void OnFindScoutButtonClick();
    void OnCollectRewardButtonClick();
    void OnInfoButtonClick();

    static void Describe(Fields<MissionHouseCard>& f);

private:
    const MissionHouseScoutAdminItem& Design() const {
        return _params.AdminItem->Researchers[std::size_t(_params.Scout.Id)];
    }
    void ShowState();
    void SetAsInactive();
    void SetAsInProgress(const MissionHouseScoutSave& scout);
    void SetAsReady(const MissionHouseScoutSave& scout);
    float Width() const;
    void SetWidth(float width);

    Ref<Image> _cardImage;
    Ref<Label> _scoutName;
    Ref<Countdown> _timer, _pendingTimer;
    Ref<Object> _requirementsObj, _pendingObj, _rewardObj, _chestImage, _timerField, _arrow;
    ItemPool<MissionHouseRequireField> _requireFields;
    ItemPool<MissionHouseRewardField> _rewardFields;

    Params _params;
    bool _isCardViewOpen = false;
    float _scrollByWidth = 1;  // how far the list moves for each unit that the card grows
    Sequence _sequence;
};
