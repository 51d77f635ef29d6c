#pragma once
#include <functional>

#include "foundation/pool/pool_objects_manager.h"

class Animator;
class Sprite;
class SpriteRenderer;

/// A material's icon that drops out of a building and then flies through the city to its counter.
class RewardItemView : public Component, public IPoolObject {
public:
    /// `anchor` is part of the interface; `callback` runs at the landing.
    void Initialize(const Sprite* sprite, Vec2 startPosition, Object* anchor, std::function<void()> callback);

    void InitialInitialize() override { Initialize(); }
    void Initialize() override;
    void DestroyObject() override { GetObject().SetActive(false); }
    static void Describe(Fields<RewardItemView>& f);

private:
    /// The clips of the drop call it.
    void AnimationEnd();
    Routine Fly();
    void FitToZoom();

    Ref<Object> _iconTrans;  // what the drop moves
    Ref<SpriteRenderer> _droppingIcon;
    float _iconSize = 1;
    Ref<Animator> _animator;
    Ref<Object> _anchor;
    std::function<void()> _rewardDelegate;
};
