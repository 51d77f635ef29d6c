#pragma once
#include <fmt/format.h>

#include <optional>
#include <string>

#include "engine/core/text/pattern.h"
#include "world/world_manager.h"

/// Finds bundles of one kind, such as "anim", that belong to the current world or to all.
class WorldPattern {
public:
    explicit WorldPattern(std::string kind) : _kind(std::move(kind)) {}

    const Pattern& Get() {
        const WorldName world = WorldManager::CurrentWorldName();
        if (!_pattern || world != _world)
            _pattern.emplace(fmt::format(R"((?=.*[\(\,]{}[\)\,])(^({}|0)))", _kind, int(world)));
        _world = world;
        return *_pattern;
    }

private:
    std::string _kind;
    WorldName _world{};
    std::optional<Pattern> _pattern;
};
