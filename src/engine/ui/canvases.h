#pragma once
#include <optional>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "engine/core/ref.h"

class Canvas;
class RectTransform;

/// What all canvases share: the screen that they fill, and the rectangles that wait to be arranged.
class Canvases : public Current<Canvases> {
public:
    /// The height of screen canvases, in units. On screens narrower than 16 to 9 they show more above and below, so
    /// that a window made for 1920 x 1080 units fits everywhere.
    static constexpr float ReferenceHeight = 1080, ReferenceWidth = 1920;
    /// The least width and height, in canvas units, of what a finger must hit.
    static constexpr float FingerSize = 110;

    explicit Canvases(Int2 screenSize) : _screenSize(screenSize) {}

    /// Takes over a new size of the game's window. `covered`: pixels at the left, top, right and bottom that a cut-out
    /// or a rounded corner hides.
    void SetScreen(Int2 size, glm::vec4 covered = glm::vec4(0));
    Int2 ScreenSize() const { return _screenSize; }
    glm::vec4 Covered() const;
    /// Tries out another phone's cut-out: `parts` of the screen's width and height at the left, top, right and bottom.
    void SimulateCover(std::optional<glm::vec4> parts);
    float PixelsPerUnit() const;
    Vec2 UnitSize() const { return Vec2(_screenSize) / PixelsPerUnit(); }  // size of screen canvases

    /// Converts screen pixels to the space of screen canvases, whose middle is (0, 0), and back.
    Vec2 ToUnits(Vec2 pixels) const { return (pixels - Vec2(_screenSize) * 0.5f) / PixelsPerUnit(); }
    Vec2 ToPixels(Vec2 units) const { return units * PixelsPerUnit() + Vec2(_screenSize) * 0.5f; }

    /// All enabled canvases, in the order in which they were switched on.
    const std::vector<Canvas*>& All() const { return _canvases; }

    void MarkForLayout(RectTransform& rect);
    /// Arranges the rectangles marked for layout; costs nothing when there are none.
    void Arrange();

    /// A number that grows when parts of any canvas come or go.
    unsigned PartsVersion = 0;
    Event<> ScreenChanged;

private:
    friend class Canvas;

    Int2 _screenSize;
    glm::vec4 _covered{0};
    std::optional<glm::vec4> _simulatedCover;
    std::vector<Canvas*> _canvases;
    std::vector<Ref<RectTransform>> _marked, _turn;
    const RectTransform* _arranging = nullptr;
};
