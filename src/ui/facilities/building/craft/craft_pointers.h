#pragma once
#include "engine/motion/sequence.h"

/// The arrow and the frame that show which recipe card is chosen.

class Image;
class RectTransform;

/// Points an arrow at one of the recipe cards, which lie on an arc, by turning its own object. The arrow lies to the
/// right of that object.
class ArrowRotate : public Component {
public:
    void UpdateRotation(const Object& target);
    static void Describe(Fields<ArrowRotate>& f) { f("timeToSelect", &ArrowRotate::_timeToSelect); }

private:
    float _timeToSelect = 0.5f;
    Sequence _turn;
};

/// A frame with an arrow that slides along a column of recipe cards.
class CraftSideBarPointer : public Component {
public:
    void PlaceAt(float height);
    /// Shows the frame around the chosen recipe card, and slides it to the height `endValue`.
    void AnchorPosX(float endValue, float seconds = 0.3f, Ease ease = Ease::OutCubic);
    void ShowGlow();
    void CleanUp();
    static void Describe(Fields<CraftSideBarPointer>& f);

private:
    void ResetGlow();

    Ref<RectTransform> _rect, _arrowRect;
    Ref<Image> _imageGlow;
    Sequence _sequence, _sequenceGlow;
};
