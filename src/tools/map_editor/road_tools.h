#pragma once
#include "tools/map_editor/map_editor_click.h"

/// Chooses the road tile that leads out of the world.
class MapEditorRoadSelector final : public MapEditorTool {
public:
    MapEditorRoadSelector() : MapEditorTool({0, 1, 1}) {}
    void ClickOnMap(Vec2 position) override;
};

/// Moves the road tile that leads out of the world. Its picture goes exactly where the developer clicks; the cells that
/// it covers begin at even coordinates nearby.
class MapEditorRoadMover final : public MapEditorTool {
public:
    MapEditorRoadMover() : MapEditorTool({0, 1, 1}) {}
    void ClickOnMap(Vec2 position) override;
};
