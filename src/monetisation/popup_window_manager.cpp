/*
 * Feeds one design list to both pop-up services, and gives the gift service the saved records too.
 */
#include "monetisation/popup_window_manager.h"

#include "foundation/lookups/design_data.h"

void PopupWindowUserSave::Describe(Fields<PopupWindowUserSave>& f) {
    f("Data", &PopupWindowUserSave::Data);
}

Routine PopupWindowManager::Load(GameState state) {
    Initialize(this);
    const auto* model = PointerHelper::LoadModel<PopupWindowsModel>();
    if (!model) co_return;
    _facebookWindow.SetDependency(model->Collection());
    AddService(_rewardOnTimer, model->Collection(), SaveContainer.Data);
    // In a friend's world the services are added but not initialized here.
    if (state != GameState::LoadFriendWorld) InitializeServices();
}
