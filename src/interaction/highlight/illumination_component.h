#pragma once
#include "engine/scene/object.h"
#include "units/unit_base.h"

class Animator;

/// Highlights an object by a glow: moves it and the pictures below it to the layer that the `OutlineRenderer` draws.
class OutlineIlluminationComponent final : public IIlluminationComponent, public Watched {
public:
    explicit OutlineIlluminationComponent(Object& target) : _target(&target), _defaultLayer(target.Layer) {}
    ~OutlineIlluminationComponent() override;

    void Start(bool loop) override;
    void Stop() override;

private:
    Routine StopLater();
    void MoveToLayer(int layer);

    Ref<Object> _target;
    int _defaultLayer;
    RoutineHandle _stopping;
};

/// Highlights an object by its own animation clip "UnitHighlight".
class AnimatorIlluminationComponent final : public IIlluminationComponent {
public:
    explicit AnimatorIlluminationComponent(const Object& target);
    ~AnimatorIlluminationComponent() override { _playing.Stop(); }

    void Start(bool loop) override;
    /// Ends the highlight. A clip that loops is played to its end first.
    void Stop() override;

private:
    Routine Play();

    Ref<Animator> _animator;
    bool _isLooping = false;
    RoutineHandle _playing;
};

/// Highlights an object by a clip that ends in the look that the object keeps.
class ResourceIlluminationComponent final : public IIlluminationComponent {
public:
    explicit ResourceIlluminationComponent(const Object& target);

    /// Plays the clip once, even when `loop` is true.
    void Start(bool loop) override;
    void Stop() override;

private:
    Ref<Animator> _animator;
};
