#include "units/units_manager.h"

#include <algorithm>
#include <set>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/frame_slice.h"
#include "engine/core/text/numbers.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/scene_navigator.h"
#include "roads/building/road_builder.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/tiles/road_replace.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "social/social_data_manager.h"
#include "ui/framework/guidance/arrows.h"
#include "units/actions/guest_unit_action.h"
#include "units/parts/animation/unit_animation_component.h"
#include "units/parts/animation/unit_culture_component.h"
#include "units/parts/unit_timer_component.h"
#include "units/save/friend_units.h"
#include "units/save/parcels.h"
#include "units/unit_kinds.h"
#include "units/units_creator.h"
#include "units/workers/techno_manager.h"
#include "world/grid_manager.h"
#include "world/zones/zone_creation_service.h"

const UnitsCache& UnitsManager::Cache() {
    static const UnitsCache none;
    return Instance() ? Instance()->_cache : none;
}

// ---- the world

void UnitsManager::PushToWorldSave(UnitBase& unit, bool isNeedResetId, bool isNeedUpdateData) {
    if (isNeedUpdateData && Instance()->_isShouldSave) Instance()->_save.PushToWorld(unit.UnitData, isNeedResetId);
    Instance()->_cache.Add(unit);
}
void UnitsManager::RemoveFromWorldSave(UnitBase& unit) {
    Instance()->_save.RemoveFromWorld(unit.UnitData);
    Instance()->_cache.Remove(unit);
}

UnitBase* UnitsManager::SpawnUnit(UnitData record) {
    UnitsManager& self = *Instance();
    // Registers the record for saving before the unit is made, since the record can change from then on.
    if (self._isShouldSave) self._save.Register(record);
    UnitBase* unit = record.ZoneOrder() ? ZoneCreationService::CreateZoneUnit(std::move(record))
                                        : UnitsCreator::CreateUnitBaseOnClone(std::move(record), true);
    if (unit) self._cache.Add(*unit);
    return unit;
}

void UnitsManager::DestroyUnit(UnitBase& unit, bool isRemoveFromSave) {
    // Takes back what the unit has given to the city. A unit that was never placed has given nothing.
    if (!PlayState::IsLoading() && std::ranges::count(Cache().BySid(unit.UnitData.SId()), &unit) > 0) {
        StockManager::Capacity().RemoveCapacity(unit);
        TechnoManager::FinishJob(unit);
    }
    GridManager::FreeUpUnitSquare(unit);
    if (isRemoveFromSave) RemoveFromWorldSave(unit);
    for (const auto* activity : {&unit.CraftingActivity, &unit.UpgradeActivity})
        if (*activity) (*activity)->Stop();
    if (unit.AnimationComponent) unit.AnimationComponent->MoveElementsToPool();
    if (unit.CultureComponent) unit.CultureComponent->MoveElementsToPool();
    if (unit.TimerComponent) unit.TimerComponent->Destroy();
    unit.Root().Destroy();
}

bool UnitsManager::IsExistInWorldById(int id) {
    return Instance()->_save.IsExistInWorld(id);
}

int UnitsManager::GetCount(int sid, bool isNeedIgnoreFoundation) {
    const auto counts = [&](const UnitData& unit) {
        return unit.SId() == sid && (!isNeedIgnoreFoundation || unit.Level() > 0);
    };
    return int(std::ranges::count_if(Cache().BySid(sid), counts, &UnitBase::UnitData) +
               std::ranges::count_if(GetStockUnits(), [&](const UnitData* unit) { return counts(*unit); }));
}

OrderedMap<std::string, std::vector<int>> UnitsManager::GetUnitsSaveKeys(bool isNeedZones) {
    std::vector<int> ids = Instance()->_save.UnitsId();
    const auto buildings = std::stable_partition(ids.begin(), ids.end(), [](int id) {
        const UnitBase* unit = GetSingle.ById(id);
        return !unit || unit->Class() == UnitClass::ZoneUnit;
    });
    if (!isNeedZones) ids.erase(ids.begin(), buildings);
    OrderedMap<std::string, std::vector<int>> keys;
    keys[GetSaveCollectionUnitsKey()] = std::move(ids);
    return keys;
}

