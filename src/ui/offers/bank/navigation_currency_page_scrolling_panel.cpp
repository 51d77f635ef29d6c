/*
 * Lets a pager show a part of its template's pages while callers go on using indexes into the full
 * list. `InitAtPage` numbers the shown pages from 1 and keeps their indexes in
 * `_pageIndexPageNum`; `OnChangePanel` uses that list to turn a page number back into an index for
 * the caller's action.
 */
#include "ui/offers/bank/navigation_currency_page_scrolling_panel.h"

#include <algorithm>

#include "engine/ui/canvases.h"

void NavigationCurrencyPageScrollingPanel::OnCreate() {
    PageScrollingUi::OnCreate();
    OnPageChangeByPageNum.Subscribe(this, [this](int pageNum) { OnChangePanel(pageNum); });
    // The pages' widths follow the viewport, so a new screen size moves their resting places; the
    // pager must settle again after the fit, not before it.
    Canvases::Get().ScreenChanged.Subscribe(this, [this] {
        FitPages();
        ComeToRest();
    });
}

void NavigationCurrencyPageScrollingPanel::InitAtPage(int indexOfElementToOpen,
                                                      std::function<void(int)> onChangePageByIndexAction,
                                                      const std::optional<std::vector<int>>& activePagesIndexes) {
    Clear();
    _onChangePageActionByIndex = std::move(onChangePageByIndexAction);
    FitPages();
    int startPage = indexOfElementToOpen + 1;
    // Hidden pages get no number. With pages 0 and 2 shown, index 2 becomes page 2, not page 3 as
    // `startPage` first assumes.
    for (int index = 0; index < std::ssize(_pages); ++index) {
        RectTransform& page = *_pages[std::size_t(index)];
        Object& content = *page.GetObject().Children().front();
        const bool isShown = !activePagesIndexes || std::ranges::count(*activePagesIndexes, index) > 0;
        page.GetObject().SetActive(isShown);
        if (!isShown) continue;
        _pageIndexPageNum.push_back(index);
        const int pageNum = int(_pageIndexPageNum.size());
        ItemsPages[pageNum] = {&content};
        if (index == indexOfElementToOpen) startPage = pageNum;
    }
    InitScrollAtPage(int(_pageIndexPageNum.size()), startPage);
}

void NavigationCurrencyPageScrollingPanel::FitPages() {
    const Vec2 screen = Canvases::Get().ScreenSize();
    // A screen of 1024 by 768 has a ratio of 1.33 and gets 1.2; one of 1920 by 1080 has 1.78 and
    // gets 0.95.
    const float scale = screen.x / screen.y < 1.6f ? 1.2f : 0.95f;  // a tablet has room to spare
    for (const Ref<RectTransform>& page : _pages) {
        page->SetWidth(ScrollRect().Viewport().Size().x);
        page->GetObject().Children().front()->SetScale(scale);
    }
}

void NavigationCurrencyPageScrollingPanel::OnChangePanel(int pageNum) {
    // Page numbers start at 1 and places in the list at 0; a number outside the shown pages is
    // ignored.
    if (pageNum >= 1 && pageNum <= std::ssize(_pageIndexPageNum))
        _onChangePageActionByIndex(_pageIndexPageNum[std::size_t(pageNum - 1)]);
}

void NavigationCurrencyPageScrollingPanel::Clear() {
    ClearAnimationContent();
    ItemsPages.clear();
    _pageIndexPageNum.clear();
}

void NavigationCurrencyPageScrollingPanel::Describe(Fields<NavigationCurrencyPageScrollingPanel>& f) {
    f.Base<PageScrollingUi>();
    f("pages", &NavigationCurrencyPageScrollingPanel::_pages);
}
