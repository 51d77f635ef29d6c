#include "units/units_creator.h"

#include "content/containers/units_list.h"
#include "content/content_manager.h"
#include "engine/scene/template.h"
#include "foundation/lookups/admin_data_helper.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/highlight/unit_particle_system.h"
#include "units/unit_kinds.h"
#include "units/views/prefab_view.h"
#include "world/grid_manager.h"
#include "world/map_system.h"
#include "world/pools/objects_scene_pool.h"

namespace {

/// Finds or makes a root object that only this kind of unit uses: from the scene, or from the kind's own template. Null
/// when there is neither.
Object* TryCreateFromUnique(int sid) {
    if (Object* root = MapSystem::ObjectsScenePool().GetObjectForUnitBySid(sid)) return root;
    const std::string* own = ContentManager::LoadedBundles<UnitsList>().GetUniqueUnitPrefab(sid);
    return own ? Templates::Get().Create(*own, &MapSystem::Unit()) : nullptr;
}

/// Makes a unit that has no parts yet. Null when `sid` is no unit, and for zones: see `ZoneCreationService`.
UnitBase* CreateBlank(int sid) {
    const UnitKind* kind = UnitKind::OfSid(sid);
    if (kind && kind->Class == UnitClass::ZoneUnit) return nullptr;
    Object* root = TryCreateFromUnique(sid);
    if (!root && AdminDataHelper::IsUnit(sid) && kind) root = MapSystem::ObjectsScenePool().GetObjectForUnitFromType();
    const auto* parts = root ? root->Get<UnitChildReference>() : nullptr;
    if (!parts) {
        if (root) root->Destroy();
        return nullptr;
    }
    if (parts->Reference) return parts->Reference.Get();
    return &(parts->Child ? *parts->Child : *root).Add<UnitBase>();
}

void PlaceInWorld(UnitBase& unit) {
    Object& root = unit.Root();
    if (root.Parent() != &MapSystem::Unit()) root.SetParent(&MapSystem::Unit());
    root.SetPosition(VectorExtension::toWorldDimension(unit.UnitData.Position()));
}

void InitializeUnit(UnitBase& unit, UnitData record, bool isNeedToBeInGrid) {
    unit.Initialize(std::move(record));
    unit.InitializeUnitAction();
    unit.Root().Name = fmt::format("({}, {}) {}", unit.UnitData.Id(), unit.UnitData.SId(), unit.Kind().Name);
    PlaceInWorld(unit);
    if (isNeedToBeInGrid) GridManager::AssignmentUnitSquare(unit);
    unit.ReplaceComponent->CurrentUnitPosition = unit.GetObject().Position();
    unit.UnitView->Initialize();
    if (unit.UnitParticleSystem) unit.UnitParticleSystem->Initialize();
    unit.UpdateSortingOrder();
    // Starts the animation of ports and bridges only: other units start theirs when their tap action is restored.
    if (unit.Class() == UnitClass::PortUnit || unit.Class() == UnitClass::BridgeUnit) unit.SetAnimation();
}

}  // namespace

UnitBase* UnitsCreator::CreateUnitBaseOnClone(UnitData record, bool isNeedToBeInGrid) {
    const int id = record.Id(), sid = record.SId();
    UnitBase* unit = CreateBlank(sid);
    if (!unit) return nullptr;
    Object& root = *unit->GetObject().Parent();
    try {
        InitializeUnit(*unit, std::move(record), isNeedToBeInGrid);
        return unit;
    } catch (const std::exception& e) {
        Log::Error("UnitBase can`t initialize {} {} - {}", id, sid, e.what());
        unit->UnitData.IsSavable = false;  // the stored record stays as it is
        GridManager::FreeUpUnitSquare(*unit);
        root.Destroy();
        return nullptr;
    }
}

UnitBase* UnitsCreator::CreateNewUnit(UnitData record, Int2 setOnPos) {
    Log::Info("setOnPos = ({}, {})", setOnPos.x, setOnPos.y);
    record.SetPosition(setOnPos.x && setOnPos.y ? setOnPos : GridManager::GetPositionInGrid(true));
    return CreateUnitBaseOnClone(std::move(record), false);
}
