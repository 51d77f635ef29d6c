/*
 * Fills the placeholder for an empty list with the caller's text and one of two pictures.
 */
#pragma once
#include <string>

#include "engine/ui/label.h"

/// The picture and the words in place of an empty list of players.
class SocialFriendsItemScrollContentEmpty : public Component {
public:
    struct Params {
        std::string Description;
        bool IsOffline = false;
    };

    // Nothing here looks at the connection itself: the caller decides `IsOffline` and must call
    // again when the text or the picture should change.
    void Initialize(const Params& params) {
        _description->SetText(params.Description);
        _icon->SetSprite(params.IsOffline ? _offlineSprite : _sprite);
    }

    static void Describe(Fields<SocialFriendsItemScrollContentEmpty>& f) {
        using E = SocialFriendsItemScrollContentEmpty;
        f("description", &E::_description);
        f("icon", &E::_icon);
        f("sprite", &E::_sprite);
        f("offlineSprite", &E::_offlineSprite);
    }

private:
    Ref<Label> _description;
    Ref<Image> _icon;
    std::string _sprite, _offlineSprite;
};
