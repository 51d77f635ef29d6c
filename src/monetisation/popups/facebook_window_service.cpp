/*
 * Keeps its own copy of the first design item for the invitation and compares its required level
 * with the player's.
 */
#include "monetisation/popups/facebook_window_service.h"

#include <algorithm>

#include "economy/account/user_manager.h"

void FacebookWindowService::SetDependency(const std::vector<PopupWindowItem>& model) {
    const auto item = std::ranges::find(model, WindowType::FaceBook, &PopupWindowItem::Type);
    _data = item == model.end() ? std::nullopt : std::optional(*item);
}

bool FacebookWindowService::CheckOpenConnectFbWindow() const {
    // With a required level of 5, level 4 still holds the invitation back and level 5 lets it
    // appear.
    return !_data || UserManager::UserLevel() < _data->StartParams.EventParams.Required;
}
