/*
 * Tracks which elements of the main interface are enabled, in the player's save, and which have
 * yet to play their appearance. Initialize must run first, as SetEnabled ignores elements that the
 * save does not have.
 */
#include "economy/account/main_interface_service.h"

#include "economy/account/user_manager.h"
#include "foundation/lookups/design_data.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/limit_level_window.h"

namespace {

const std::vector<MainInterfaceElementItem>& DesignItems() {
    static const std::vector<MainInterfaceElementItem> none;
    const auto* model = PointerHelper::LoadModel<MainInterfaceDataModel>();
    return model ? model->GetItem()->Items : none;
}

}  // namespace

bool MainInterfaceService::IsEnabled(MainInterfaceElement element) const {
    return _save.MainInterfaceElementsState.Get(element);
}

void MainInterfaceService::SetEnabled(MainInterfaceElement element, bool state) {
    bool* isEnabled = _save.MainInterfaceElementsState.Find(element);
    if (!isEnabled || *isEnabled == state) return;
    // Only a change from off to on gets here, so enabling an element twice does not replay its
    // animation.
    if (state) _appearing.insert(element);
    *isEnabled = state;
    _save.SetDirty();
}

bool MainInterfaceService::IsEnabledAndPlayAnim(MainInterfaceElement element) {
    // Erasing answers true once for each appearance, so asking also uses it up.
    return _appearing.erase(element) > 0;
}

bool MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement element, bool showLimitLevelWindow) {
    const MainInterfaceElementItem* item = FirstWithId(DesignItems(), &MainInterfaceElementItem::Element, element);
    if (!item) return false;
    // The unlocking level itself is enough: for 5, level 5 passes and level 4 may bring up the
    // window.
    if (UserManager::UserLevel() >= item->UnlockedUserLevel) return true;
    if (showLimitLevelWindow)
        WindowManager::AddUnique<LimitLevelWindow>(WindowPriority::High,
                                                   LimitLevelWindowParams(item->UnlockedUserLevel));
    return false;
}

void MainInterfaceService::Initialize() {
    for (const MainInterfaceElementItem& item : DesignItems()) {
        // Keeps the player's stored state; the design's value serves only new elements.
        if (_save.MainInterfaceElementsState.Contains(item.Element)) continue;
        _save.MainInterfaceElementsState[item.Element] = item.IsActive;
        _save.SetDirty();
    }
}
