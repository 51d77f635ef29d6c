#pragma once
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

class InfoElement;
class QuestViewerPanel;

/// Small parts for cards of updates, which no template has so far.

/// A button that opens a panel, and has another icon while the panel is open.
class TransitionElement : public Component {
public:
    void SetState(bool isOpen);
    static void Describe(Fields<TransitionElement>& f);

private:
    Ref<Image> _icon, _secondaryImage;
    std::string _closedSprite, _openedSprite;
    Sequence _sequence;
};

/// A panel with a list of quests, which the button of a `TransitionElement` opens.
class UpdateViewPanel : public Component {
public:
    void Toggle();
    static void Describe(Fields<UpdateViewPanel>& f);

private:
    Ref<TransitionElement> _transition;
    Ref<QuestViewerPanel> _quests;
    bool _isOpen = false, _isSetUp = false;
};

class BottomRewardElement : public Component {
public:
    void Initialize(const std::vector<std::string>& texts) {
        for (std::size_t i = 0; i < _labels.size(); ++i) _labels[i]->SetText(i < texts.size() ? texts[i] : "");
    }
    void CleanUp() { Initialize({}); }
    static void Describe(Fields<BottomRewardElement>& f) { f("labels", &BottomRewardElement::_labels); }

private:
    std::vector<Ref<Label>> _labels;
};

class RemainingTimeElement : public Component {
public:
    void Initialize(const std::string& text) { Get<Label>()->SetText(text); }
    void SetVisibility(bool value) { GetObject().SetActive(value); }
};

class IsViewedHandler : public Component {
public:
    Ref<InfoElement> Info;
    static void Describe(Fields<IsViewedHandler>& f);
};
