#include "services/settings/tabs/avatar_item.h"

#include "economy/stock/stock_manager.h"
#include "server/identity/authentification_manager.h"
#include "social/facebook_manager.h"

void AvatarItem::InitializeByDefault(SelectAction selectAction, int sid, const Sprite* picture) {
    _selectAction = std::move(selectAction);
    _sid = sid;
    if (picture) _avatar->SetSprite(picture);
}

void AvatarItem::Initialize() {
    if (_sid == NoSid) return LoadNetworkPicture();
    _avatar->SetGray(!IsOpen());
    _lock->SetActive(!IsOpen());
}

bool AvatarItem::IsOpen() const {
    return _sid != NoSid && StockManager::Check().IsContains(_sid);
}

/// Loads the player's picture on the social network, at each showing, since they may have signed in on the other tab.
void AvatarItem::LoadNetworkPicture() {
    if (!FacebookManager::IsLoadingAvatarEnabled() || !FacebookManager::IsConnected()) return;
    const auto show = [avatar = _avatar](const Sprite* picture) {
        if (avatar) avatar->SetSprite(picture);
    };
    FacebookManager::LoadFbProfilePicture(show, AuthentificationManager::FbProfileId());
}

void AvatarItem::OnSelected() {
    if (IsOpen()) FadeOutline(1, 0.5f);
    _selectAction(*this);
}
void AvatarItem::Deselected() {
    FadeOutline(0, 0.3f);
}

void AvatarItem::FadeOutline(float alpha, float seconds) {
    _seq.Complete();
    _seq.Append(FadeTo(_outline, alpha, seconds));
}

void AvatarItem::Describe(Fields<AvatarItem>& f) {
    f("outline", &AvatarItem::_outline);
    f("avatar", &AvatarItem::_avatar);
    f("lock", &AvatarItem::_lock);
    f.Method("OnSelected", &AvatarItem::OnSelected);
}
