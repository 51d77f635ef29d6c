#pragma once
#include <functional>
#include <vector>

#include "engine/ui/graphic.h"

/// Makes gaps in the invisible image that blocks taps: fingers reach the objects that lie there.
class BlockGaps : public CanvasPart {
public:
    std::vector<Ref<Object>> Objects;
    static void Describe(Fields<BlockGaps>& f) { f.Base<Component>(); }

protected:
    void Draw(Painter&) override {}
    bool Admits(Vec2 worldPoint) const override;
};

/// Blocks taps while the game shows the player something, loads or flies the camera to a building: all taps, or all but
/// those on the objects of a tutorial's step. The block lies over all windows, and stays until `Reset`:
///
///     blocker.UiBlockAllExcept(true, [] { NextStep(); }, RaycastBlocker::BlockMode::UiMode, {&shopButton});
class RaycastBlocker : public Component {
public:
    /// Where the objects are that the player may tap: on the screen's canvases, or on those in the world.
    enum class BlockMode { UiMode, WorldUiMode };
    using Objects = std::vector<Ref<Object>>;

    /// Seconds from the beginning of a block of taps until the spotlight shows what to tap. A change takes effect with
    /// the next block.
    static constexpr float UsualAutoFocus = 5;
    float AutoFocus = UsualAutoFocus;

    /// Blocks taps on all but the given objects. A tap on one of them calls back, and reaches the object only with
    /// `isNeedRealClick`; each object needs a graphic of its own that takes pointers. Any other tap brings the
    /// spotlight onto the first object, which lists keep in sight.
    void UiBlockAllExcept(bool isNeedRealClick, std::function<void()> clickCallback, BlockMode mode, Objects objects);
    void BlockAll();
    /// Lets fingers also reach this object during the present block of taps, without calling back. A finger that holds
    /// it when the block ends goes on holding it. The spotlight never shows this object.
    void LetThrough(Object& object) { _gaps->Objects.emplace_back(&object); }
    /// Sets what is called during the present block of taps whenever the player presses what they may not tap.
    void SetRefusalCallback(std::function<void()> callback) { _refusalCallback = std::move(callback); }
    /// Ends the block of taps, and the spotlight too.
    void Reset();
    bool IsActive() const;
    /// The first object that the player may tap during the block; null when there is none.
    Object* Target() const { return _canBeClicked.empty() ? nullptr : _canBeClicked.front().Get(); }
    /// How often the player has ever tapped what they were asked to.
    int ObeyedTaps() const { return _obeyedTaps; }
    /// Whether the player can reach one of the objects that they may tap.
    bool CanTargetBeTapped() const;
    /// Whether an object is on the screen, is not cut off by a list and takes taps; other objects may lie over it.
    static bool IsWithinReach(const Object& object);
    /// Brings the block of taps to the front again. To be called after anything else was brought there.
    void SetAsLastSibling();

    static void Describe(Fields<RaycastBlocker>& f);

protected:
    void OnCreate() override;
    void OnLateUpdate() override;

private:
    void SetBlocking(bool isBlocking);
    void KeepTargetInSight() const;
    void OnPointerClick(Vec2 screenPoint);
    Object* AllowedObjectAt(Vec2 screenPoint) const;
    void FocusOnTarget();
    void DelayFocus();
    Routine AutoFocusOnTarget();

    Ref<Image> _uiBlockRaycast, _worldBlockRaycast;  // invisible images, as large as the screen and as the map
    Objects _canBeClicked;
    Ref<BlockGaps> _gaps;
    std::function<void()> _clickCallback, _refusalCallback;
    BlockMode _mode = BlockMode::UiMode;
    RoutineHandle _autoFocus;
    bool _isNeedRealClick = false, _isFocusing = false;
    int _obeyedTaps = 0;
};
