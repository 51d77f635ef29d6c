/*
 * Registers the editor's component types in every run, but loads the "tools" atlas only when the
 * map editor is the chosen tool, so that other runs don't load its pictures.
 */
#include "tools/map_editor/map_editor_start.h"

#include "engine/render/pictures/sprite.h"
#include "server/configuration/tool_choice.h"
#include "tools/map_editor/map_editor.h"
#include "tools/map_editor/map_panels.h"
#include "tools/map_editor/marker.h"

void StartMapEditor() {
    if (ToolChoice::Has(&ToolChoice::IsMapEditor)) Atlases::Get().Load("tools");
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<MapEditor, MapInform, MapSize, MapData, Marker, Aditional, LastLogLines>();
    types.Register<SpawnPointsView, AnimalSpawnPointView, MapAnimationSpawnPointView>();
    types.Register<CenterOfZoneMarker, ZoneSoundMarker, AnimalSpawnPoint, MapAnimationSpawnPoint>();
}
