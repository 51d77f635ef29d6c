#include "ui/framework/lists/horisontal_scroll_with_dots.h"

#include <cmath>

#include "engine/scene/template.h"
#include "engine/ui/canvases.h"
#include "ui/framework/windows/window.h"

// ---- dots

void PointNavigator::Describe(Fields<PointNavigator>& f) {
    f.Base<Component>();
    f("pointParent", &PointNavigator::_pointParent);
    f("pointOrigin", &PointNavigator::_pointOrigin);
}

void PointNavigator::Initialize(int count, std::function<void(int)> onClick) {
    for (const auto& dot : _instants) dot->GetObject().Destroy();
    _instants.clear();
    for (int i = 0; i < count; ++i) {
        Button* dot = Templates::Get().Create<Button>(_pointOrigin, _pointParent.Get());
        if (!dot) return;
        dot->Clicked.Subscribe(this, [onClick, i] { onClick(i); });
        _instants.emplace_back(dot);
    }
}

void PointNavigator::SetAsSelected(int index) {
    for (int i = 0; i < int(_instants.size()); ++i) _instants[i]->SetInteractable(i != index);
}

// ---- pages

void HorisontalScrollWithDots::Describe(Fields<HorisontalScrollWithDots>& f) {
    using H = HorisontalScrollWithDots;
    f.Base<Component>();
    f("pointNavigator", &H::_pointNavigator);
    f("leftAnchor", &H::_leftAnchor);
    f("focusAnchor", &H::_focusAnchor);
    f("rightAnchor", &H::_rightAnchor);
    f("scrollRect", &H::_scrollRect);
    f("eventTrigger", &H::_eventTrigger);
    f("previousButton", &H::_previousButton);
    f("nextButton", &H::_nextButton);
    f.Method("OnNextButtonClick", &H::OnNextButtonClick);
    f.Method("OnPrevButtonClick", &H::OnPrevButtonClick);
}

void HorisontalScrollWithDots::InitialInitialize() {
    _eventTrigger->On(PointerKind::Drag).Subscribe(this, [](const PointerEvent&) {});  // claims the finger for swipes
    _eventTrigger->On(PointerKind::EndDrag).Subscribe(this, [this](const PointerEvent& event) { OnEndDrag(event); });
}

void HorisontalScrollWithDots::Initialize(Params params, int index) {
    const int count = int(params.List.size());
    if (index < 0 || index >= count)
        return Log::Error("carousel {}: has no page {} among its {}", GetObject().Name, index, count);
    _slide.Complete();
    _params = std::move(params);
    _currentIndex = index;

    const bool hasChoice = count > 1;
    for (Object* control : {_previousButton.Get(), _nextButton.Get(), &_pointNavigator->GetObject()})
        control->SetActive(hasChoice);
    if (hasChoice) {
        for (int i = 0; i < count; ++i) {
            Page(i).SetActive(false);
            Page(i).SetWorldPosition(_leftAnchor->WorldPosition());
        }
        _pointNavigator->Initialize(count, [this](int page) { SelectElement(page); });
        _pointNavigator->SetAsSelected(index);
    }
    Page(index).SetWorldPosition(_focusAnchor->WorldPosition());
}

void HorisontalScrollWithDots::SelectElement(int index, bool instantly) {
    const int count = int(_params.List.size()), previous = _currentIndex;
    // Turns no page in a closing window, over which a finger may still swipe.
    const auto* window = GetObject().GetAbove<IWindow>();
    if ((window && window->IsClosing()) || (_slide.IsPlaying() && !instantly)) return;
    _slide.Complete();

    const bool isForward = index > previous;
    _currentIndex = index >= count ? 0 : index < 0 ? count - 1 : index;
    _params.List[_currentIndex]->Reinitilize();
    Page(_currentIndex).SetActive(true);
    if (_currentIndex == previous) return;

    _pointNavigator->SetAsSelected(_currentIndex);
    Slide(Page(previous), Page(_currentIndex), isForward);
    if (instantly) _slide.Complete();
}

void HorisontalScrollWithDots::Slide(Object& from, Object& to, bool isForward) {
    constexpr float SlideSeconds = 1;
    // Works out the pages' places relative to their parent, so that the pages arrive even while their window moves.
    const auto placeOf = [](const Object& page, const Ref<Object>& anchor) {
        return page.Parent()->World().Inverse(anchor->WorldPosition());
    };
    to.SetPosition(placeOf(to, isForward ? _rightAnchor : _leftAnchor));
    _slide = Sequence()
                 .Append(MoveTo(from, placeOf(from, isForward ? _leftAnchor : _rightAnchor), SlideSeconds))
                 .Join(MoveTo(to, placeOf(to, _focusAnchor), SlideSeconds))
                 .Call([page = Ref<Object>(&from)] {
                     if (page) page->SetActive(false);
                 });
}

void HorisontalScrollWithDots::OnEndDrag(const PointerEvent& event) {
    constexpr float MinPixelsOfPageScrollDeadZone = 100;
    const int axis = _scrollRect && !_scrollRect->IsHorizontal;
    const float pixels = std::round((event.Position - event.Start)[axis] * Canvases::Get().PixelsPerUnit());
    if (std::abs(pixels) > MinPixelsOfPageScrollDeadZone) SelectElement(_currentIndex + (pixels < 0 ? 1 : -1));
}
