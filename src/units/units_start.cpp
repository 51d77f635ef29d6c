/*
 * Connects script commands to the units of the running game. Questions answer with Json built from
 * UnitsManager, which holds the units on the map and the records in the stock. Building and taking
 * out both run through one placing routine, which creates the unit, finds or checks its cell and
 * then enters it in the managers. Failures are thrown as runtime errors whose texts tell what went
 * wrong.
 */
#include "units/units_start.h"

#include <nlohmann/json.hpp>

#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "engine/scene/scene.h"
#include "gamedata/world/vector_extension.h"
#include "units/actions/unit_action_base.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "units/views/prefab_view.h"
#include "world/grid_manager.h"

UnitBase& UnitOnMap(int id) {
    if (UnitBase* unit = UnitsManager::GetSingle.ById(id)) return *unit;
    throw std::runtime_error("there is no such unit on the map");
}

namespace {

Json AllUnits() {
    Json stock = Json::array();
    for (const UnitData* unit : UnitsManager::GetStockUnits()) stock.push_back(unit->Id());
    return {{"map", UnitsManager::GetMany.All().size()}, {"stock", stock}};
}
Json OfKind(const Words& words) {
    const int sid = words.Int(0);
    Json map = Json::array(), stock = Json::array();
    for (const UnitBase* unit : UnitsManager::Cache().BySid(sid)) map.push_back(Json::parse(unit->UnitData.ToText()));
    for (const UnitData* unit : UnitsManager::GetStockUnits())
        if (unit->SId() == sid) stock.push_back(Json::parse(unit->ToText()));
    return {{"map", map}, {"stock", stock}};
}

/// Finds the first free place on open land.
Int2 FindPlace(Int2 size) {
    // Goes up one column of y before x advances, so the lowest x wins. If ScaleCoef were 2, the
    // cells tried would be (0,0), (0,2), (0,4) and so on, then (2,0).
    Int2 cell(0);
    for (cell.x = 0; cell.x < GridManager::Size().x; cell.x += GridManager::ScaleCoef)
        for (cell.y = 0; cell.y < GridManager::Size().y; cell.y += GridManager::ScaleCoef)
            if (GridManager::IsThereAnyPlaceOnGrid(cell, size)) return cell;
    throw std::runtime_error("there is no place for it");
}

// Takes the record by value: TakeOut passes one that still lies in the stock, and that entry is
// removed below while the unit lives on.
void Place(UnitData record, const Words& words, bool isNew) {
    // The unit must exist before its cell is known, because its size comes from its
    // ReplaceComponent. The real position is set further down.
    UnitBase* unit = UnitsCreator::CreateNewUnit(std::move(record), {1, 1});
    if (!unit) throw std::runtime_error("there is no such building");
    const Int2 size = unit->ReplaceComponent->UnitSize();
    // Word 0 is the SID or ID, so an optional place is in words 1 and 2.
    const Int2 cell = words.Has(1) ? Int2(words.Int(1), words.Int(2)) : FindPlace(size);
    if (!GridManager::IsThereAnyPlaceOnGrid(cell, size)) {
        unit->Root().Destroy();
        throw std::runtime_error("it does not fit there");
    }
    unit->UnitData.SetPosition(cell);
    unit->Root().SetPosition(VectorExtension::toWorldDimension(cell));
    unit->UpdateSortingOrder();
    // Runs only after the place has been checked, so a unit that does not fit keeps its entry in
    // the stock.
    if (!isNew) UnitsManager::RemoveFromStock(unit->UnitData.Id());
    UnitsManager::PushToWorldSave(*unit, isNew, true);
    GridManager::AssignmentUnitSquare(*unit);
    StockManager::Capacity().AddCapacity(*unit, NewCapacity::Placed);
    if (unit->UnitAction) unit->UnitAction->Restore();
}
void TakeOut(const Words& words) {
    const UnitData* record = UnitsManager::GetUnitDataFromStockById(words.Int(0));
    if (!record) throw std::runtime_error("there is no such unit in the stock");
    Place(*record, words, false);
}
void PutAway(const Words& words) {
    UnitBase& unit = UnitOnMap(words.Int(0));
    if (!UnitsManager::IsCanBePutInStock(unit.UnitData)) throw std::runtime_error("there is no room for it");
    // An upgrade and a craft are separate activities, and only the running one is reset.
    if (unit.IsProcess()) {  // no process goes on in the stock
        (unit.IsUpgrade() ? unit.UpgradeActivity : unit.CraftingActivity)->Reset();
        unit.UnitData.SetTemporaryWorkers(0);
        unit.UnitAction->SetActionState(ActionState::SimpleStage);
    }
    // The record belongs to the unit, so it goes into the stock before the unit is destroyed.
    UnitsManager::PushToStock(unit.UnitData);
    unit.Destroy(true);
}

}  // namespace

void StartUnits() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<UnitBase>();
    types.Register<UnitChildReference>();
    types.Register<ComplexSubUnit>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("units", AllUnits);
    operations.AddQuestion("unit SID", OfKind);
    operations.AddAction("build SID [X Y]", [](const Words& words) { Place(UnitData(words.Int(0)), words, true); });
    operations.AddAction("take-out ID [X Y]", TakeOut);
    operations.AddAction("put-away ID", PutAway);
    operations.AddAction("demolish ID", [](const Words& words) { UnitOnMap(words.Int(0)).Destroy(true); });
}
