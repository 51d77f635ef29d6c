/*
 * Declares the card for one mission of a quest, filled from a Params value and faded in and out
 * through its CanvasGroup.
 */
#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

class DoubleClickEventHandler;

class MissionCard : public Component {
public:
    struct CheckParams {
        bool Satisfied = false;  // true when the mission may be skipped
        bool Marked = false;     // true when the card shows its check mark after the skip
    };
    struct Params {
        int Id = 0, Amount = 0;
        int Sid = 0;  // sid whose tip the icon opens
        std::string DescriptionText, ProgressText, SkipButtonText;
        Ref<const Sprite> IconSprite;
        bool IsDone = false, IsCanBeSkipped = false, IsSubstractionMission = false;
        bool HasSearchButton = true, IsNeedPointOnSearchButton = false;
        // Both callbacks are called without a test, and an empty one throws, so a card that can be
        // skipped needs the two.
        std::function<CheckParams()> CheckFunc;
        std::function<void()> SkipAction;
    };

    void Initialize(const Params& params);
    // Initialize leaves the alpha alone and CleanUp sets it to 0, so a reused card needs Show
    // again.
    Tween Show() { return FadeTo(Get<CanvasGroup>(), 1, 0.1f); }
    Tween Hide() { return FadeTo(Get<CanvasGroup>(), 0, 0.1f); }
    void CleanUp();
    static void Describe(Fields<MissionCard>& f);

private:
    void ShowButtons();
    void PointOnSearchButton();
    void SkipCheckAvailability();
    void SkipButtonAction();
    void SearchButtonAction();

    Ref<Image> _icon;
    Ref<Label> _description, _progress, _skipText;
    Ref<RectTransform> _searchButton;
    Ref<DoubleClickEventHandler> _skipButton;
    Ref<Object> _doneMark;

    Params _params;
    // The answer of the last CheckFunc call, kept for SkipButtonAction.
    CheckParams _check;
    Sequence _pulse;
};
