/*
 * Rebuilds one mesh from the road graph in every late update: a thin band for each line drawn, and
 * a square for each node, coloured by whether it is open. As nothing is kept between frames, edits
 * of the roads need no notice here.
 */
#include "roads/graph/graph_scene.h"

#include <glm/geometric.hpp>

#include "roads/cars_citizen_move_manager.h"

void GraphScene::OnLateUpdate() {
    constexpr Color LineColor{0.1f, 0.5f, 1}, OpenColor{1, 0.9f, 0.1f}, ClosedColor{1, 0.1f, 0.1f};
    constexpr float HalfWidth = 0.05f, NodeRadius = 0.16f;
    const RoadGraph& graph = CarsCitizenMoveManager::Graph();

    _mesh.Clear();
    int count = 0;
    for (const RoadCarsLine* line : graph.Lines()) {
        // Compares before it counts: 3 draws three lines, 0 draws none, and -1 is never met, so
        // all are drawn.
        if (count++ == ShowLines) break;
        const Vec2 from = line->Point1->WorldPosition, to = line->Point2->WorldPosition;
        // `aside` is the direction turned by a quarter: a line along (1, 0) gets (0, 0.05), a band
        // 0.1 wide.
        const Vec2 along = glm::normalize(to - from), aside = Vec2(-along.y, along.x) * HalfWidth;
        _mesh.AddQuad(from - aside, to - aside, to + aside, from + aside, LineColor);
    }
    if (ShowNodes)
        for (const GraphNode* node : graph.Nodes())
            _mesh.AddQuad({node->WorldPosition - NodeRadius, node->WorldPosition + NodeRadius},
                          node->IsNodeOpen() ? OpenColor : ClosedColor);

    auto& renderer = GetObject().GetOrAdd<MeshRenderer>();
    renderer.SetSorting(SortingLayers::Effects, 0);
    renderer.SetMesh(_mesh);
}
