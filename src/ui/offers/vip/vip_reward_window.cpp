/*
 * Plays the VIP celebration in up to four stages, each with its own sequence, while
 * `_animationState` tells what a tap should do. The panel appears and the gifts count up;
 * meanwhile the present flies in, and its end starts the change into the building. The last stage,
 * the flight to the stock, waits for a tap. Without a building only the first stage runs.
 */
#include "ui/offers/vip/vip_reward_window.h"

#include <utility>

#include "economy/audio/audio_manager.h"
#include "ui/framework/fields/slots.h"
#include "ui/offers/vip/vip_digits.h"
#include "ui/offers/vip/vip_reward_daily_item.h"

void VipRewardPanel::Initialize() {
    const VipRewardService::VipRewardPanelData data = VipRewardService::GetParams();
    FillSlots(_rewardDailyItems, data.VipRewardDailyItemDatas, &VipRewardService::VipRewardDailyItemData::Title);
    _title->SetText(data.TitleLocale);
    _hint->SetText(data.VipInitialHintText);
    _buttonText->SetText(data.ButtonLocale);
    _vipStatusText->SetText(data.VipButtonText);
    ShowStatus(data.CurrentVipStatus);
    _building->SetSprite(data.BuildingSprite.Get());
    // Must be set before `Clear`, which reads it to decide on the resting present and on who takes
    // the taps.
    _isNeedPresent = bool(data.BuildingSprite);
    _buildingRewardAction = data.BuildingRewardAction;
    // Clearing comes before the first sequence is built, since it kills all four.
    Clear();
    SetupAppearIncrementSequence();
}

void VipRewardPanel::ShowStatus(int status) {
    ShowVipDigits(*_firstVipStatusNumberImage, *_secondVipStatusNumberImage, status);
}

// Both sequences are completed before `Clear`, because a killed sequence would not reach its end.
// Completing `_appear` may also start the present's flight, which `Clear` then stops.
void VipRewardPanel::CloseWindow() {
    AudioManager::SfxPlayer.Play("RewardFx");
    _rewardFlyAway.Complete();  // a building on its way still arrives
    _appear.Complete();         // the days' gifts are back in their places
    Clear();
}

// Sets the starting pose, both before the first stage and at closing. The sequences die first, or
// they would go on moving the objects that are reset here.
void VipRewardPanel::Clear() {
    for (Sequence* stage : {&_appear, &_presentFly, &_hidePresent, &_rewardFlyAway}) stage->Kill();
    _fakePresent->SetActive(_isNeedPresent);
    _topGlow->SetActive(false);
    _present->SetActive(false);
    _present->SetScale(1);
    RectTransform::Of(*_present)->SetAnchoredPosition({-22, -3});
    _building->GetObject().SetActive(false);
    _building->GetObject().SetScale(0);
    _building->Area().SetAnchoredPosition({0, 0});
    GetObject().SetScale(0.2f);
    _topFaderImage->GetObject().SetActive(true);
    _topFaderImage->SetColor({0, 0, 0, 0});
    // The fader is still fully transparent, but already catches taps if a building is to come.
    _topFaderImage->TakesPointers = _isNeedPresent;
    _backImage->SetColor({1, 1, 1, 0});
    _vipRewardGroup->SetAlpha(0);
    _vipBankSubpanelGroup->SetAlpha(0);
}

// ---- the four stages

void VipRewardPanel::SetupAppearIncrementSequence() {
    _animationState = AnimationState::AppearIncrement;
    // The present sets off at 0.8 s, when the panel has reached full size, while this sequence
    // runs on with the gifts.
    _appear.Insert(0, FadeTo(_backImage, 1, 0.8f))
        .Insert(0.4f, ScaleTo(*this, 1, 0.4f))
        .Insert(0.4f, FadeTo(_vipRewardGroup, 1, 0.4f))
        .Insert(0.4f, FadeTo(_vipBankSubpanelGroup, 1, 0.4f))
        .CallAt(0.8f, [this] { SetupPresentFlySequence(); })
        .EndWith(*this);
    // The gifts start 0.2 s apart: the first at 1 s, the third at 1.4 s, whose count of 2 s ends
    // at 3.4 s.
    for (std::size_t i = 0; i < _rewardDailyItems.size(); ++i)
        _appear.Insert(1 + 0.2f * float(i), _rewardDailyItems[i]->GetIncrementSequence(2));
}

