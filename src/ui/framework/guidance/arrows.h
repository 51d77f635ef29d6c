#pragma once
#include "engine/render/components/sprite_renderer.h"
#include "engine/ui/rect_transform.h"
#include "foundation/pool/pool_objects_manager.h"
#include "foundation/scene/singletons.h"

/// The two arrows that show what to touch next: one in the interface, one over the city. Asking again moves the arrow.
///
///     UiArrowService::SetArrowOnTarget(UiArrow::Turn::Top, shopButton);
///     WorldArrowService::SetArrowOnTarget(WorldArrow::Turn::Top, picture);

class CameraControlBase;
class Perch;

/// The edge of the target at which an arrow stands, pointing inwards.
enum class ArrowTurn { Right, Left, Top, Bottom };
inline auto Names(ArrowTurn) {
    using enum ArrowTurn;
    return EnumNames<ArrowTurn>{{"Right", Right}, {"Left", Left}, {"Top", Top}, {"Bottom", Bottom}};
}

class UiArrow : public Component, public IPoolObject {
public:
    using Turn = ArrowTurn;
    void SetPosition(Turn turn, RectTransform& target, bool isPlacementMode, Vec2 offset);
    RectTransform* Target() const;

    void InitialInitialize() override {}
    void Initialize() override { GetObject().SetActive(true); }
    void DestroyObject() override;
    static void Describe(Fields<UiArrow>& f);

private:
    Ref<Perch> _perch;
};

/// The arrow over the city, which keeps its size on the screen. It follows its building instead of hanging under it,
/// where the building's sorting and highlight would apply to it too.
class WorldArrow : public Component, public IPoolObject {
public:
    using Turn = ArrowTurn;
    void SetPosition(Turn turn, SpriteRenderer& target, Vec2 offset);

    void InitialInitialize() override {}
    void Initialize() override { GetObject().SetActive(true); }
    void DestroyObject() override { GetObject().SetActive(false); }

protected:
    void OnLateUpdate() override;

private:
    Ref<Object> _target;
    Vec2 _fromTarget{0, 0};
};

class UiArrowService : public HiddenSingleton<UiArrowService> {
public:
    static void SetArrowOnTarget(UiArrow::Turn turn, RectTransform& target, bool isPlacement = false,
                                 Vec2 offset = {0, 0});
    static bool IsTarget(const RectTransform& target);
    static bool IsShown() { return Existing() && Existing()->_arrow; }
    static void Reset();
    /// Removes the arrow if it points into this window, which is closing or about to show something else: the arrow
    /// would still be there at the next opening.
    static void ResetIn(const Object& window);

private:
    Ref<UiArrow> _arrow;
};

/// Shows the arrow over the city. Outside a tutorial it leaves when the player moves the view away.
class WorldArrowService : public HiddenSingleton<WorldArrowService> {
public:
    static void SetArrowOnTarget(WorldArrow::Turn turn, SpriteRenderer& target, Vec2 offset = {0, 0});
    static void Reset();

private:
    void WatchCamera();
    void StopWatchingCamera();

    Ref<WorldArrow> _arrow;
    Ref<CameraControlBase> _watchedCamera;
    Vec2 _cameraPositionOnStart{0, 0};
};
