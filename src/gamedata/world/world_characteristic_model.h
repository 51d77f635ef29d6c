#pragma once
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"
#include "gamedata/progression/update_data_model.h"

/// The materials that are a world's own, and how lively it is.
struct WorldCharacteristicDataConstant {
    int Coins = 0, Food = 0, Techno = 0, Happiness = 0;  // sids
    int AnimalsCount = 0, MapAnimationsCount = 0;
    int DefaultTechnoCount = 0;  // workers before any building adds some
    static void Describe(Fields<WorldCharacteristicDataConstant>& f) {
        using C = WorldCharacteristicDataConstant;
        f("Coins", &C::Coins)("Food", &C::Food)("Techno", &C::Techno)("Happiness", &C::Happiness)(
            "AnimalsCount", &C::AnimalsCount, IgnoreNull)("MapAnimationsCount", &C::MapAnimationsCount, IgnoreNull)(
            "DefaultTechnoCount", &C::DefaultTechnoCount, IgnoreNull);
    }
};
/// Ids of the content update that opens the world, and of its offers.
struct WorldCharacteristicDataAdminUpdate {
    std::string Admin, Offer;
    static void Describe(Fields<WorldCharacteristicDataAdminUpdate>& f) {
        f("Admin", &WorldCharacteristicDataAdminUpdate::Admin)("Offer", &WorldCharacteristicDataAdminUpdate::Offer);
    }
};

struct WorldCharacteristicDataItem {
    int ID = 0;  // `WorldName`
    bool Enabled = false, IsStarted = false;
    std::string Preview, Title;
    std::vector<ScriptableIntInt> GuestReward;
    int ThemeId = 0;
    std::string BannerView, LocationTileView;
    std::vector<ScriptableIntInt> Require;  // to open it
    WorldCharacteristicDataAdminUpdate Update;
    WorldCharacteristicDataConstant Constant;
    std::vector<WorldUpdateData> AllUpdates;  // those that bring something to this world, in their order
    std::string BackgroundMusicName;

    static void Describe(Fields<WorldCharacteristicDataItem>& f) {
        using W = WorldCharacteristicDataItem;
        f("_id", &W::ID)("Enabled", &W::Enabled)("IsStarted", &W::IsStarted)("Preview", &W::Preview)(
            "Title", &W::Title)("GuestReward", &W::GuestReward, RowsOrObject | IgnoreNull)(
            "ThemeId", &W::ThemeId, IgnoreNull)("BannerView", &W::BannerView)("LocationTileView", &W::LocationTileView)(
            "Require", &W::Require, RowsOrObject)("Update", &W::Update)("Constant", &W::Constant)(
            "AllUpdates", &W::AllUpdates)("BackgroundMusicName", &W::BackgroundMusicName);
    }
};
struct WorldCharacteristicDataCollection {
    std::vector<WorldCharacteristicDataItem> Items;
    static void Describe(Fields<WorldCharacteristicDataCollection>& f) {
        f("lands", &WorldCharacteristicDataCollection::Items);
    }
};
class WorldCharacteristicModel final
    : public ListModel<&WorldCharacteristicDataCollection::Items, &WorldCharacteristicDataItem::ID> {
public:
    const std::vector<WorldCharacteristicDataItem>& GetList() const { return Items(); }
    const WorldCharacteristicDataCollection& GetCollection() const { return _collection; }
};
