/*
 * Lets commands made of words inspect and change the running map. Questions gather the state of
 * worlds, cells and zones into JSON, while actions move the camera, buy a world, or switch the
 * grid and the light of a zone. The handlers keep no state of their own and go straight to the
 * managers. A command that cannot be carried out ends in an exception, whether from a missing
 * word, a word that is no number, or a refusal by the game.
 */
#include "world/world_operations.h"

#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "interaction/interaction_system.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"
#include "world/world_manager.h"
#include "world/zones/territory_view_component.h"

namespace {

using Words = Operations::Words;

Json Worlds() {
    Json opened = Json::array(), visited = Json::array();
    // Worlds are listed by name, in the order in which the save record holds them.
    for (const WorldName world : WorldManager::OpenedWorlds()) opened.push_back(NameOf(world));
    for (const WorldName world : WorldManager::VisitedWorlds()) visited.push_back(NameOf(world));
    return {{"current", NameOf(WorldManager::CurrentWorldName())}, {"opened", opened}, {"visited", visited}};
}

Json Cell(const Words& words) {
    const GridNode* node = GridManager::ReadonlyNode(std::stoi(words.at(0)), std::stoi(words.at(1)));
    // Answers with a JSON null for a place outside the grid or without a node, instead of failing.
    if (!node) return nullptr;
    // A cell without a unit reports 0 as its unit.
    return {{"zone", node->ZoneId},
            {"isOpen", UnitsManager::GetZone.IsOpen(node->ZoneId)},
            {"isInteracting", node->IsInteracting},
            {"unit", node->UnitBase ? node->UnitBase->UnitData.Id() : 0}};
}

Json Zones() {
    Json zones = Json::array();
    // The key of the cache is the zone's order, which is a different number from its sid; both are
    // reported.
    for (const auto& [order, zone] : UnitsManager::Cache().Zones())
        zones.push_back({{"sid", zone->UnitData.SId()},
                         {"order", order},
                         {"isOpen", zone->UnitData.IsZoneOpen().value_or(false)},
                         {"canBeTapped", TerritoryViewComponent::Of(*zone).IsInteractable()}});
    return zones;
}

TerritoryViewComponent& ViewOfZone(const Words& words) {
    UnitBase* zone = UnitsManager::GetZone.GetZoneUnitBySid(std::stoi(words.at(0)));
    // Checked here because Of dereferences the zone's view and needs a real zone.
    if (!zone) throw std::runtime_error("there is no such zone");
    return TerritoryViewComponent::Of(*zone);
}

/// Anywhere, and from any height: for pictures.
void Look(const Words& words) {
    Camera* camera = InteractionSystem::CameraControl().GetCamera();
    camera->GetObject().SetPosition({std::stof(words.at(0)), std::stof(words.at(1))});
    // The third word sets the camera's size, which decides how much of the map is in the picture.
    camera->Size = std::stof(words.at(2));
}

}  // namespace

void AddWorldOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("worlds", Worlds);
    operations.AddQuestion("cell", Cell);
    operations.AddQuestion("zones", Zones);
    operations.AddAction("look", Look);
    operations.AddAction("buy-world", [](const Words& words) {
        // A world that is open already passes without payment. A refusal becomes an exception,
        // since an action returns no answer.
        if (!WorldManager::BuyWorld(WorldName(std::stoi(words.at(0))))) throw std::runtime_error("it cannot be had");
    });
    operations.AddAction("show-grid", [](const Words&) { GridManager::ChangeVisibilityOfGrid(true); });
    operations.AddAction("hide-grid", [](const Words&) { GridManager::ChangeVisibilityOfGrid(false); });
    // As their window does.
    operations.AddAction("light-zone", [](const Words& words) { ViewOfZone(words).OnOpenWindow(); });
    // Takes the zone's sid, as light-zone does, not its order. A zone that is already open keeps
    // the colours of its buildings.
    operations.AddAction("darken-zone", [](const Words& words) { ViewOfZone(words).OnCloseWindow(); });
}
