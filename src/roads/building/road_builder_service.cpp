/*
 * Keeps the row of new tiles that leads from an existing start tile to the active tile, the road's
 * end. A press chooses a tile, holding it makes it the end, and CheckDragSides then turns the
 * finger's position into a side for ChooseSide, which lays a tile there or takes the last one
 * back. Both outcomes move the end and refresh the price. BuildRoad saves the row and empties it,
 * while DeleteRoadsToAdd undoes it tile by tile.
 */
#include "roads/building/road_builder_service.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <stdexcept>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "gamedata/world/vector_extension.h"
#include "placement/obstacles.h"
#include "roads/building/road_builder_spawn_service.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "shop/shop_manager.h"
#include "tutorial/tutorial_edit_mode_state.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/actions/unit_action_base.h"
#include "units/activities/cleaning_territory_help_service.h"
#include "units/parts/stand/unit_stand.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

constexpr Int2 RoadSize{RoadReplace::TileSize, RoadReplace::TileSize};

// Moves the tutorial on only if it stands at this very lesson, so calling this for each new tile
// does no harm.
void PassLesson(TutorialEditModeState lesson) {
    if (TutorialManager::StateIndex() == int(lesson)) TutorialManager::Timeline()->NextStep();
}

Int2 PlaceBeside(const UnitBase& tile, Side side) {
    return tile.UnitData.Position() + FactsOf(side).Step * RoadSize;
}

RoadPotentialPlaceStatus CanPlaceRoad(Int2 position) {
    using enum RoadPotentialPlaceStatus;
    if (!RoadHelpService::IsAllCornersOccupied(position)) return NotPlaced;
    if (GridManager::IsThereAnyPlaceOnGrid(position, RoadSize)) return FreePlaced;
    // The cells are not free here, but the occupation rule may still allow the place. CanGoOnFrom
    // counts such a place as open too.
    return GridManager::CheckByOccupiedRuleOnly(position, position + RoadSize, false) ? PotentialPlaced : NotPlaced;
}

/// Where a road can go on from a tile, in the order of the arrows that are shown round it.
std::vector<RoadPotentialPlaceStatus> GetPotencialRoadDirection(const UnitBase& tile) {
    std::vector<RoadPotentialPlaceStatus> arrows;
    // Each side gets an entry, even a blocked one, because the position in the list tells which
    // arrow is meant.
    for (const Side side : {Side::Up, Side::Down, Side::Right, Side::Left})
        arrows.push_back(CanPlaceRoad(PlaceBeside(tile, side)));
    return arrows;
}

/// The side to which the finger has gone from a tile: each quarter of the screen round the tile belongs to one side.
Side SideOfDrag(Vec2 way) {
    // A side of the grid is a diagonal on the screen: (-2, 1) gives Left, (2, 1) Up, (2, -1) Right
    // and (-2, -1) Down.
    if (way.x < 0) return way.y < 0 ? Side::Down : Side::Left;
    return way.y > 0 ? Side::Up : way.y < 0 ? Side::Right : Side::None;
}

// A resource with a worker's job on it does not count as idle, so it blocks the road instead of
// being hidden.
bool IsIdleResource(const UnitBase* unit) {
    return unit->Class() == UnitClass::ResourcedUnit && !(unit->UnitAction && unit->UnitAction->WorkerJob);
}

/// Tells the player why no road tile can be laid at a place, unless another road is there, which the finger may only be
/// following.
void TellWhatIsInTheWay(Int2 position, bool isOpen, const std::vector<UnitBase*>& occupants) {
    // Closed ground is reported before anything that stands on it.
    if (!isOpen) return Obstacles::Tell(position, RoadSize, Obstacles::ReasonOfGround(position, RoadSize));
    const auto blocker = std::ranges::find_if_not(occupants, IsIdleResource);
    if (blocker == occupants.end() || RoadReplace::Of(*blocker)) return;
    Obstacles::Tell(position, RoadSize, Obstacles::ReasonOf(**blocker));
}

