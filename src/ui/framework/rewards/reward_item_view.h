#pragma once
#include <functional>

#include "foundation/pool/pool_objects_manager.h"

class Animator;
class Sprite;
class SpriteRenderer;

/// A material's icon that drops out of a building and then flies through the city to its counter.
class RewardItemView : public Component, public IPoolObject {
public:
    /// Drops the icon at a place in the city, from where it flies to `anchor`, a part of the interface; `callback` runs
    /// at the landing.
    void Initialize(const Sprite* sprite, Vec2 startPosition, Object* anchor, std::function<void()> callback);

    void InitialInitialize() override { Initialize(); }
    void Initialize() override;
    void DestroyObject() override { GetObject().SetActive(false); }
    static void Describe(Fields<RewardItemView>& f);

private:
    /// Called when the animation of the icon dropping out of its building ends: begins the flight to the counter.
    void AnimationEnd();
    Routine Fly();
    void FitToZoom();

    Ref<Object> _iconTrans;  // the part that the drop moves
    Ref<SpriteRenderer> _droppingIcon;
    float _iconSize = 1;
    Ref<Animator> _animator;
    Ref<Object> _anchor;
    std::function<void()> _rewardDelegate;
};
