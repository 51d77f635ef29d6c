/*
 * Passes a tap on a walker's bubble first to the virtual `Click` and then to the `ClickCallback`
 * of its owner, and draws a cut scene's bubble as two sprites.
 */
#include "roads/wishes/base_citiz_notification.h"

#include "units/parts/fitted_sprite.h"

void BaseCitizNotification::NotificationClick() {
    Click();
    if (const auto callback = ClickCallback) callback();  // a copy, since it may send the walker to the pool
}

void CutSceneNotif::Describe(Fields<CutSceneNotif>& f) {
    f.Base<Component>();
    f("background", &CutSceneNotif::_background);
    f("icon", &CutSceneNotif::_icon);
    f("iconSize", &CutSceneNotif::_iconSize);
}

void CutSceneNotif::SetIcon(const Sprite* sprite) {
    _icon->SetSprite(sprite);
    FitSprite(*_icon, _iconSize);
}

void CutSceneNotif::SetSortingOrder(int order) {
    // An order of 5 gives the background 25 and the icon 26, which keeps the icon in front.
    _background->SetSortingOrder(order + 20);
    _icon->SetSortingOrder(order + 21);
}
