#pragma once
#include "engine/render/gl/material.h"
#include "engine/render/gl/render_target.h"
#include "engine/scene/component.h"

/// An effect over what a camera has drawn, such as a blur, a vignette or an outline. A camera's effects run in the
/// order in which they were added.
class ImagePass : public Component {
public:
    /// Draws the picture `source` with the effect into `target`: the next effect's source, or null for the screen.
    virtual void Apply(const Texture& source, const Texture* target) = 0;
    /// True when the effect has anything to do. A camera without such an effect draws straight to the screen.
    virtual bool IsNeeded() const { return true; }
};

/// A camera that looks at the world from above. Its object stands in the middle of the screen, and `Size` world units
/// lie between there and the upper edge. Cameras draw in the order of `Depth`, each the layers that its `Mask` selects.
class Camera : public Component {
public:
    float Size = 5;
    float Depth = 0;
    unsigned Mask = ~0u;
    bool Clears = true;
    Color ClearColor{0.36f, 0.75f, 0.87f};

    /// Converts a point between screen, viewport and world. Screen points are pixels from the lower left corner;
    /// viewport points go from (0, 0) to (1, 1).
    Vec2 ScreenToWorld(Vec2 point) const;
    Vec2 WorldToScreen(Vec2 point) const;
    Vec2 ViewportToWorld(Vec2 point) const;
    Vec2 WorldToViewport(Vec2 point) const;
    Rect View() const;  // the part of the world that the camera sees
    float Aspect() const;
    /// The placement that turns world units into the drawing device's space, which goes from -1 to 1.
    Placement Projection() const;

    /// Draws what the camera sees into a new picture, as large as the screen unless `size` is given: for the frozen
    /// pictures behind windows. Works while the camera is off, too.
    RenderTarget Snapshot(Int2 size = {0, 0}) const;
    /// Draws the layers in `mask` as the camera sees them into an existing texture, all with `material` if it is given.
    void DrawInto(const Texture& target, unsigned mask, const Material* material = nullptr) const;

    static void Describe(Fields<Camera>& f);

protected:
    void OnEnable() override;
    void OnDisable() override;
};
