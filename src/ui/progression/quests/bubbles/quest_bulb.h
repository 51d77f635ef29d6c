#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/label.h"
#include "engine/ui/pointers.h"
#include "ui/progression/quests/bubbles/quest_bubbles_service.h"

class GraphicColorPalette;

/// The bubble of one quest in `QuestBubblesPanel`, to which it passes on all touches.
class QuestBulb : public Component, public PointerHandler {
public:
    void Initialize(const BubbleParams& params);
    int QuestId() const { return _questId; }
    float Y() const { return Get<RectTransform>()->AnchoredPosition().y; }
    RectTransform& Content() const { return *_content; }

    /// Fades the magnifying glass and the glow of the quest's bubble.
    void SetElementsOpaque(float alpha);
    /// Fades the box that names the quest's mission.
    void SetAlphaMissions(float alpha, bool useAnimation);
    void DisableSign() { _sign->SetActive(false); }

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<QuestBulb>& f);

private:
    void OnSearchButtonAction();

    Ref<RectTransform> _content;
    Ref<Image> _backdrop, _icon, _glow;
    Ref<GraphicColorPalette> _palette;
    Ref<CanvasGroup> _loupe, _inform;
    Ref<Object> _sign, _counter;
    Ref<Label> _head, _body, _counterText;
    std::string _mainSprite, _secondarySprite;

    int _questId = 0;
    Sequence _signPulse, _informFade;
};