void UnitsManager::ShowLoadedUnitsCount() {
    Log::Info("[UnitsManager] There`re {} loaded units on Map.", Cache().All().size());
}

void UnitsManager::RegisterAllUnitsForSave() {
    for (UnitBase* unit : GetMany.All()) SaveSystem::SetDirty(unit->UnitData);
}

// ---- the stock

std::vector<UnitData*> UnitsManager::GetStockUnits() {
    std::vector<UnitData*> units;
    if (Instance())
        for (const auto& unit : Instance()->_save.Stock().Units()) units.push_back(unit.get());
    return units;
}
UnitStock::Cells UnitsManager::GetStockUnits(bool hasSingleLevel) {
    return UnitStock::Group(Instance()->_save.Stock(), hasSingleLevel);
}
UnitData* UnitsManager::GetUnitDataFromStockById(int id) {
    return Instance()->_save.Stock().Find(id);
}
UnitData* UnitsManager::GetUnitDataFromStockBySid(int sid) {
    const std::vector<UnitData*> units = GetStockUnits();
    const auto found = std::ranges::find(units, sid, &UnitData::SId);
    return found == units.end() ? nullptr : *found;
}
int UnitsManager::GetUnitsCountOnStock(int sid) {
    return int(std::ranges::count(GetStockUnits(), sid, &UnitData::SId));
}

void UnitsManager::PushToStock(UnitData record) {
    const int sid = record.SId();
    if (record.Id() == 0 && Parcels::Forward(record)) return;
    if (Instance() && Instance()->_save.IsLoaded()) {
        // Keeps the unit's object, which may still be on the map, from saving its record any more.
        if (UnitBase* unit = record.Id() ? GetSingle.ById(record.Id()) : nullptr) unit->UnitData.IsSavable = false;
        Instance()->_save.PushToStock(std::move(record));
    } else {
        // A building that the player is given while visiting a friend waits in the stock at home.
        UnitsManagerSaveService home;
        SaveSystem::Has(GetSaveCollectionUnitsKey()) ? home.LoadUnits() : home.LoadStock();
        home.PushToStock(std::move(record));
    }
    EventListener::OnDataUpdate(StockAddEventData(sid, 1, nullptr));
}
void UnitsManager::RemoveFromStock(int id) {
    Instance()->_save.RemoveFromStock(id);
}
void UnitsManager::SaveStock() {
    Instance()->_save.SaveStock();
}
bool UnitsManager::IsCanBePutInStock(const UnitData& record) {
    return UnitStock::HasRoomFor(record, Instance()->_save.Stock());
}

// ---- the manager

void UnitsManager::CheckRecords() {
    StoredRecords::Check<ParcelSaveData>();
    UnitsManagerSaveService::CheckRecords([](const UnitData& record) {
        const UnitKind* kind = UnitKind::OfSid(record.SId());
        if (kind && (kind->Class == UnitClass::ZoneUnit) != (record.ZoneOrder() != 0))
            throw JsonError("zones have an order, and nothing else has");
    });
}
void UnitsManager::LoadData() {
    if (PlayState::CurrentGameState() != GameState::LoadFriendWorld) _save.LoadUnits();
}
void UnitsManager::SaveData() {
    if (_isShouldSave) _save.Save();
}

Routine UnitsManager::Load(GameState state) {
    Initialize(this);
    _isShouldSave = state != GameState::LoadFriendWorld && !AppConfigRoot::Get().IsMapEditorEnabled();
    PlayState::OnWorldLoaded().Subscribe(this, GuestUnitAction::SetRandomGuestAction);
    PlayState::OnWorldLoaded().Subscribe(this, [this] {
        for (UnitBase* unit : _cache.All())
            if (unit->UnitAction) unit->UnitAction->Restore();
    });
    PlayState::OnWorldLoaded().Subscribe(this, [this] { _look.emplace(); });
    if (state == GameState::LoadingFromStart)
        PlayState::OnWorldLoaded().Subscribe(this, [this] { _stockCounter.Start(); });
    if (_isShouldSave) PlayState::OnWorldLoaded().Subscribe(this, Parcels::HandOver);

    Stopwatch watch;
    if (state == GameState::LoadFriendWorld)
        co_await ReadFriendUnits();
    else
        co_await ReadUnits();
    Log::Info("time for get units save:{:.0f}", watch.Seconds() * 1000);
    co_await SpawnUnits();
    Log::Info("time for spawn units:{:.0f}", watch.Seconds() * 1000);
    CheckZonePresence();
    ShowLoadedUnitsCount();
    GetZone.RestoreZonesInteractableState(false);
    RestoreUnitsOpenZoneState();
    for (const UnitBase* unit : GetMany.ByCapacityInterface())
        StockManager::Capacity().AddCapacity(*unit, NewCapacity::Loaded);
    ZoneCreationService::StencilClearerCreation();
    TechnoManager::OnUnitInstantiated();
    Log::Info("UnitsManager.GenerateUnits({})", ElapsedTime(watch.Seconds()));
    co_await UpdateRoadPathsAsync();
}

