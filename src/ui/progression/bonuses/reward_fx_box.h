#pragma once
#include <memory>

#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "ui/progression/bonuses/reward_duplicate_service.h"

class Animator;
class Button;
class Label;
class ParticleSystem;
class RewardFXRewardIcons;
struct RewardDuplicateWindowParams;

/// A gift that flies to the middle of the screen and opens. The player takes or doubles what is in it; then the icons
/// fly to the dashboard and the window closes.
class RewardFXBox : public Component {
public:
    void Initialize(const RewardDuplicateWindowParams& params);
    void Play();
    void CleanUp() { _seq.Kill(); }

    void OnTakeButtonClick();
    void OnDoubleButtonClick();
    static void Describe(Fields<RewardFXBox>& f);

private:
    Sequence Arrival();
    void SetButtons(bool areOn);
    void ShowButtons(bool areShown);
    void Final();

    Ref<RectTransform> _boxRect;
    Ref<Animator> _boxAnimator;
    Ref<ParticleSystem> _boxParticles;
    Ref<RewardFXRewardIcons> _rewardIcons;
    Ref<Label> _takeText, _doubleText;
    Ref<Button> _takeButton, _doubleButton;
    Ref<Image> _screenDarkener, _source;
    std::unique_ptr<IRewardDuplicateService> _service;
    Sequence _seq;
};

/// Passes calls from the gift box's animations on to what the template binds to "trigger" and "complete".
class RewardBoxAnimEventHandler : public Component {
public:
    bool IsPlaying = true;

    void OnTrigger() { _onTrigger.Raise(); }
    void OnAnimEnd();
    static void Describe(Fields<RewardBoxAnimEventHandler>& f);

private:
    Event<> _onTrigger, _onComplete;
};
