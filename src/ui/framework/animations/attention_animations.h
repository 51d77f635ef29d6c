#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

/// Small animations that draw the eye to one element. Templates put them on badges and icons.

/// A badge that pulses when its number has changed.
class NotificationCounter : public Component {
public:
    void Play();
    static void Describe(Fields<NotificationCounter>& f);

protected:
    void OnDisable() override;

private:
    Ref<Object> _imageTop, _text;
    float _mainAnimationScale = 0.3f, _duration = 0.8f;
    int _ocelations = 3;
    Sequence _seq;
};

class Label;

namespace NotificationCounterHelper {
/// Shows the badge with this number and lets it pulse; hides the badge at 0.
void SetNotificationCount(NotificationCounter& counter, int count);
/// Writes a number on its badge, which is wider for numbers above 99.
void ShowCount(Label& number, int count);
}  // namespace NotificationCounterHelper

class QuestIconExclamation : public Component {
public:
    /// Shows or hides the exclamation mark with a fade.
    void SetActive(bool isActive);
    void Enable();
    void Disable();
    static void Describe(Fields<QuestIconExclamation>& f);

private:
    void StopFloating();

    Ref<Image> _image;
    Sequence _seq, _fade;
};

/// A spinner that turns in steps.
class RotateByDegree : public Component {
public:
    Sequence Play();
    /// Stops the spinner, which turns back upright.
    void Stop();
    static void Describe(Fields<RotateByDegree>& f);

protected:
    void OnDisable() override { Stop(); }

private:
    void PlayForTemplate() { Play(); }

    float _rotateDegree = -45, _rotateTime = 0.1f;
    Sequence _sequence;
};

/// An icon of the main screen that hops and wiggles about once a minute.
class NavigationIconAnimation : public Component {
public:
    static void Describe(Fields<NavigationIconAnimation>& f);

protected:
    void OnStart() override { Hop(); }
    void OnEnable() override { _sequence.Play(); }
    void OnDisable() override { _sequence.Pause(); }

private:
    void Hop();
    Ref<RectTransform> _portmone, _highlight;
    Sequence _sequence;
};

/// Three gifts that wiggle and jump in turn while a bonus waits.
class PresentsBoxForTimeBonus : public Component {
public:
    void PlayAnimation();
    void StopAnimation();
    bool IsAnimationPlay() const { return _seq.IsPlaying(); }
    static void Describe(Fields<PresentsBoxForTimeBonus>& f);

private:
    void Build();
    Sequence Gift(TweenObject gift, float jumpY, float jumpDuration) const;
    void ShowGlows(bool areShown);

    std::vector<Ref<Object>> _glows;  // glows and particles
    Ref<Object> _leftIconRect, _centerIconRect, _rightIconRect, _text;
    float _rotationDuration = 4, _vibrato = 1, _elasticity = 0.15f, _jumpY = 20, _jumpDuration = 1;
    Sequence _seq, _seqText;
};
