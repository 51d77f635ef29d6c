#pragma once
#include <cstdint>
#include <string>

#include "engine/scene/component.h"

class LineRenderer;
class Sprite;
class SpriteRenderer;
class TextRenderer;
class UnitParticleScenePool;
enum class ParticleType;

// The things that the bubble over a building can say. Each has an object of its own in the bubble's template; one is
// active at a time.

/// A state of a bubble that borrows particles from the map's pool, and gives them back when it is hidden.
class NotificationState : public Component {
public:
    static void Describe(Fields<NotificationState>& f);

protected:
    /// Borrows a particle effect from the pool; null when there is no such effect.
    Object* TakeParticle(ParticleType type);
    void ReleaseParticle();
    /// Switches the glitter of a bubble that waits for a tap on or off.
    void SetShine(bool isOn);

    void OnEnable() override { SetShine(_isShining); }
    void OnDisable() override { ReleaseParticle(); }

private:
    Ref<Object> _anchor, _particle;
    Ref<UnitParticleScenePool> _pool;
    ParticleType _type{};
    bool _isShining = false;
};

/// The bubble of a building that has nothing to do: now and then it snores.
class NotificationSimpleState : public NotificationState {
protected:
    void OnEnable() override { Start(Snore()); }

private:
    Routine Snore();
};

/// The bubble of a building where something is ready: shows its icon.
class NotificationBaseState : public NotificationState {
public:
    struct Params {
        const Sprite* Icon = nullptr;
        bool IsNeedBack = false;  // a coloured background in place of the glitter
    };
    void Initialize(const Params& params);
    const Sprite* Icon() const;

    static void Describe(Fields<NotificationBaseState>& f);

private:
    Ref<SpriteRenderer> _icon;
    Ref<Object> _back;
    float _iconSize = 1;
};

/// The bubble of a running process: its icon, the time left, and a bar.
class NotificationProcessState : public Component {
public:
    struct Params {
        std::int64_t EndTime = 0;
        int Duration = 0;
        const Sprite* Icon = nullptr;
    };
    void SetParams(const Params& params);
    /// Shows the process's remaining time; called every second.
    void Update();

    const Sprite* Icon() const;
    const std::string& Text() const;
    /// How far the process's bar is filled, from 0 to 1.
    float Value() const { return _value; }

    static void Describe(Fields<NotificationProcessState>& f);

private:
    Ref<SpriteRenderer> _icon;
    Ref<TextRenderer> _label;
    Ref<LineRenderer> _bar;
    float _iconSize = 1, _barLength = 1, _value = 0;
    std::int64_t _endTime = 0;
    int _duration = 0;
};

/// The bubble of the post office: a check mark for each of up to two orders that the stock can fill, and a gift when a
/// reward waits.
class OrderHouseNotificationSimpleState : public NotificationState {
public:
    void SetState(int ordersCanBeComplete, bool haveReward);

    static void Describe(Fields<OrderHouseNotificationSimpleState>& f);

private:
    Ref<Object> _cloud, _first, _second, _reward;
    float _step = 0;  // distance between the two check marks
};
