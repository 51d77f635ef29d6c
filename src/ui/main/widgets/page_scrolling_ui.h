#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/sequence.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"

/// Base of pagers: pages as large as a scroll view's window, turned one by one by arrows or a swipe. Only the items of
/// the current page and its neighbours are active. A deriving class makes the pages under `ContentGo`, lists their
/// items in `ItemsPages` and calls `InitScrollAtPage`. Pages count from 1; none turns during a tutorial.
class PageScrollingUi : public Component {
public:
    float DefaultAnimationTime = 0.3f;
    float Sensitivity = 1;  // seconds that a turn takes after the shortest swipe that counts
    std::string CurrentPageTemplate, CurrentItemTemplate;
    std::map<int, std::vector<Ref<Object>>> ItemsPages;
    Event<int> OnPageChangeByPageNum;

    void InitScrollAtPage(int amount, int activePageNum);
    /// Turns pages forward. A turn takes between 0.3 and 1 seconds, whatever `time` says.
    void ScrollRight(float time, int pagesToScroll);
    void ScrollLeft(float time, int pagesToScroll);
    /// Glides back onto the current page, after a drag that was too short to turn it.
    void ScrollUnchanged(float time) { TurnBy(0, time); }
    /// Turns to a page, if there is such a page.
    void ScrollToPage(int activePageNum);
    /// Destroys all pages.
    void CleanUpContent();
    void ClearAnimationContent() { _sequence.Kill(); }

    /// The number of the current page, from 1; 0 without pages.
    int CurrentPage() const { return _currentPage; }
    ScrollView& ScrollRect() const { return *_scrollRect; }
    Object& ContentGo() const { return _scrollRect->Content()->GetObject(); }

    static void Describe(Fields<PageScrollingUi>& f);

protected:
    PageScrollingUi() = default;
    void OnCreate() override;
    /// Puts the current page at once where it belongs, as after a change of the layout.
    void ComeToRest();

private:
    int Axis() const { return _scrollRect->IsHorizontal ? 0 : 1; }
    float GetScrollPageMagnitude() const;
    Vec2 PlaceOfContent() const;
    void TurnBy(int pages, float time);
    void ActivatePages(bool areAllNeeded);
    void TellPage();
    void OnEndDrag(const PointerEvent& event);

    Ref<Button> _arrowRight, _arrowLeft;  // either arrow may be missing
    Ref<ScrollView> _scrollRect;
    Sequence _sequence;
    int _currentPage = 0, _amountPage = 0;
    double _wheelTime = -1;  // when the mouse wheel was last turned
};
