#pragma once
#include <array>
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/social/tabs/social_tabs.h"
#include "ui/social/tabs/tab_item_toggle.h"

/// Base of the panels of the friends window's tabs. A panel's object is active from `Initialize` to `CleanUp`.
class TabItemPanel : public Component {
public:
    /// Loads the pictures of players' cards, and the tab's own.
    Routine LoadDependency();
    /// Called when the window was asked to show this player on this tab; `Initialize` follows.
    virtual void SetPlayerId(const std::string& /*id*/) {}
    virtual void SetTutorialState(const SocialTutorialParams& /*params*/) {}
    virtual void Initialize() = 0;
    /// Called when the tab is left, and perhaps once more after that.
    virtual void CleanUp() = 0;
    /// Called for every tab when the window has closed, to drop what the tab has kept for the player's return.
    virtual void OnWindowClosed() {}
    virtual TabItemToggle::Params GetTabItemToggleData() const = 0;

    static void Describe(Fields<TabItemPanel>& f);

protected:
    /// Lets the player touch nothing but this object, for a step of the tutorial.
    static void BlockAllExcept(Object& object, std::function<void()> clickCallback);

    Ref<TabItemToggle> _masterToggle;         // for a page: the button of its group
    Ref<TabItemToggle> _linkedTabItemToggle;  // for a group: the button of its first page

private:
    std::array<AssetReference, 3> _atlases;
    std::vector<WindowPicture> _art;
};