// Visibility and grid cells change together: a hidden resource gives up its cells so that a road
// tile can take them.
void ShowResource(UnitBase& resource, bool isShown) {
    isShown ? GridManager::AssignmentUnitSquare(resource) : GridManager::FreeUpUnitSquare(resource);
    resource.Root().SetActive(isShown);
}

}  // namespace

void RoadBuilderService::SetSid(int value) {
    if (value < 1) throw std::invalid_argument("value");
    _sid = value;
}

bool RoadBuilderService::CanGoOnFrom(const UnitBase& tile) {
    const auto isPlace = [](RoadPotentialPlaceStatus status) { return status != RoadPotentialPlaceStatus::NotPlaced; };
    return std::ranges::any_of(GetPotencialRoadDirection(tile), isPlace);
}

// ---- the drag

void RoadBuilderService::SetUpClickedUnit(Object* mouseDownedObject) {
    UnitBase* unit = mouseDownedObject ? mouseDownedObject->Get<UnitBase>() : nullptr;
    const bool mayBegin = RoadReplace::Of(unit) && (_roadsToAdd.empty() || _activeInfrastructureUnit == unit);
    // Any other press clears the tile chosen before, and RoadBuilder::MouseDown then ignores the
    // press.
    MouseDownedInfrastructureUnit = mayBegin ? unit : nullptr;
}

void RoadBuilderService::StartRoadCanBeStart() {
    UnitBase* pressed = MouseDownedInfrastructureUnit.Get();
    // The tile may have vanished between the press and the end of the hold.
    if (!pressed) return;
    // With new tiles in the row, the pressed tile is the road's end, so the start and its flag
    // stay where they are.
    if (_roadsToAdd.empty()) {
        _startInfrastructureUnit = pressed;
        Flags.SetStartFlag(*pressed);
        PassLesson(TutorialEditModeState::OnChooseRoadType);
    }
    SetActiveInfrastructureUnit(pressed);
}

void RoadBuilderService::SetActiveInfrastructureUnit(UnitBase* tile) {
    if (_activeInfrastructureUnit) _activeInfrastructureUnit->UnitStand->SetProgressState(ProgressState::None);
    _activeInfrastructureUnit = tile;
    // Sides are counted from the end, so a new end may be left in the same direction as the old
    // one. Without this reset a straight road would stop after one tile.
    _currentSide = Side::None;
    if (!tile) return;
    Flags.SetEndFlag(*tile);
    tile->UnitStand->SetProgressState(ProgressState::Ready, {.Length = RoadSize.x,
                                                             .Width = RoadSize.y,
                                                             .IsNeedArrows = true,
                                                             .ArrowsData = GetPotencialRoadDirection(*tile)});
}

bool RoadBuilderService::Reaches(Vec2 fingerInWorld) const {
    // Without an end there is nothing to leave behind. This answer also lets CheckDragSides return
    // before it uses the missing end.
    if (!_activeInfrastructureUnit) return true;
    // The finger may stray a little further than from tile to tile: a trembling finger would lay a tile and take it
    // back in turns.
    const float threshold = glm::length(VectorExtension::toWorldDimension(Int2(RoadSize.x + 1, 1)));
    return glm::distance(fingerInWorld, _activeInfrastructureUnit->GetObject().WorldPosition()) <= threshold;
}

void RoadBuilderService::CheckDragSides(Vec2 fingerInWorld) {
    if (!MouseDownedInfrastructureUnit || Reaches(fingerInWorld)) return;
    ChooseSide(SideOfDrag(fingerInWorld - _activeInfrastructureUnit->GetObject().WorldPosition()));
}

