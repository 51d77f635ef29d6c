/*
 * Makes the map known to the engine at the start: its component types go into the shared registry,
 * and its questions and actions into the shared operations. Questions read from the managers and
 * answer in JSON, and actions change the game through the same managers. Nothing is stored here,
 * so each answer shows the state at the moment of asking.
 */
#include "world/world_start.h"

#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "interaction/interaction_system.h"
#include "units/units_manager.h"
#include "world/grid_manager.h"
#include "world/map_system.h"
#include "world/pools/objects_scene_pool.h"
#include "world/pools/unit_particle_scene_pool.h"
#include "world/view/clouds.h"
#include "world/view/world_view.h"
#include "world/world_manager.h"
#include "world/zones/territory_view_component.h"

namespace {

// Needs the world manager to exist, since the lists of opened and visited worlds are read from its
// instance.
Json Worlds() {
    Json opened = Json::array(), visited = Json::array();
    for (const WorldName world : WorldManager::OpenedWorlds()) opened.push_back(NameOf(world));
    for (const WorldName world : WorldManager::VisitedWorlds()) visited.push_back(NameOf(world));
    return {{"current", NameOf(WorldManager::CurrentWorldName())}, {"opened", opened}, {"visited", visited}};
}

Json Cell(const Words& words) {
    // The words are X and then Y, counted from 0 after the name of the question.
    const GridNode* node = GridManager::ReadonlyNode(words.Int(0), words.Int(1));
    // A position without a node gives a JSON null, which a script can tell apart from an empty
    // cell, whose unit is 0.
    if (!node) return nullptr;
    return {{"zone", node->ZoneId},
            {"isOpen", UnitsManager::GetZone.IsOpen(node->ZoneId)},
            {"isInteracting", node->IsInteracting},
            {"unit", node->UnitBase ? node->UnitBase->UnitData.Id() : 0}};
}

Json Zones() {
    Json zones = Json::array();
    // A zone that was never marked as open or closed is reported as closed.
    for (const auto& [order, zone] : UnitsManager::Cache().Zones())
        zones.push_back({{"sid", zone->UnitData.SId()},
                         {"order", order},
                         {"isOpen", zone->UnitData.IsZoneOpen().value_or(false)},
                         {"canBeTapped", TerritoryViewComponent::Of(*zone).IsInteractable()}});
    return zones;
}

/// Moves the camera to any place and any height, for the pictures that test scripts take.
void Look(const Words& words) {
    Camera* camera = InteractionSystem::CameraControl().GetCamera();
    // Sets the camera's object directly, with X and Y as the new position.
    camera->GetObject().SetPosition({words.Float(0), words.Float(1)});
    camera->Size = words.Float(2);
}

}  // namespace

void StartWorld() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<MapSystem>();
    types.Register<ObjectsScenePool>();
    types.Register<UnitParticleScenePool>();
    types.Register<WorldView>();
    types.Register<CutPicture>();
    types.Register<TiledSurface>();
    types.Register<Clouds>();

    Operations& operations = Operations::Get();
    operations.AddQuestion("worlds", Worlds);
    // The words in capitals stand for the arguments that the handler reads by index.
    operations.AddQuestion("cell X Y", Cell);
    operations.AddQuestion("zones", Zones);
    operations.AddAction("look X Y SIZE", Look);
    operations.AddAction("buy-world NUMBER", [](const Words& words) {
        // Throws when the player cannot pay or the world does not exist, so that a script notices.
        // For a world that is already open it succeeds and takes nothing.
        if (!WorldManager::BuyWorld(WorldName(words.Int(0)))) throw std::runtime_error("it cannot be had");
    });
}
