#pragma once
#include <algorithm>
#include <stdexcept>
#include <unordered_map>

#include "roads/graph/graph_node.h"

/// The routes of cars or walkers that have somewhere to go. A `Route` has a `Path`: the nodes still to pass, in order.
template <class Who, class Route>
class RouteRegister {
public:
    void RemoveComponent(const Who& who) { _components.erase(&who); }

    bool IsHavePath(const Who& who) const { return NodesLeft(who) > 0; }
    /// How many nodes of a route are still to pass, without those that an edit of the roads has deleted.
    int NodesLeft(const Who& who) const {
        const Route* route = Find(who);
        return route ? int(std::ranges::count_if(route->Path, [](const auto& node) { return bool(node); })) : 0;
    }
    bool IsPathContainsNode(const GraphNode* node, const Who& who) const {
        const Route* route = Find(who);
        return route && std::find(route->Path.begin(), route->Path.end(), node) != route->Path.end();
    }
    /// Takes a node off a route, once even if the route names it twice, and answers whether the route has nodes left.
    bool DoneNodeAtPath(const Who& who, const GraphNode* node) {
        const auto route = _components.find(&who);
        if (route == _components.end()) return false;
        auto& path = route->second.Path;
        if (const auto at = std::find(path.begin(), path.end(), node); at != path.end()) path.erase(at);
        return IsHavePath(who);
    }

protected:
    void Add(const Who& who, Route route) {
        if (!_components.emplace(&who, std::move(route)).second)
            throw std::logic_error(who.Name() + " has a route already");
    }
    const Route* Find(const Who& who) const {
        const auto route = _components.find(&who);
        return route == _components.end() ? nullptr : &route->second;
    }

private:
    std::unordered_map<const Who*, Route> _components;
};
