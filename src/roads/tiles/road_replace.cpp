#include "roads/tiles/road_replace.h"

#include <algorithm>

#include "engine/core/random.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/picking.h"
#include "engine/scene/template.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/presentation/picture_models.h"
#include "gamedata/world/vector_extension.h"
#include "roads/building/road_builder.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/tiles/road_help_service.h"
#include "units/unit_base.h"
#include "world/grid_manager.h"

RoadReplace::RoadReplace(UnitBase& unit) : BaseReplaceComponent(unit, Int2(TileSize)) {
    PolygonCollider::Path diamond;
    for (const Int2 corner : {Int2(0, 0), Int2(1, 0), Int2(1, 1), Int2(0, 1)})
        diamond.push_back(VectorExtension::toWorldDimension(corner * TileSize));
    unit.GetObject().GetOrAdd<PolygonCollider>().Paths = {diamond};
    Refresh({RoadChararacteristic::GetRoadChararacteristicFromId("1001")});
}

RoadReplace* RoadReplace::Of(const UnitBase* unit) {
    if (!unit || unit->Class() != UnitClass::InfrastructureUnits) return nullptr;
    return static_cast<RoadReplace*>(unit->ReplaceComponent.get());
}

Int2 RoadReplace::Position() const {
    return _unit.UnitData.Position();
}
RoadType RoadReplace::CurrentRoadType() const {
    return RoadType(_unit.UnitData.SId());
}
bool RoadReplace::IsCanBeDeleted() const {
    return !IsReplaceType(SpecificType::CarBridge) && !_unit.UnitData.IsUndestruct().value_or(false);
}

Vec2 RoadReplace::GetMoveTargetByMovementRule(MoveRule rule) const {
    std::vector<Int2> cells;
    GridManager::MappingByUnitSquare(_unit, [&](Int2 cell) {
        if (const GridNode* node = GridManager::ReadonlyNode(cell); node && node->GetRule(rule)) cells.push_back(cell);
        return true;
    });
    return Vec2(cells.empty() ? Position() : cells[std::size_t(Random::Get().Int(0, int(cells.size())))]);
}

// ---- its neighbours

RoadReplace* RoadReplace::GetNearbyRoadReplace(Int2 cell) {
    const GridNode* node = GridManager::ReadonlyNode(cell);
    return node ? Of(node->UnitBase.Get()) : nullptr;
}

Int2 RoadReplace::GetSidePosition(Int2 position, Side side) {
    return position + FactsOf(side).Step * (side == Side::Right || side == Side::Down ? TileSize : 1);
}

std::vector<RoadReplace*> RoadReplace::GetNeighborsRoad() const {
    std::vector<RoadReplace*> neighbors;
    for (const Side side : NeighborOrder)
        if (RoadReplace* neighbor = GetNeighbor(side)) neighbors.push_back(neighbor);
    return neighbors;
}

int RoadReplace::NeighborCount() const {
    return int(std::ranges::count_if(AllSides, [this](Side side) { return GetNeighbor(side) != nullptr; }));
}

// ---- its look

void RoadReplace::Refresh(const RoadConfigData& config) {
    auto look = RoadConfigData::Find(CurrentRoadType(), config.RoadCharacteristic, config.CrossWalkConnection);
    if (!look) return;
    const bool isOtherPicture = look->RoadSprite != _currentRoadConfigData.RoadSprite;
    const bool isFirst = _currentRoadConfigData.RoadSprite.empty();  // the tile does not stand on its cells yet
    _currentRoadConfigData = std::move(*look);
    IsNeedRefresh = true;
    if (isOtherPicture) ShowPicture();
    if (!isFirst) CheckForDirtyConnection();
}

