/*
 * Remembers where the object was during the last `Seconds` and rebuilds the line from those places
 * in each late update. Places are stored in world units, but the line is given in the object's
 * own, so it must be converted again whenever the object moves.
 */
#include "engine/render/components/trail.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"

void Trail::Describe(Fields<Trail>& f) {
    f.Base<LineRenderer>();
    f("seconds", &Trail::Seconds);
    f("leastStep", &Trail::LeastStep);
    f.Method("Clear", &Trail::Clear);
}

void Trail::OnEnable() {
    LineRenderer::OnEnable();
    Clear();
}

void Trail::Clear() {
    _way.clear();
    SetPoints({});
}

void Trail::OnLateUpdate() {
    const double now = Clock::Get().GameTime();
    const Vec2 place = GetObject().WorldPosition();
    // While the object rests and one step is left, the line is already a single point and need not
    // be rebuilt.
    const bool stood = _way.size() == 1 && _way[0].place == place;
    std::erase_if(_way, [&](const Step& step) { return step.time < now - Seconds; });
    if (_way.empty() || glm::distance(_way.back().place, place) >= LeastStep) _way.push_back({place, now});
    if (stood && _way.size() == 1) return;

    _line.clear();
    const Placement& world = GetObject().World();
    // Starts at the object itself, which may be up to `LeastStep` beyond the newest step, then
    // runs back to the oldest.
    _line.push_back({0, 0});
    for (auto step = _way.rbegin(); step != _way.rend(); ++step) _line.push_back(world.Inverse(step->place));
    SetPoints(_line);
}
