#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"

/// Components that hold a template's numbers for an animation, and make it for any object handed to them. A template
/// can also bind `Play`, which animates the component's own object.

/// Lets a coin fly along way points.
class CoinsFly : public Component {
public:
    Sequence Animation(TweenObject rect, const Object* endPositions) const;
    static void Describe(Fields<CoinsFly>& f);

private:
    void Play() { Animation(*this, nullptr); }

    std::vector<Ref<Object>> _points;
    float _durationMin = 2, _durationMaxn = 3;
};

/// Lets a coin jump down to the left or the right.
class CoinsJump : public Component {
public:
    float MinRangeX = 10, MaxRangeX = 100, MinRangeY = -300, MaxRangeY = -330, JumpPower = 300, Duration = 0.5f;

    Sequence Animation(Object& rect) const;
    static void Describe(Fields<CoinsJump>& f);

private:
    void Play() { Animation(GetObject()); }
};

/// Fades pictures all at once, or one after the other.
class FadeElements : public Component {
public:
    Sequence Animation(const std::vector<Image*>& images, float endValue, bool parallel) const;
    static void Describe(Fields<FadeElements>& f);

private:
    void Play(float endValue) { Animation(GetObject().AllBelow<Image>(), endValue, false); }

    float _duration = 1;
};
