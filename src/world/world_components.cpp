/*
 * Registers the component types of the map and its views together, in the registry that the caller
 * hands in.
 */
#include "world/world_components.h"

#include "world/map_system.h"
#include "world/pools/objects_scene_pool.h"
#include "world/pools/unit_particle_scene_pool.h"
#include "world/view/clouds.h"
#include "world/view/world_view.h"

void RegisterWorldComponents(ComponentTypes& types) {
    types.Register<MapSystem, ObjectsScenePool, UnitParticleScenePool, WorldView, CutPicture, TiledSurface, Clouds>();
}
