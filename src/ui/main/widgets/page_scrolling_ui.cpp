/*
 * Turns pages by gliding the scroll view's content to a place worked out from the current page
 * number. Arrows, wheel strokes, swipes and calls by number all end in `TurnBy`, which limits the
 * number, switches items on or off, starts the glide and tells the listeners. `ItemsPages` should
 * be filled before `InitScrollAtPage`, which switches off the items far from the first page shown.
 */
#include "ui/main/widgets/page_scrolling_ui.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/ui/layout.h"
#include "foundation/debug/debug_options.h"
#include "tutorial/tutorial_manager.h"

void PageScrollingUi::Describe(Fields<PageScrollingUi>& f) {
    using P = PageScrollingUi;
    f("scroll", &P::_scrollRect);
    f("arrowLeft", &P::_arrowLeft);
    f("arrowRight", &P::_arrowRight);
    f("animationTime", &P::DefaultAnimationTime);
    f("sensitivity", &P::Sensitivity);
    f("pageTemplate", &P::CurrentPageTemplate);
    f("itemTemplate", &P::CurrentItemTemplate);
}

void PageScrollingUi::OnCreate() {
    if (_arrowRight) _arrowRight->Clicked.Subscribe(this, [this] { ScrollRight(DefaultAnimationTime, 1); });
    if (_arrowLeft) _arrowLeft->Clicked.Subscribe(this, [this] { ScrollLeft(DefaultAnimationTime, 1); });
    PointerTriggers& triggers = _scrollRect->GetObject().GetOrAdd<PointerTriggers>();
    // A glide that went on during a drag would pull the content away from the finger.
    triggers.On(PointerKind::BeginDrag).Subscribe(this, [this](const PointerEvent&) { ClearAnimationContent(); });
    triggers.On(PointerKind::EndDrag).Subscribe(this, [this](const PointerEvent& event) { OnEndDrag(event); });
    _scrollRect->FollowsWheel = false;  // the wheel would stop the list between two pages
    triggers.On(PointerKind::Wheel).Subscribe(this, [this](const PointerEvent& event) {
        // Turns one page for each scrolling stroke, which a touchpad reports in many small parts.
        constexpr double BetweenStrokes = 0.2;
        // Each event stores its time, so the pause is measured from the last event and not from
        // the last turn. Events at 5.00, 5.15 and 5.30 seconds turn one page, although the stroke
        // lasts longer than 0.2 seconds.
        const double now = Clock::Get().RealTime(), pause = now - std::exchange(_wheelTime, now);
        if (pause > BetweenStrokes) TurnBy(event.Notches > 0 ? -1 : 1, DefaultAnimationTime);
    });
}

void PageScrollingUi::InitScrollAtPage(int amount, int activePageNum) {
    _amountPage = amount;
    // Page 9 of 5 opens page 5. Without pages the number is 0, and `clamp` is avoided because its
    // upper bound would lie below its lower one.
    _currentPage = amount > 0 ? std::clamp(activePageNum, 1, amount) : 0;
    ActivatePages(false);
    ComeToRest();
    TellPage();
}

void PageScrollingUi::ComeToRest() {
    _sequence.Kill();
    // The layout is rebuilt first, because `PlaceOfContent` reads the content's size.
    _scrollRect->Content()->Rebuild();
    _scrollRect->Content()->SetAnchoredPosition(PlaceOfContent());
}

void PageScrollingUi::CleanUpContent() {
    for (const auto& page : ContentGo().Children()) {
        page->SetActive(false);  // new pages may be arranged before this one is gone
        page->Destroy();
    }
    ItemsPages.clear();
    // With no pages `TurnBy` returns at once, until `InitScrollAtPage` sets a new amount.
    _currentPage = _amountPage = 0;
}

// ---- turning

void PageScrollingUi::ScrollRight(float time, int pagesToScroll) {
    if (_currentPage < _amountPage) TurnBy(pagesToScroll, time);
}

void PageScrollingUi::ScrollLeft(float time, int pagesToScroll) {
    if (_currentPage > 1) TurnBy(-pagesToScroll, time);
}

void PageScrollingUi::ScrollToPage(int activePageNum) {
    // A number out of range is ignored here, while `TurnBy` would limit it to the nearest page.
    if (activePageNum >= 1 && activePageNum <= _amountPage) TurnBy(activePageNum - _currentPage, 0.5f);
}

void PageScrollingUi::TurnBy(int pages, float time) {
    if (TutorialManager::IsTutorialActive() || _amountPage == 0) return;
    _currentPage = std::clamp(_currentPage + pages, 1, _amountPage);
    // A jump over several pages passes those between, so all items are switched on and stay so
    // until the next turn by one page. A glide back, with 0 pages, changes no items.
    if (pages != 0) ActivatePages(std::abs(pages) > 1);
    _scrollRect->Stop();
    _sequence.Kill();
    _sequence.Append(MoveAnchoredTo(_scrollRect->Content(), PlaceOfContent(), std::clamp(time, 0.3f, 1.0f)));
    TellPage();
}

void PageScrollingUi::OnEndDrag(const PointerEvent& event) {
    // The start is converted to screen coordinates, so that both ends of the swipe are compared in
    // the same units as the dead zone.
    const Vec2 start = GetObject().GetAbove<Canvas>()->ToScreen(event.Start);
    const float way = std::round(event.ScreenPosition[Axis()] - start[Axis()]);
    const DebugOptions::Values& options = DebugOptions::Current();
    const float deadZone = options.MinPixelsOfPageScrollDeadZone;
    if (std::abs(way) < deadZone) return ScrollUnchanged(options.TimeToReturnWhileDeadZoneOccurs);
    // A longer swipe turns faster. With a sensitivity of 1 and a dead zone of 50, a swipe of 100
    // asks for 0.5 seconds, and one of 200 for 0.25, which `TurnBy` raises to 0.3. The lower bound
    // of 1 prevents a division by zero if the dead zone is 0.
    TurnBy(way > 0 ? -1 : 1, Sensitivity * deadZone / std::max(std::abs(way), 1.0f));
}

// ---- what follows from the current page

float PageScrollingUi::GetScrollPageMagnitude() const {
    const LineGroup* group = ContentGo().Get<LineGroup>();
    return _scrollRect->Viewport().Size()[Axis()] + (group ? group->Spacing() : 0);
}

// With a window of 800 and a spacing of 20, page 3 lies at -1640 on the scrolling axis. The
// content's size limits the distance.
Vec2 PageScrollingUi::PlaceOfContent() const {
    const float way = GetScrollPageMagnitude() * float(std::max(_currentPage - 1, 0));
    Vec2 place{0, 0};
    place[Axis()] = -std::min(way, _scrollRect->Content()->Size()[Axis()]);
    return place;
}

// On page 3 the items of pages 2, 3 and 4 stay active, unless all are needed.
void PageScrollingUi::ActivatePages(bool areAllNeeded) {
    for (const auto& [page, items] : ItemsPages)
        for (const Ref<Object>& item : items)
            if (item) item->SetActive(areAllNeeded || std::abs(page - _currentPage) <= 1);
}

// Listeners are also told when the number has stayed the same, as after a glide back.
void PageScrollingUi::TellPage() {
    if (_arrowLeft) _arrowLeft->GetObject().SetActive(_currentPage > 1);
    if (_arrowRight) _arrowRight->GetObject().SetActive(_currentPage < _amountPage);
    OnPageChangeByPageNum.Raise(_currentPage);
}
