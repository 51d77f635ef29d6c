#include "units/unit_operations.h"

#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "engine/scene/scene.h"
#include "foundation/grid/vector_extension.h"
#include "units/units_creator.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"

namespace {

using Words = Operations::Words;

Json AllUnits(const Words&) {
    Json stock = Json::array();
    for (const UnitData* unit : UnitsManager::GetStockUnits()) stock.push_back(unit->Id());
    return {{"map", UnitsManager::GetMany.All().size()}, {"stock", stock}};
}
Json OfKind(const Words& words) {
    const int sid = std::stoi(words.at(0));
    Json map = Json::array(), stock = Json::array();
    for (const UnitBase* unit : UnitsManager::Cache().BySid(sid)) map.push_back(Json::parse(unit->UnitData.ToText()));
    for (const UnitData* unit : UnitsManager::GetStockUnits())
        if (unit->SId() == sid) stock.push_back(Json::parse(unit->ToText()));
    return {{"map", map}, {"stock", stock}};
}

UnitBase& OnMap(const std::string& id) {
    if (UnitBase* unit = UnitsManager::GetSingle.ById(std::stoi(id))) return *unit;
    throw std::runtime_error("there is no such unit on the map");
}

/// The first free place on open land.
Int2 FindPlace(Int2 size) {
    Int2 cell(0);
    for (cell.x = 0; cell.x < GridManager::Size().x; cell.x += GridManager::ScaleCoef)
        for (cell.y = 0; cell.y < GridManager::Size().y; cell.y += GridManager::ScaleCoef)
            if (GridManager::IsThereAnyPlaceOnGrid(cell, size)) return cell;
    throw std::runtime_error("there is no place for it");
}

void Place(UnitData record, const Words& words, bool isNew) {
    UnitBase* unit = UnitsCreator::CreateNewUnit(std::move(record), {1, 1});
    if (!unit) throw std::runtime_error("there is no such building");
    const Int2 size = unit->ReplaceComponent->UnitSize();
    const Int2 cell = words.size() < 3 ? FindPlace(size) : Int2(std::stoi(words[1]), std::stoi(words[2]));
    if (!GridManager::IsThereAnyPlaceOnGrid(cell, size)) {
        unit->Root().Destroy();
        throw std::runtime_error("it does not fit there");
    }
    unit->UnitData.SetPosition(cell);
    unit->Root().SetPosition(VectorExtension::toWorldDimension(cell));
    unit->UpdateSortingOrder();
    if (!isNew) UnitsManager::RemoveFromStock(unit->UnitData.Id());
    UnitsManager::PushToWorldSave(*unit, isNew, true);
    GridManager::AssignmentUnitSquare(*unit);
}
void TakeOut(const Words& words) {
    const UnitData* record = UnitsManager::GetUnitDataFromStockById(std::stoi(words.at(0)));
    if (!record) throw std::runtime_error("there is no such unit in the stock");
    Place(*record, words, false);
}
void PutAway(const Words& words) {
    UnitBase& unit = OnMap(words.at(0));
    if (!UnitsManager::IsCanBePutInStock(unit.UnitData)) throw std::runtime_error("there is no room for it");
    UnitsManager::PushToStock(unit.UnitData);
    unit.Destroy(true);
}

}  // namespace

void AddUnitOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("units", AllUnits);
    operations.AddQuestion("unit", OfKind);
    operations.AddAction("build", [](const Words& words) { Place(UnitData(std::stoi(words.at(0))), words, true); });
    operations.AddAction("take-out", TakeOut);
    operations.AddAction("put-away", PutAway);
    operations.AddAction("demolish", [](const Words& words) { OnMap(words.at(0)).Destroy(true); });
}