void RoadReplace::ShowPicture() {
    const std::string& name = _currentRoadConfigData.RoadSprite;
    Object& object = _unit.GetObject();
    object.GetOrAdd<SpriteRenderer>().SetSprite(PointerHelper::LoadSprite(name, AtlasPackingTag::IM));
    if (const auto* offsets = PointerHelper::LoadData<IsometricOffsetsDataModel>(name))
        object.SetPosition(offsets->Sprite);
    object.Get<PolygonCollider>()->Offset = -object.Position();  // the diamond for taps stays on the cells
}

void RoadReplace::CheckNeighbors() {
    if (!RoadHelpService::IsAllCornersOccupied(Position())) return;
    _currentRoadConfigData.RoadCharacteristic = RoadHelpService::CompileRoadRequirements(Position());
    _currentRoadConfigData.CrossWalkConnection = Side::None;
    if (IsReplaceType(SpecificType::CarBridge)) CarsCitizenMoveManager::SetBridgeRoad();
    Refresh(_currentRoadConfigData);
}

void RoadReplace::CheckForIntersection() {
    for (const Side side : AllSides)
        if (const RoadReplace* neighbor = GetNeighbor(side); neighbor && neighbor->Links().ConnectionCount() >= 3)
            return TryChangeToCrosswalk(side);
    _currentRoadConfigData.CrossWalkConnection = Side::None;
    Refresh(_currentRoadConfigData);
}

void RoadReplace::TryChangeToCrosswalk(Side side) {
    if (!Links().IsStraight()) return;
    _currentRoadConfigData.CrossWalkConnection = side;
    Refresh(_currentRoadConfigData);
}

void RoadReplace::ConnectToBridge(Side side) {
    AddSpecificType(SpecificType::CarBridge);
    if (side != Side::None) _currentRoadConfigData.RoadCharacteristic.Links[side] = ConnectionType::Connected;
    for (RoadReplace* neighbor : GetNeighborsRoad()) neighbor->CheckForIntersection();
    // Chooses the tile's look anew: the link to the bridge may have made it a straight piece, or no longer one.
    _currentRoadConfigData.CrossWalkConnection = Side::None;
    Refresh(_currentRoadConfigData);
    CheckForIntersection();
}

// ---- where tar meets dirt

void RoadReplace::CheckForDirtyConnection() {
    for (const Side side : AllSides) {
        const RoadReplace* neighbor = GetNeighbor(side);
        if (neighbor && neighbor->CurrentRoadType() == RoadType::Dirty && CurrentRoadType() != RoadType::Dirty)
            ShowDirtyConnection(side);
        else
            HideDirtyConnection(side);
    }
}

void RoadReplace::DeletedDirtyConnections() {
    for (const Side side : AllSides) HideDirtyConnection(side);
}

void RoadReplace::ShowDirtyConnection(Side side) {
    if (_dirtyConnection[side]) return;
    auto* edge = Templates::Get().Create<SpriteRenderer>(RoadBuilder::DirtyConnectionDetail(), &_unit.Root());
    if (!edge) return;
    const Vec2 middle = RoadHelpService::GetCenterOfTile(*this) - VectorExtension::toWorldDimension(Position());
    edge->GetObject().SetPosition(middle + RoadHelpService::NodeOffsets()[side]);
    edge->MirrorX = side == Side::Left || side == Side::Right;
    _dirtyConnection[side] = edge;
}

void RoadReplace::HideDirtyConnection(Side side) {
    if (const Ref<SpriteRenderer> edge = std::exchange(_dirtyConnection[side], nullptr)) edge->GetObject().Destroy();
}

// ---- after a neighbour was deleted

bool RoadReplace::CheckAndDelete() {
    if (!IsCanBeDeleted() || NeighborCount() > 0) return false;
    RoadBuilderDeleteService::DeleteRoadUnit(_unit);
    return true;
}

void RoadReplace::UpdateState() {
    if (CheckAndDelete()) return;
    CheckNeighbors();
    GridManager::AssignmentUnitSquare(_unit);
    CheckForIntersection();
    CheckForDirtyConnection();
}
