#pragma once
#include "ui/framework/lists/item_pool.h"
#include "ui/framework/windows/window.h"
#include "ui/visits/guest_reward_item.h"

class ProgressBar;

/// The ladder of rewards for a week's help in friends' cities. The window closes once the next reward is taken.
class GuestRewardWindow : public Window<> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<GuestRewardWindow>& f);

protected:
    std::string AssetKey() const override { return "GuestRewardPanel"; }
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;

private:
    void Fill();
    void OnGetButton();

    Ref<Label> _ribbonText, _guestCount;
    Ref<ProgressBar> _progress;
    Ref<Image> _personage, _flyIcon;
    Ref<Object> _getButton;
    ItemPool<GuestRewardItem> _rewardItems;
};