void RoadBuilderService::ChooseSide(Side side) {
    // A side is tried once until another side is tried or the end moves. Otherwise a blocked place
    // would give its message again in each frame. None does not replace the remembered side.
    if (!_activeInfrastructureUnit || side == Side::None || std::exchange(_currentSide, side) == side) return;
    const Int2 position = PlaceBeside(*_activeInfrastructureUnit, side);
    const std::vector<UnitBase*> occupants = GridManager::GetUnitsOccupiedArea(position, RoadSize);
    const bool isOpen = GridManager::IsAreaInOpenZone(position, RoadSize);
    // An empty list of occupants passes the test, so free ground and ground with only idle
    // resources take the same way.
    if (!isOpen || !std::ranges::all_of(occupants, IsIdleResource)) {
        // The place may be taken by the tile the road came from. Only if it is not is the player
        // told about an obstacle.
        if (!TrySwitchToRoadFromSide(position)) TellWhatIsInTheWay(position, isOpen, occupants);
    } else if (RoadHelpService::IsRoadCanBeConnected(position)) {
        SpawnNewRoad(position, occupants);
    } else {
        Obstacles::Tell(position, RoadSize, PointerHelper::LoadLocale("editMode:noRoom"));
    }
}

void RoadBuilderService::SpawnNewRoad(Int2 position, const std::vector<UnitBase*>& resources) {
    // The resources must free their cells before the tile is spawned there. If spawning fails,
    // they are put back and the row stays unchanged.
    for (UnitBase* resource : resources) ShowResource(*resource, false);
    UnitBase* tile = RoadBuilderSpawnService::Spawn(_sid, position, RoadToAddCount());
    if (!tile) {
        for (UnitBase* resource : resources) ShowResource(*resource, true);
        return;
    }
    // The tile joins the row before ShowCost, which works out the price from the row.
    _roadsToAdd.push_back({tile, {resources.begin(), resources.end()}});
    SetActiveInfrastructureUnit(tile);
    PassLesson(TutorialEditModeState::OnChooseStartPoint);
    ShowCost();
}

bool RoadBuilderService::TrySwitchToRoadFromSide(Int2 position) {
    if (_roadsToAdd.empty()) return false;
    // With new tiles A and B after the start S, the tile before the end B is A. With A alone it is
    // S, and going back empties the row.
    UnitBase* before = (_roadsToAdd.size() > 1 ? _roadsToAdd.end()[-2].Tile : _startInfrastructureUnit).Get();
    if (!before || before->UnitData.Position() != position) return false;
    // The pressed tile is about to be removed, and CheckDragSides does nothing without one.
    // Handing the press to the tile before lets the drag go on.
    if (MouseDownedInfrastructureUnit == _activeInfrastructureUnit) MouseDownedInfrastructureUnit = before;
    TakeLastRoadBack();
    SetActiveInfrastructureUnit(before);
    ShowCost();
    return true;
}

void RoadBuilderService::TakeBackTo(int count) {
    // The drag may have shortened the road itself: with 5 tiles at its beginning and 4 now,
    // nothing is taken back or restored.
    if (RoadToAddCount() <= count) return;
    while (RoadToAddCount() > count) TakeLastRoadBack();
    SetActiveInfrastructureUnit((_roadsToAdd.empty() ? _startInfrastructureUnit : _roadsToAdd.back().Tile).Get());
    ShowCost();
}

/// Takes the last new tile back. Unlike a deletion, this removes no neighbours.
void RoadBuilderService::TakeLastRoadBack() {
    const NewRoad last = std::move(_roadsToAdd.back());
    _roadsToAdd.pop_back();
    // The tile goes first, because the resources take back the same cells.
    if (last.Tile) RoadBuilderSpawnService::Remove(*last.Tile, false);
    for (const Ref<UnitBase>& resource : last.CleanUnits)
        if (resource) ShowResource(*resource, true);
}

// ---- the price

std::vector<Ref<UnitBase>> RoadBuilderService::CleanUnits() const {
    std::vector<Ref<UnitBase>> resources;
    for (const NewRoad& road : _roadsToAdd)
        resources.insert(resources.end(), road.CleanUnits.begin(), road.CleanUnits.end());
    return resources;
}

