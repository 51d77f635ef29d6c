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

// The things that a bubble can say. Each stands on an object of the bubble's template, of which one is active.

/// A state that borrows particles from the map's pool, and gives them back when it is hidden.
class NotificationState : public Component {
public:
    static void Describe(Fields<NotificationState>& f);

protected:
    /// Null when there is no such effect.
    Object* TakeParticle(ParticleType type);
    void ReleaseParticle();
    /// The glitter of a bubble that waits for a tap.
    void SetShine(bool isOn);

    void OnEnable() override { SetShine(_isShining); }
    void OnDisable() override { ReleaseParticle(); }

private:
    Ref<Object> _anchor, _particle;
    Ref<UnitParticleScenePool> _pool;
    ParticleType _type{};
    bool _isShining = false;
};

/// Nothing to do: now and then the building snores.
class NotificationSimpleState : public NotificationState {
protected:
    void OnEnable() override { Start(Snore()); }

private:
    Routine Snore();
};

/// Something is ready.
class NotificationBaseState : public NotificationState {
public:
    struct Params {
        const Sprite* Icon = nullptr;
        bool IsNeedBack = false;  // a coloured ground in place of the glitter
    };
    void Initialize(const Params& params);
    const Sprite* Icon() const;

    static void Describe(Fields<NotificationBaseState>& f);

private:
    Ref<SpriteRenderer> _icon;
    Ref<Object> _back;
    float _iconSize = 1;
};

/// Something runs: its icon, the time that is left, and a bar.
class NotificationProcessState : public Component {
public:
    struct Params {
        std::int64_t EndTime = 0;
        int Duration = 0;
        const Sprite* Icon = nullptr;
    };
    void SetParams(const Params& params);
    /// Every second.
    void Update();

    const Sprite* Icon() const;
    const std::string& Text() const;
    /// Of the bar, from 0 to 1.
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

/// The post office: a check mark for each of up to two orders that the stock can fill, and a gift when a reward waits.
class OrderHouseNotificationSimpleState : public NotificationState {
public:
    void SetState(int ordersCanBeComplete, bool haveReward);

    static void Describe(Fields<OrderHouseNotificationSimpleState>& f);

private:
    Ref<Object> _cloud, _first, _second, _reward;
    float _step = 0;  // between two signs
};
