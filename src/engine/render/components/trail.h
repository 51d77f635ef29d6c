#pragma once
#include <vector>

#include "engine/render/components/mesh_renderer.h"

/// Shows the way that its object has just come, as a line that is widest at the object and fades behind it.
class Trail : public LineRenderer {
public:
    float Seconds = 0.5f;     // how long the way is remembered
    float LeastStep = 0.02f;  // least distance between two points of the line

    /// Forgets the way so far, so that no line is drawn to the new place of an object that jumps there.
    void Clear();

    static void Describe(Fields<Trail>& f);

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    struct Step {
        Vec2 place;  // in the world
        double time;
    };
    std::vector<Step> _way;  // the oldest first
    std::vector<Vec2> _line;
};