void VipRewardPanel::SetupPresentFlySequence() {
    if (!_isNeedPresent) return;
    _animationState = AnimationState::PresentFlyTo;
    // The resting present is swapped for the flying one at the same moment.
    _fakePresent->SetActive(false);
    _present->SetActive(true);
    Object& box = *_present->Children().front();  // the box hops inside the present, which is shaken
    // The present flies and doubles in size until 3.5 s, with the screen darkening from 1.5 s, and
    // then shakes and hops until 6.5 s, when the next stage begins.
    _presentFly.Insert(0, MoveAlong(_present, _presentPath, 3.5f).Ease(Ease::OutCubic))
        .Insert(0, ScaleTo(_present, 2, 3.5f))
        .Insert(1.5f, FadeTo(_topFaderImage, 0.75f, 2))
        .Insert(3.5f, ShakeAnchored(_present, {40, 0}, 2, {.Vibrato = 4}))
        .Insert(3.5f, PunchScale(_present, {0.05f, 0.18f}, 3, {.Vibrato = 3}))
        .Insert(3.5f, PunchPosition(box, {0, 25}, 3, {.Vibrato = 3}))
        .OnComplete([this] { SetupShowBuildingHidePresentSequence(); })
        .EndWith(*this);
}

void VipRewardPanel::SetupShowBuildingHidePresentSequence() {
    _animationState = AnimationState::HidePresentShowBuilding;
    _topGlow->SetActive(true);
    // Nothing pops up here, as `Clear` has left the building at scale 0; it grows only once the
    // present has shrunk away.
    _building->GetObject().SetActive(true);
    _hidePresent.Append(ScaleTo(_present, 0, 0.3f))
        .Append(ScaleTo(_building, 1, 1))
        .OnComplete([this] { _present->SetActive(false); })
        .EndWith(*this);
}

void VipRewardPanel::BuildingAddButtonAction() {
    // A second tap ends the flight at once, which also gives the building.
    if (_animationState == AnimationState::RewardFlyAway) return _rewardFlyAway.Complete();
    _animationState = AnimationState::RewardFlyAway;
    // Brings the building to full size and removes the present, so that no growth competes with
    // the shrinking below.
    _hidePresent.Complete();
    _topGlow->SetActive(false);
    _topFaderImage->TakesPointers = false;
    _rewardFlyAway.Insert(0, MoveAlong(_building, _buildingPath, 2.5f).Ease(Ease::OutCubic))
        .Insert(0, PunchScale(_building, {0.08f, 0.14f}, 0.2f))
        .Insert(0.2f, ScaleTo(_building, 0.2f, 1.8f))
        .Insert(0, FadeTo(_topFaderImage, 0, 2.5f))
        .OnComplete([this] {
            // The action is emptied before it runs, so the building cannot be given twice.
            if (const auto give = std::exchange(_buildingRewardAction, {})) give();
            _building->GetObject().SetActive(false);
            _topFaderImage->GetObject().SetActive(false);
        })
        .EndWith(*this);
}

void VipRewardPanel::NextAnimationBlockButtonAction() {
    // A tap ends either of the first two stages early. In the third it does the same as a tap on
    // the building, and during the last flight it closes the window, where `CloseWindow` still
    // completes the flight.
    switch (_animationState) {
        case AnimationState::AppearIncrement:
            return _appear.Complete();
        case AnimationState::PresentFlyTo:
            return _presentFly.Complete();
        case AnimationState::HidePresentShowBuilding:
            return BuildingAddButtonAction();
        case AnimationState::RewardFlyAway:
            return GetObject().GetAbove<IWindow>()->CleanUp();
    }
}

void VipRewardPanel::Describe(Fields<VipRewardPanel>& f) {
    using P = VipRewardPanel;
    f("days", &P::_rewardDailyItems);
    f("title", &P::_title);
    f("hint", &P::_hint);
    f("buttonText", &P::_buttonText);
    f("statusText", &P::_vipStatusText);
    f("firstDigit", &P::_firstVipStatusNumberImage);
    f("secondDigit", &P::_secondVipStatusNumberImage);
    f("building", &P::_building);
    f("back", &P::_backImage);
    f("fader", &P::_topFaderImage);
    f("fakePresent", &P::_fakePresent);
    f("present", &P::_present);
    f("topGlow", &P::_topGlow);
    f("rewardGroup", &P::_vipRewardGroup);
    f("statusGroup", &P::_vipBankSubpanelGroup);
    f("presentPath", &P::_presentPath);
    f("buildingPath", &P::_buildingPath);
    f.Method("NextAnimationBlockButtonAction", &P::NextAnimationBlockButtonAction);
    f.Method("BuildingAddButtonAction", &P::BuildingAddButtonAction);
}

void VipRewardWindow::Describe(Fields<VipRewardWindow>& f) {
    f.Base<IWindow>();
    f("panel", &VipRewardWindow::_panel);
    f("art", &VipRewardWindow::_art);
}
