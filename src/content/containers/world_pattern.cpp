/*
 * Builds the pattern for the current world at the first call, and again only when the world has
 * changed since the last one.
 */
#include "content/containers/world_pattern.h"

#include <fmt/format.h>

#include "save/save_system.h"

const Pattern& WorldPattern::Get() {
    const WorldName world = SaveSystem::CurrentWorld();
    // For the kind "anim" in world 3 a name must start with 3 or 0 and have "anim" between
    // brackets or commas, as in "0_(ui,anim)".
    if (!_pattern || world != _world)
        _pattern.emplace(fmt::format(R"((?=.*[\(\,]{}[\)\,])(^({}|0)))", _kind, int(world)));
    _world = world;
    return *_pattern;
}