RoadBuilderService::Cost RoadBuilderService::GetCostForRoads() const {
    if (TutorialManager::IsTutorialActive()) return {};  // roads are free in a tutorial
    Cost cost;
    for (const NewRoad& road : _roadsToAdd) {
        const ShopUnitDataItem* item = PointerHelper::LoadData<ShopUnitDataModel>(road.Tile->UnitData.SId());
        // A tile without a price in the shop data adds nothing. Otherwise only the first price of
        // the first instance counts.
        if (!item || item->UnitInstance.empty() || item->UnitInstance.front().Cost.empty()) continue;
        const ScriptableIntInt& price = item->UnitInstance.front().Cost.front();
        // Prices with the same key add up: three tiles at 10 each make one entry of 30.
        cost[price.Key] += price.Value;
    }
    const std::vector<Ref<UnitBase>> resources = CleanUnits();
    const int bucks = resources.empty() ? 0 : CleaningTerritoryHelpService::GetPriceForClearUnits(resources);
    // Added rather than assigned, since the tiles may already cost bucks.
    if (bucks > 0) cost[StockManager::Bucks] += bucks;
    return cost;
}

void RoadBuilderService::ShowCost() const {
    const Cost cost = GetCostForRoads();
    // An empty row ends the purchase in the shop. The window gets the cost in either case, so an
    // old price does not stay there.
    if (_roadsToAdd.empty())
        ShopManager::OnCanceledPurchasing();
    else
        ShopManager::SetDataForBuildingOnAMapAvailableForPurchasing(_sid, cost, 0);
    TransformModeWindow::SetRoadCostText(cost);
}

bool RoadBuilderService::Pay(int roadSid) const {
    Transaction payment{.TransactionContext = {{.EventType = EventType::BuyFromShop, .Target = roadSid}}};
    for (const auto& [sid, amount] : GetCostForRoads()) {
        // Nothing is taken inside this loop. The first material that is short opens the bank and
        // ends the payment, and only a complete list reaches the transaction below.
        if (!StockManager::Check().IsEnough(sid, amount)) {
            WindowManagerHelper::OpenBank(sid);
            return false;
        }
        if (amount > 0) payment.Materials.push_back({sid, amount});
    }
    return StockManager::Transaction().Remove(payment);
}

// ---- its end

void RoadBuilderService::BuildRoad(Payer payer) {
    // Even with nothing to build, the flags and the highlight of a held tile have to go.
    if (_roadsToAdd.empty()) return Disable();
    const int roadSid = _roadsToAdd.front().Tile->UnitData.SId();
    // Returning here leaves the row, its end and the hidden resources as they are, so the player
    // can try again after a visit to the bank.
    if (payer == Payer::Tool && !TutorialManager::IsTutorialActive() && !Pay(roadSid)) return;

    // CleanUnits reads the row, so this has to happen before the row is emptied below.
    CleaningTerritoryHelpService::ClearResource(CleanUnits());
    for (const NewRoad& road : std::exchange(_roadsToAdd, {})) {
        UnitsManager::PushToWorldSave(*road.Tile, true, true);
        GridManager::AssignmentUnitSquare(*road.Tile);  // clearing the trees there has freed its cells
    }
    // Sent once for the whole row, however many tiles it has.
    EventListener::OnDataUpdate(TargetEventData(EventType::BuyFromShop, roadSid, 1, 0));
    ShowCost();
    Disable();
}

void RoadBuilderService::DeleteRoadsToAdd() {
    // Done first, while the end still exists, so that its highlight is cleared. Disable does not
    // touch the row, so the tiles are taken back separately.
    Disable();
    if (_roadsToAdd.empty()) return;
    while (!_roadsToAdd.empty()) TakeLastRoadBack();
    ShowCost();
}

void RoadBuilderService::Unload() {
    Disable();
    for (const NewRoad& road : std::exchange(_roadsToAdd, {}))
        if (road.Tile) road.Tile->Destroy(false);
}

void RoadBuilderService::Disable() {
    Flags.DisableAllFlags();
    _startInfrastructureUnit = nullptr;
    SetActiveInfrastructureUnit(nullptr);
}
