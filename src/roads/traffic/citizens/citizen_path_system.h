#pragma once
#include <vector>

#include "roads/traffic/citizens/citizen_entity_base.h"
#include "roads/traffic/route_register.h"

struct CitizenPathComponent {
    std::vector<Ref<GraphNode>> Path;
    Ref<CitizenEntityBase> EntityBase;
};

/// The routes of walkers on their way to a building that they wish to visit.
class CitizenPathSystem : public RouteRegister<CitizenEntityBase, CitizenPathComponent> {
public:
    /// Gives a walker a route. Throws when they have one already.
    void AddComponent(const CitizenPathComponent& component) { Add(*component.EntityBase, component); }
    bool IsPathEnded(const CitizenEntityBase& walker) const { return Find(walker) && !IsHavePath(walker); }
    /// The node that a walker wants to reach next; null without a route.
    GraphNode* GetCurrentMovePoint(const CitizenEntityBase& walker) const {
        if (const CitizenPathComponent* route = Find(walker))
            for (const auto& node : route->Path)
                if (node) return node.Get();
        return nullptr;
    }
};
