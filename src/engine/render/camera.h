#pragma once
#include "engine/render/gl/material.h"
#include "engine/render/gl/render_target.h"
#include "engine/scene/component.h"

/// An effect over what a camera has drawn: blur, vignette, outline. Passes run in the order in which they were added.
class ImagePass : public Component {
public:
    /// Draws from `source` into `target`: the next pass's source, or the screen when there is none.
    virtual void Apply(const Texture& source, const Texture* target) = 0;
    /// While no pass has anything to do, the camera draws straight to the screen.
    virtual bool IsNeeded() const { return true; }
};

/// Looks at the world from above: `Size` units lie between the middle and the upper edge of the screen. The object's
/// position is the middle. Cameras draw in the order of `Depth`, each what its `Mask` selects.
class Camera : public Component {
public:
    float Size = 5;
    float Depth = 0;
    unsigned Mask = ~0u;
    bool Clears = true;
    Color ClearColor{0.36f, 0.75f, 0.87f};

    /// Screen points are pixels from the lower left corner; viewport points go from (0, 0) to (1, 1).
    Vec2 ScreenToWorld(Vec2 point) const;
    Vec2 WorldToScreen(Vec2 point) const;
    Vec2 ViewportToWorld(Vec2 point) const;
    Vec2 WorldToViewport(Vec2 point) const;
    Rect View() const;  // what it sees, in the world
    float Aspect() const;
    /// World units to the device's space -1..1.
    Placement Projection() const;

    /// Draws once, now, into a texture of the screen's size or the given one; for frozen pictures behind windows. Works
    /// while the camera is off, too.
    RenderTarget Snapshot(Int2 size = {0, 0}) const;
    /// The same into a texture that is there, drawing everything that `mask` selects with one material instead of its
    /// own.
    void DrawInto(const Texture& target, unsigned mask, const Material* material = nullptr) const;

    static void Describe(Fields<Camera>& f);

protected:
    void OnEnable() override;
    void OnDisable() override;
};
