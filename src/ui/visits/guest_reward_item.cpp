/*
 * Shows one step of the reward ladder and animates its collection. SetReward draws the resting
 * state; PlayGetAnimation borrows an image from the caller, which FlyAnimation moves to the
 * dashboard, shrinks and hides again before it calls back.
 */
#include "ui/visits/guest_reward_item.h"

#include "engine/core/clock.h"
#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/offers/reward_models.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/progression/rewards/slerp.h"

void GuestRewardItem::SetReward(int step, const GuestRewardDataItem& reward, bool isCheck) {
    // Just the first entry is shown; an empty dictionary falls back to a default pair instead of
    // reading past the end.
    const ScriptableIntInt first = reward.RewardDictionary.empty() ? ScriptableIntInt() : reward.RewardDictionary[0];
    _step->SetText(std::to_string(step));
    _need->SetText("x" + std::to_string(reward.Count));
    _count->SetText("x" + std::to_string(first.Value));
    _icon->SetSprite(IconHelper::LoadIcon(first.Key));
    _check->GetObject().SetActive(isCheck);
    _check->SetFill(1);
}

void GuestRewardItem::PlayGetAnimation(Image& flySprite, std::function<void()> callBack) {
    _check->GetObject().SetActive(true);
    flySprite.SetSprite(_icon->Sprite());
    flySprite.GetObject().SetActive(true);
    Start(FlyAnimation(0.5f, &flySprite, std::move(callBack)));
}

Routine GuestRewardItem::FlyAnimation(float time, Ref<Image> flySprite, std::function<void()> callBack) {
    const WorldWaits untilLanded(this);
    const Vec2 from = _icon->GetObject().WorldPosition();
    // The timer is a fraction of the flight: with time 0.5, a frame time of 0.1 adds 0.2.
    for (float timer = 0; timer < 1; timer += Clock::Get().FrameTime() / time) {
        // Looked up anew in every frame, so the flight follows a target that moves.
        const Vec2 to = UISystem::MainDashboardPanel()->GetAnchorForSid(0).WorldPosition();
        flySprite->GetObject().SetWorldPosition(Slerp(from, to, timer));
        flySprite->GetObject().SetScale(1 - timer);
        _check->SetFill(timer);
        co_await NextFrame();
    }
    // The loop ends before it draws a full 1, so the tick is completed here.
    _check->SetFill(1);
    flySprite->GetObject().SetActive(false);
    if (callBack) callBack();
}

void GuestRewardItem::Describe(Fields<GuestRewardItem>& f) {
    using I = GuestRewardItem;
    f("step", &I::_step);
    f("need", &I::_need);
    f("count", &I::_count);
    f("icon", &I::_icon);
    f("check", &I::_check);
}
