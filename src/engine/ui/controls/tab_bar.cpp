/*
 * Keeps one index, `_current`, and derives from it the look of every tab and which page is active.
 * Clicks and calls by code both go through Open, which redraws with Show before it raises the
 * event.
 */
#include "engine/ui/controls/tab_bar.h"

void TabBar::Describe(Fields<TabBar>& f) {
    f.Base<Component>();
    f("tabs", &TabBar::_tabs);
    f("pages", &TabBar::_pages);
    f("current", &TabBar::_current);
    f("onSprite", &TabBar::_onSprite);
    f("offSprite", &TabBar::_offSprite);
    f("onHeight", &TabBar::_onHeight);
    f("offHeight", &TabBar::_offHeight);
    f.Method("Open", &TabBar::Open);
    f.Event("change", &TabBar::Changed);
}

void TabBar::OnCreate() {
    // Captures the index by value, so each button opens its own page.
    for (std::size_t i = 0; i < _tabs.size(); ++i)
        if (_tabs[i]) _tabs[i]->Clicked.Subscribe(this, [this, i] { Open(int(i)); });
    Show();
}

void TabBar::Open(int index) {
    // The limit is the number of tabs, not of pages: a tab without a page hides all pages.
    if (index == _current || index < 0 || index >= int(_tabs.size())) return;
    _current = index;
    Show();
    Changed.Raise();
}

void TabBar::Show() {
    for (std::size_t i = 0; i < _tabs.size(); ++i) {
        if (!_tabs[i]) continue;
        const bool isOpen = int(i) == _current;
        _tabs[i]->SetSprites(Atlases::Get().Find(isOpen ? _onSprite : _offSprite));
        if (RectTransform* area = _tabs[i]->Get<RectTransform>()) area->SetHeight(isOpen ? _onHeight : _offHeight);
    }
    for (std::size_t i = 0; i < _pages.size(); ++i)
        if (_pages[i]) _pages[i]->SetActive(int(i) == _current);
}
