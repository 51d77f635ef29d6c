/*
 * Fills a popup about a feature still to come: the window's type picks one of two texts and one of
 * two pictures, while the title is the same for both.
 */
#include "ui/progression/spoiler_popup_window.h"

#include "content/addressables/addressable_manager.h"
#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"

Routine SpoilerPopupWindow::LoadDependency(Ref<Params> params) {
    // Null params count as not `Friends`, so they bring the territory text and picture.
    const bool isFriends = params && params->Type == WindowType::Friends;
    _title->SetText(PointerHelper::LoadLocale("gifts:soon"));
    _text->SetText(PointerHelper::LoadLocale(isFriends ? "flash:1612456950" : "flash:1612456683"));
    const std::string picture = isFriends ? "FriendSpoiler" : "TerritorysSpoiler";
    _image->SetSprite(co_await AddressableManager::LoadSprite(picture, AssetKey()));
}

void SpoilerPopupWindow::Describe(Fields<SpoilerPopupWindow>& f) {
    f.Base<IWindow>();
    f("image", &SpoilerPopupWindow::_image);
    f("title", &SpoilerPopupWindow::_title);
    f("text", &SpoilerPopupWindow::_text);
}
