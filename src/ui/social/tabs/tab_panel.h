#pragma once
#include <optional>
#include <vector>

#include "ui/social/tabs/tab_item_panel.h"

/// Switches between the tabs of the friends window, and knows the way back from another player's profile.
class TabPanel : public Component {
public:
    void ChangeTab(const ParamsToOpenTab& params);
    void RefreshTabButtons();
    void SetTutorialState(const SocialTutorialParams& params);

    /// Sets the tab to which the back button leads. The button shows on the given tabs; any other tab forgets the way
    /// back.
    void SetBackButton(SocialTab tabIdToBack, std::vector<SocialTab> visibleOnThisTabs);
    bool IsBackActive() const;
    void OnBackButton();

    // ---- the steps of a change, for the window's opening and closing
    /// Chooses the tab to open. Leaves the current tab, unless it was opened with the same parameters.
    void SetParamsToOpenTab(const ParamsToOpenTab& params);
    Routine LoadDependency() { return _current->Panel->LoadDependency(); }
    void InitializeCurrentPanel();
    void CleanUp();

    static void Describe(Fields<TabPanel>& f);

protected:
    void OnCreate() override;

private:
    struct TabItem {
        Ref<TabItemToggle> Toggle;
        Ref<TabItemPanel> Panel;
        static void Describe(auto& f) {
            f("toggle", &TabItem::Toggle);
            f("panel", &TabItem::Panel);
        }
    };
    TabItem& ItemOf(SocialTab tab) { return _tabItems.at(std::size_t(tab)); }
    Routine OpenCurrent();
    void CleanUpCurrentPanel();
    void InitializeBackButtons();
    void CleanUpBackButton() { SetBackButton(SocialTab::FriendsTab, {}); }

    std::vector<TabItem> _tabItems;  // in the order of `SocialTab`
    TabItem* _current = nullptr;
    std::optional<ParamsToOpenTab> _params;

    Ref<Object> _backButton;
    SocialTab _tabIdToBack = SocialTab::FriendsTab;
    std::vector<SocialTab> _backButtonVisibleOnThisTabs;
};
