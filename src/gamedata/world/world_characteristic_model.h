#pragma once
#include "gamedata/list_model.h"
#include "gamedata/pairs.h"
#include "gamedata/progression/update_data_model.h"

/// The materials that belong to one world, and how many animals and animations live there.
struct WorldCharacteristicDataConstant {
    int Coins = 0, Food = 0, Techno = 0, Happiness = 0;  // sids
    int AnimalsCount = 0, MapAnimationsCount = 0;
    int DefaultTechnoCount = 0;  // workers before any building adds some
    static void Describe(auto& f) {
        using C = WorldCharacteristicDataConstant;
        f("Coins", &C::Coins, NamesThing);
        f("Food", &C::Food, NamesThing);
        f("Techno", &C::Techno, NamesThing);
        f("Happiness", &C::Happiness, NamesThing);
        f("AnimalsCount", &C::AnimalsCount, IgnoreNull);
        f("MapAnimationsCount", &C::MapAnimationsCount, IgnoreNull);
        f("DefaultTechnoCount", &C::DefaultTechnoCount, IgnoreNull);
    }
};
/// Ids of the content update that opens a world, and of the one for its offers.
struct WorldCharacteristicDataAdminUpdate {
    std::string Admin, Offer;
    static void Describe(auto& f) {
        f("Admin", &WorldCharacteristicDataAdminUpdate::Admin, NamesUpdate);
        f("Offer", &WorldCharacteristicDataAdminUpdate::Offer, NamesUpdate);
    }
};

struct WorldCharacteristicDataItem {
    int ID = 0;  // `WorldName`
    bool Enabled = false, IsStarted = false;
    std::string Preview, Title;
    std::vector<ScriptableIntInt> GuestReward;
    int ThemeId = 0;
    std::string BannerView, LocationTileView;
    std::vector<ScriptableIntInt> Require;  // needed to open the world
    WorldCharacteristicDataAdminUpdate Update;
    WorldCharacteristicDataConstant Constant;
    std::vector<WorldUpdateData> AllUpdates;  // the content updates that bring something to this world, in their order
    std::string BackgroundMusicName;

    static void Describe(auto& f) {
        using W = WorldCharacteristicDataItem;
        f("_id", &W::ID);
        f("Enabled", &W::Enabled);
        f("IsStarted", &W::IsStarted);
        f("Preview", &W::Preview, NamesPicture);
        f("Title", &W::Title);
        f("GuestReward", &W::GuestReward, RowsOrObject | IgnoreNull);
        f("ThemeId", &W::ThemeId, IgnoreNull | NamesTheme);
        f("BannerView", &W::BannerView, NamesPicture);
        f("LocationTileView", &W::LocationTileView, NamesPicture);
        f("Require", &W::Require, RowsOrObject);
        f("Update", &W::Update);
        f("Constant", &W::Constant);
        f("AllUpdates", &W::AllUpdates);
        f("BackgroundMusicName", &W::BackgroundMusicName, NamesSound);
    }
};
struct WorldCharacteristicDataCollection {
    std::vector<WorldCharacteristicDataItem> Items;
    static void Describe(auto& f) { f("lands", &WorldCharacteristicDataCollection::Items); }
};
class WorldCharacteristicModel final
    : public ListModel<&WorldCharacteristicDataCollection::Items, &WorldCharacteristicDataItem::ID> {
public:
    const std::vector<WorldCharacteristicDataItem>& GetList() const { return Items(); }
    const WorldCharacteristicDataCollection& GetCollection() const { return _collection; }
};
