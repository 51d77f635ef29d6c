#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"

/// One page of a carousel.
class IHorisontalScrollWithDotsElement : public Component {
public:
    /// Called when the page is about to be shown.
    virtual void Reinitilize() {}
};

/// A carousel's row of dots, one for each page.
class PointNavigator : public Component {
public:
    void Initialize(int count, std::function<void(int)> onClick);
    void SetAsSelected(int index);
    static void Describe(Fields<PointNavigator>& f);

private:
    Ref<Object> _pointParent;
    std::string _pointOrigin;  // the template of a dot
    std::vector<Ref<Button>> _instants;
};

/// A carousel, which shows one page of several; buttons, dots and swipes slide the next one in. Its owner calls
/// `InitialInitialize` once, then `Initialize` and `SelectElement(index, true)`.
class HorisontalScrollWithDots : public Component {
public:
    struct Params {
        std::vector<Ref<IHorisontalScrollWithDotsElement>> List;
    };

    void InitialInitialize();
    /// Takes new pages, and shows the one at `index`. Without such a page, logs an error and leaves the carousel alone.
    void Initialize(Params params, int index);
    /// Slides the carousel to a page; after the last page comes the first. While a page slides, a call does nothing
    /// unless it is `instantly`.
    void SelectElement(int index, bool instantly = false);
    int CurrentIndex() const { return _currentIndex; }

    void OnNextButtonClick() { SelectElement(_currentIndex + 1); }
    void OnPrevButtonClick() { SelectElement(_currentIndex - 1); }
    static void Describe(Fields<HorisontalScrollWithDots>& f);

private:
    Object& Page(int index) const { return _params.List[index]->GetObject(); }
    void Slide(Object& from, Object& to, bool isForward);
    void OnEndDrag(const PointerEvent& event);

    Ref<PointNavigator> _pointNavigator;
    Ref<Object> _leftAnchor, _focusAnchor, _rightAnchor, _previousButton, _nextButton;
    Ref<ScrollView> _scrollRect;  // tells the direction of swipes; without one they go sideways
    Ref<PointerTriggers> _eventTrigger;
    Params _params;
    int _currentIndex = 0;
    Sequence _slide;
};
