#pragma once
#include "engine/render/components/mesh_renderer.h"
#include "foundation/scene/singletons.h"

/// Draws the road graph over the map, for developers. Test scripts show it by `do road-graph on`.
class GraphScene : public MonoSingleton<GraphScene> {
public:
    int ShowLines = -1;  // how many lines are drawn; below 0 all
    bool ShowNodes = true;

    void SetDrawing(bool isOn) { GetObject().SetActive(isOn); }

protected:
    void OnLateUpdate() override;

private:
    Mesh _mesh;
};
