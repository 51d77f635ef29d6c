#pragma once
#include <optional>
#include <string>

#include "engine/core/text/pattern.h"
#include "gamedata/world_name.h"

/// Finds bundles of one kind, such as "anim", that belong to the current world or to all.
class WorldPattern {
public:
    explicit WorldPattern(std::string kind) : _kind(std::move(kind)) {}

    const Pattern& Get();

private:
    std::string _kind;
    WorldName _world{};
    std::optional<Pattern> _pattern;
};
