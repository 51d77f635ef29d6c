#pragma once
#include "engine/render/components/mesh_renderer.h"
#include "foundation/scene/singletons.h"

/// Draws the road graph over the map, for developers. In a drive: `do road-graph on`.
class GraphScene : public MonoSingleton<GraphScene> {
public:
    int ShowLines = -1;  // only so many of the first; below 0 all
    bool ShowNodes = true;

    void SetDrawing(bool isOn) { GetObject().SetActive(isOn); }

protected:
    void OnLateUpdate() override;

private:
    Mesh _mesh;
};
