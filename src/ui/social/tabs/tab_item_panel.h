#pragma once
#include <array>
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/social/tabs/social_tabs.h"
#include "ui/social/tabs/tab_item_toggle.h"

/// Base of what one tab of the friends window shows. Its object is active from `Initialize` to `CleanUp`.
class TabItemPanel : public Component {
public:
    /// The pictures of players' cards, and the tab's own.
    Routine LoadDependency();
    /// The window was asked to show this player on this tab; `Initialize` follows.
    virtual void SetPlayerId(const std::string& /*id*/) {}
    virtual void SetTutorialState(const SocialTutorialParams& /*params*/) {}
    virtual void Initialize() = 0;
    /// May come again for a tab that was left already.
    virtual void CleanUp() = 0;
    /// For every tab: nothing is kept for a return any more.
    virtual void OnWindowClosed() {}
    virtual TabItemToggle::Params GetTabItemToggleData() const = 0;

    static void Describe(Fields<TabItemPanel>& f);

protected:
    /// Lets the player touch nothing else, for a step of the tutorial.
    static void BlockAllExcept(Object& object, std::function<void()> clickCallback);

    Ref<TabItemToggle> _masterToggle;         // of a page: that of its group
    Ref<TabItemToggle> _linkedTabItemToggle;  // of a group: that of its first page

private:
    std::array<AssetReference, 3> _atlases;
    std::vector<WindowPicture> _art;
};
