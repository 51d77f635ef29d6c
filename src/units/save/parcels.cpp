#include "units/save/parcels.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/progression/update_data_model.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "save/savable.h"
#include "save/save_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"
#include "units/units_manager.h"

void ParcelSaveData::Parcel::Describe(Fields<Parcel>& f) {
    f("Town", &Parcel::Town);
    f("Sid", &Parcel::Sid);
    f("Count", &Parcel::Count);
    f("Level", &Parcel::Level, OmitDefault);
}

namespace {

ParcelSaveData ReadParcels() {
    ParcelSaveData record;
    StoredRecords::Read(record.GetSaveKey(), record);
    return record;
}

void KeepParcel(ParcelSaveData::Parcel parcel) {
    ParcelSaveData record = ReadParcels();
    record.Parcels.push_back(parcel);
    StoredRecords::Write(record);
}

std::vector<ParcelSaveData::Parcel> TakeThoseForHere() {
    ParcelSaveData record = ReadParcels();
    const auto isForHere = [&things = AdminDataHelper::GetModel()->All()](const auto& parcel) {
        // Keeps a parcel waiting when the content lacks the thing in it: a later version may bring the thing back.
        return parcel.Town == SaveSystem::CurrentWorld() && FirstWithId(things, &CommonGameData::sId, parcel.Sid);
    };
    std::vector<ParcelSaveData::Parcel> taken;
    std::ranges::copy_if(record.Parcels, std::back_inserter(taken), isForHere);
    // Also stores a first, empty record of parcels: otherwise each start of the game would ask the server for it.
    if (std::erase_if(record.Parcels, isForHere) || !SaveSystem::Has(record.GetSaveKey())) StoredRecords::Write(record);
    return taken;
}

/// The only town that can build this kind of building; `Undefined` when several can, or the sid is no building's.
WorldName TownOf(int sid) {
    const auto* shop = PointerHelper::LoadModel<ShopUnitDataModel>();
    const ShopUnitDataItem* item = shop && shop->IsContains(sid) ? shop->GetItem(sid) : nullptr;
    const UpdateData* update = item ? PointerHelper::LoadData<UpdateDataModel>(item->UpdateId) : nullptr;
    return update && update->Lands.size() == 1 ? WorldName(update->Lands.front()) : WorldName::Undefined;
}

}  // namespace

bool Parcels::BelongsHere(int sid) {
    const WorldName town = TownOf(sid);
    return town == WorldName::Undefined || town == SaveSystem::CurrentWorld();
}

bool Parcels::Forward(const UnitData& building) {
    if (BelongsHere(building.SId())) return false;
    KeepParcel({TownOf(building.SId()), building.SId(), 1, building.Level()});
    return true;
}

std::vector<ScriptableIntInt> Parcels::Forward(WorldName town, std::vector<ScriptableIntInt> goods) {
    if (town == SaveSystem::CurrentWorld()) return goods;
    std::erase_if(goods, [town](const ScriptableIntInt& one) {
        const MaterialDataItem* material = AdminDataHelper::GetMaterialData(one.Key);
        if (!material || material->ForGlobalStock) return false;
        KeepParcel({town, one.Key, one.Value});
        return true;
    });
    return goods;
}

void Parcels::HandOver() {
    // Sends on the buildings in the stock that only another town can build, put there by older versions of the game.
    std::vector<int> strays;
    for (const UnitData* unit : UnitsManager::GetStockUnits())
        if (Forward(*unit)) strays.push_back(unit->Id());
    for (const int id : strays) UnitsManager::RemoveFromStock(id);

    OrderedMap<int, int> shown;
    std::vector<ScriptableIntInt> materials;
    for (const auto& [town, sid, count, level] : TakeThoseForHere()) {
        shown[sid] += count;
        if (!AdminDataHelper::IsUnit(sid)) {
            materials.push_back({sid, count});
            continue;
        }
        UnitData building(sid);
        building.SetIsNew(true);
        building.SetLevel(level);
        for (int i = 0; i < count; ++i) UnitsManager::PushToStock(building);
    }
    StockManager::Transaction().Add({.Materials = std::move(materials), .IsUnlimited = true});
    if (!shown.IsEmpty())
        WindowManager::AddQueue<PopupWindow>(WindowPriority::High, ThanksPanelParams(std::move(shown)));
}
