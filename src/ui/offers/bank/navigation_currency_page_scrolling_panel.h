#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "ui/main/widgets/page_scrolling_ui.h"

/// A pager over the pages in its template. Each page is made as wide as the screen; its first child is its content.
class NavigationCurrencyPageScrollingPanel : public PageScrollingUi {
public:
    /// Shows the pages in `activePagesIndexes`, or else all, beginning with one of them. Indexes are places in the
    /// template's list of pages.
    void InitAtPage(int indexOfElementToOpen, std::function<void(int)> onChangePageByIndexAction,
                    const std::optional<std::vector<int>>& activePagesIndexes = {});
    void Clear();
    static void Describe(Fields<NavigationCurrencyPageScrollingPanel>& f);

protected:
    void OnCreate() override;

private:
    void FitPages();
    void OnChangePanel(int pageNum);

    std::vector<Ref<RectTransform>> _pages;
    std::vector<int> _pageIndexPageNum;  // the indexes of the pages that are shown, from page 1 on
    std::function<void(int)> _onChangePageActionByIndex;
};
