/*
 * Loads the pictures that a tab needs and offers its subclasses a way to block taps during the
 * tutorial. LoadDependency waits for each atlas in turn, then for the tab's own art, so its end
 * means that all these loads have been awaited.
 */
#include "ui/social/tabs/tab_item_panel.h"

#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/social/profile_element_kind.h"
#include "ui/social/social_window.h"

Routine TabItemPanel::LoadDependency() {
    for (std::size_t i = 0; i < _atlases.size(); ++i) {
        // Entry i belongs to kind i, and both arrays have three entries. Avatars and frames name
        // the same atlas, which is therefore requested through two references.
        _atlases[i].Address = ProfileElementKind::All[i].Atlas;
        co_await AddressableManager::LoadAtlas(&_atlases[i], SocialWindow::ArtKey);
    }
    co_await WindowPicture::LoadAll(&_art, SocialWindow::ArtKey);
}

void TabItemPanel::BlockAllExcept(Object& object, std::function<void()> clickCallback) {
    UISystem::UiRaycastBlocker().UiBlockAllExcept(true, std::move(clickCallback), RaycastBlocker::BlockMode::UiMode,
                                                  {&object});
}

void TabItemPanel::Describe(Fields<TabItemPanel>& f) {
    f("masterToggle", &TabItemPanel::_masterToggle);
    f("linkedTabItemToggle", &TabItemPanel::_linkedTabItemToggle);
    f("art", &TabItemPanel::_art);
}
