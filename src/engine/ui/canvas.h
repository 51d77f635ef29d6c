#pragma once
#include <vector>

#include <glm/common.hpp>

#include "engine/render/renderer.h"
#include "engine/scene/scene.h"
#include "engine/ui/rect_transform.h"

class CanvasPart;

/// Collects what the parts of a canvas draw, from back to front, in the canvas's root space.
class Painter {
public:
    explicit Painter(DrawList& list) : List(list) {}

    DrawList& List;
    float Alpha = 1;  // of the groups around what is drawn

    void PushClip(const Rect& area);
    void PopClip();
    /// False for an area that no one would see, so that it need not be drawn.
    bool Sees(const Rect& bounds) const { return _clips.empty() || _clips.back().Overlaps(bounds); }

private:
    std::vector<Rect> _clips;
};

/// Draws the interface objects below its own as one. A canvas keeps what was drawn until something changes, so a still
/// interface costs next to nothing.
///
/// A screen canvas fills the screen; the camera beside it sees just that. Others stand in the world among the sprites
/// and have the size of their rectangle. A canvas inside another one draws itself.
class Canvas : public Renderable {
public:
    bool FillsScreen = true;
    bool TakesPointers = true;

    RectTransform& Area() const { return *_area; }
    Rect Bounds() const override { return _area->WorldBounds(); }
    void Draw(DrawList& list) override;

    /// Converts a point of the screen to the space of this canvas's objects, and back.
    Vec2 FromScreen(Vec2 pixels) const;
    Vec2 ToScreen(Vec2 point) const;
    /// Adds the objects that take fingers and the mouse at a point of the screen to `hits`, the uppermost first.
    void HitsAt(Vec2 pixels, std::vector<Object*>& hits);
    /// Adds all objects that take fingers and the mouse to `targets`, the uppermost last, each with its visible area in
    /// the canvas's space.
    struct Target {
        const Object* object;
        Rect area;
    };
    void CollectTargets(std::vector<Target>& targets);

    /// How often the canvas was drawn anew, to measure what the interface costs.
    int RedrawCount() const { return _redraws; }

    static void Describe(Fields<Canvas>& f);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Step {
        CanvasPart* part;
        bool isEnd;  // true for the step after everything below the part's object
        unsigned seen;
    };
    void FillScreen();
    Camera* FindCamera() const;
    void Refresh();
    void Collect(const Object& object);

    RectTransform* _area = nullptr;
    mutable Ref<Camera> _camera;
    std::vector<Step> _steps;
    std::vector<const Object*> _order, _newOrder;
    DrawList _list;
    unsigned _partsVersion = 0, _treeVersion = 0;
    bool _isDrawn = false;
    int _redraws = 0;
};

/// A component that draws on the canvas around it, or changes how its object's children are drawn.
class CanvasPart : public Component {
public:
    RectTransform& Area() const { return *_area; }
    /// To be called after each change of the component's look, so that its canvas is drawn anew. Its object's place and
    /// size are watched anyway.
    void Changed() { ++_version; }

protected:
    friend class Canvas;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

    virtual void Draw(Painter& painter) = 0;
    /// Draws what comes after the object's children, such as the end of a mask. Called only when `Encloses` is true.
    virtual void DrawEnd(Painter&) {}
    virtual bool Encloses() const { return false; }
    virtual bool IsTarget() const { return false; }
    /// True for a control that also takes touches a little beside its rectangle when it is smaller than
    /// `Canvases::FingerSize`.
    virtual bool IsFingerSized() const { return false; }
    /// False when no finger or mouse at this point may reach the object's children, as outside of a mask.
    virtual bool Admits(Vec2 /*worldPoint*/) const { return true; }

private:
    unsigned State() const { return _version + _area->Version() + GetObject().PlaceVersion(); }
    RectTransform* _area = nullptr;
    unsigned _version = 0;
};

/// Fades its object and all objects below it as one, or locks them, so that their buttons cannot be used.
class CanvasGroup : public CanvasPart {
public:
    float Alpha() const { return _alpha; }
    void SetAlpha(float alpha);
    bool IsInteractable = true;
    bool BlocksPointers = true;
    /// True when no group around this object keeps its buttons from being used.
    static bool AllowsUse(const Object& object);
    static void Describe(Fields<CanvasGroup>& f);

protected:
    void Draw(Painter& painter) override;
    void DrawEnd(Painter& painter) override;
    bool Encloses() const override { return true; }
    bool Admits(Vec2) const override { return BlocksPointers; }

private:
    float _alpha = 1, _outer = 1;
};

/// Keeps its object's rectangle clear of what covers the screen's edges, such as a camera's cut-out.
class SafeArea : public Component {
protected:
    void OnCreate() override;

private:
    void Fit();
};
