/*
 * Runs the gift box from its arrival to the payout. `Initialize` builds the service and hides the
 * buttons, then `Play` brings the box in and opens it. A tap goes to the service, which pays and
 * calls back: to `Final` when the gift is given, or to free the take button when there was no
 * video.
 */
#include "ui/progression/bonuses/reward_fx_box.h"

#include "engine/motion/animator.h"
#include "engine/render/components/particles.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "ui/framework/effects/tween_helper.h"
#include "ui/framework/rewards/reward_fx_reward_icons.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/progression/bonuses/reward_duplicate_window.h"

void RewardFXBox::Initialize(const RewardDuplicateWindowParams& params) {
    _source = params.Box;
    // The callbacks hold a bare `this`; the box owns the service, so both go together.
    _service = std::make_unique<StartBonusRewardDuplicateService>(
        [this] { Final(); },
        [this](const auto& reward, const auto& done) { _rewardIcons->LerpNewRewardValues(reward, done); },
        [this] { _takeButton->SetInteractable(true); });
    _takeText->SetText(PointerHelper::LoadLocale("flash:1563957066"));
    _doubleText->SetText(PointerHelper::LoadLocale("flash:1601290424"));
    SetButtons(true);
    ShowButtons(false);  // they appear once the box has opened
    _rewardIcons->GetObject().SetActive(true);
    _rewardIcons->Initialize(_service->Reward());
    _screenDarkener->SetAlpha(0);
    // Keeps the box out of sight until `Arrival` gives it a size.
    _boxRect->GetObject().SetScale(0);
}

void RewardFXBox::Play() {
    _seq.Kill();
    _seq = Arrival();
    // Opening and the buttons wait for the end of the arrival, so the player cannot choose while
    // the box is still moving.
    _seq.OnComplete([this] {
            _boxAnimator->SetTrigger("Open");
            ShowButtons(true);
        })
        .EndWith(*this);
    // Set as the arrival starts, while "Open" above is set only when it completes.
    _boxAnimator->SetTrigger("Fly");
}

Sequence RewardFXBox::Arrival() {
    constexpr float AppearDuration = 1;
    const Vec2 middle = UiHelper::GetCenterOfScreenUiInWorldCoordinates();
    Object& box = _boxRect->GetObject();
    box.SetWorldPosition(_source ? _source->Area().WorldBounds().Center() : middle);
    box.SetRotation(_source ? _source->GetObject().Rotation() : 0);
    // With no picture to fly from, the box grows in the middle from the scale of 0 that
    // `Initialize` set. This way has neither the darkening nor the particles.
    if (!_source) return Sequence().Append(ScaleTo(box, 1, AppearDuration).Ease(Ease::OutBack));

    // Makes the box as tall as the tapped gift: a gift 60 high and a box 300 high give a scale of
    // 0.2.
    box.SetScale(_source->Area().WorldBounds().Size().y / _boxRect->Size().y);
    // The flight, the turn and the darkening start together. The growth starts 0.1 s late and is
    // 0.1 s shorter, so it ends with the flight at 1 s.
    return Sequence()
        .Append(TweenHelper::FlyToTarget(box, middle, 50, AppearDuration, Ease::InOutSine).Ease(Ease::OutCubic))
        .Join(FadeTo(_screenDarkener, 0.3f, 0.5f))
        .Join(RotateTo(box, 0, AppearDuration))
        .Insert(0.1f, ScaleTo(box, 1, AppearDuration - 0.1f))
        .Call([this] { _boxParticles->Play(); });
}

void RewardFXBox::SetButtons(bool areOn) {
    _takeButton->SetInteractable(areOn);
    _doubleButton->SetInteractable(areOn);
}

void RewardFXBox::ShowButtons(bool areShown) {
    _takeButton->GetObject().SetActive(areShown);
    _doubleButton->GetObject().SetActive(areShown);
}

void RewardFXBox::OnTakeButtonClick() {
    // Disabled before the service pays, so that a second tap cannot ask for the gift again.
    SetButtons(false);
    _service->TakeButtonAction();
}

void RewardFXBox::OnDoubleButtonClick() {
    // Must come before the call below: with no video, the service may enable the take button again
    // within that call, and this would undo it.
    SetButtons(false);
    _service->DoubleButtonAction();
}

void RewardFXBox::Final() {
    // The flight's params are read from the icons before these are hidden.
    UiRewardV2FxSystem::Play(_rewardIcons->GetFinalizeParams(CloserOfWindow(*this)));
    _rewardIcons->GetObject().SetActive(false);
}

void RewardFXBox::Describe(Fields<RewardFXBox>& f) {
    f("box", &RewardFXBox::_boxRect);
    f("boxAnimator", &RewardFXBox::_boxAnimator);
    f("boxParticles", &RewardFXBox::_boxParticles);
    f("rewardIcons", &RewardFXBox::_rewardIcons);
    f("takeText", &RewardFXBox::_takeText);
    f("doubleText", &RewardFXBox::_doubleText);
    f("takeButton", &RewardFXBox::_takeButton);
    f("doubleButton", &RewardFXBox::_doubleButton);
    f("screenDarkener", &RewardFXBox::_screenDarkener);
    f.Method("OnTakeButtonClick", &RewardFXBox::OnTakeButtonClick);
    f.Method("OnDoubleButtonClick", &RewardFXBox::OnDoubleButtonClick);
}

void RewardBoxAnimEventHandler::OnAnimEnd() {
    // Cleared before the event, so that listeners already see the animation as over.
    IsPlaying = false;
    _onComplete.Raise();
}

void RewardBoxAnimEventHandler::Describe(Fields<RewardBoxAnimEventHandler>& f) {
    f.Event("trigger", &RewardBoxAnimEventHandler::_onTrigger);
    f.Event("complete", &RewardBoxAnimEventHandler::_onComplete);
    f.Method("OnTrigger", &RewardBoxAnimEventHandler::OnTrigger);
    f.Method("OnAnimEnd", &RewardBoxAnimEventHandler::OnAnimEnd);
}
