#pragma once
#include "gamedata/names.h"
#include "gamedata/scriptable_object_base.h"

/// An avatar, banner or frame for the player's profile. Its sid is that of the material that unlocks it.
struct CustomProfileDataItem {
    int Sid = 0, Order = 0;
    std::string Description, View, Preview;
    static void Describe(auto& f) {
        using I = CustomProfileDataItem;
        f("ID", &I::Sid);
        f("Order", &I::Order, MayBeNegative);
        f("Description", &I::Description, NamesText);
        f("View", &I::View, NamesPicture);
        f("Preview", &I::Preview, NamesPicture);
    }
};
struct CustomProfileData {
    std::vector<CustomProfileDataItem> avatars, banners, frames;
    static void Describe(auto& f) {
        using D = CustomProfileData;
        f("avatars", &D::avatars);
        f("banners", &D::banners);
        f("frames", &D::frames);
    }
};
class CustomProfileDataModel final : public ScriptableObjectBase<CustomProfileData, CustomProfileData> {};