Routine UnitsManager::ReadUnits() {
    StockManager::Capacity().ClearCapacities();
    FrameSlice slice;
    for (const int id : _save.UnitsId()) {
        if (auto record = _save.ReadUnit(id)) _records.push_back(std::move(*record));
        if (slice.IsOver()) co_await NextFrame();
    }
}

/// Reads the units of a friend's city. They are only shown, and their save comes from another player.
Routine UnitsManager::ReadFriendUnits() {
    _records = FriendUnits::Read(SocialDataManager::VisitFriend()->FriendSave());
    co_return;
}

Routine UnitsManager::SpawnUnits() {
    using enum LoadingStageType;
    LoadingManager::IncrementProgress({LoadWorldManagers, int(_records.size())});
    std::set<int> unknown;
    double zoneSeconds = 0, unitSeconds = 0;
    FrameSlice slice;
    for (UnitData& record : _records) {
        const int sid = record.SId();
        double& seconds = record.ZoneOrder() ? zoneSeconds : unitSeconds;
        const Stopwatch one;
        if (!SpawnUnit(std::move(record)) && unknown.insert(sid).second)
            Log::Error("units of kind {} are not shown", sid);
        seconds += one.Seconds();
        LoadingManager::IncrementSubProgress(LoadWorldManagers, 1);
        if (slice.IsOver()) co_await NextFrame();
    }
    _records.clear();
    Log::Info("ByTerritory({})", ElapsedTime(zoneSeconds));
    Log::Info("ByUnits({})", ElapsedTime(unitSeconds));
}

void UnitsManager::CheckZonePresence() {
    for (const int sid : GetZone.GetCurrentWorldSids())
        if (!GetSingle.BySid(sid))
            if (UnitBase* zone = ZoneCreationService::CreateZoneUnit(sid)) PushToWorldSave(*zone, true, true);
}

/// Tells each unit whether it stands on open land, by its cell: a zone of land may be made after the buildings on it.
void UnitsManager::RestoreUnitsOpenZoneState() {
    for (UnitBase* unit : _cache.All()) {
        const GridNode* cell = GridManager::ReadonlyNode(unit->UnitData.Position());
        if (!cell || !unit->ReplaceComponent) continue;
        unit->ReplaceComponent->SetOnUndiscoveredTerritory(!GetZone.IsOpen(cell->ZoneId));
    }
}

/// Links the road tiles once all of them stand, a few in each frame. Crosswalks come last, since they need all links.
Routine UnitsManager::UpdateRoadPathsAsync() {
    constexpr int TilesInFrame = 60;
    const ::Units tiles = GetRoad.All();
    int count = 0;
    for (UnitBase* tile : tiles) {
        RoadReplace::Of(tile)->CheckNeighbors();
        if (++count % TilesInFrame == 0) co_await NextFrame();
    }
    for (UnitBase* tile : tiles) {
        RoadReplace::Of(tile)->CheckForIntersection();
        if (++count % TilesInFrame == 0) co_await NextFrame();
    }
    co_await NextFrame();
    CarsCitizenMoveManager::CreateGraph();
    co_await NextFrame();  // until the first cars have read their pictures
}

void UnitsManager::Unload(GameState) {
    WorldArrowService::Reset();
    CarsCitizenMoveManager::ClearRoads();
    RoadBuilder::Unload();
    SaveSystem::WriteQueued();
    for (UnitBase* unit : _cache.All()) unit->Destroy(false);
    _look.reset();
    _save.Reset();
    _cache.Clear();
}
