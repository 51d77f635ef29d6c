#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "engine/scene/component.h"

// Pieces for bubbles of other shapes: a ring that fills, and a pointer that bobs.

/// Cuts a part off the round sprite on its object.
class RadialMask : public Component {
public:
    float alphaCutOff() const { return _cutOff; }
    void SetCutOff(float coefficient);

protected:
    void OnCreate() override;

private:
    float _cutOff = 0;
};

enum class ProcessesType { Idle, Ticker, Short, Overflow };

struct NotificationProcessParams {
    std::int64_t Start = 0, End = 0;
    Ref<::RadialMask> RadialMask;
    std::function<void()> OverflowOnComplete, OnComplete;

    std::int64_t Total() const { return End - Start; }
    bool IsTicker() const { return Total() > 60; }
};

/// Moves a `RadialMask` with the time: every second, or for a short process every frame.
class NotificationProcess : public RoutineHost {
public:
    NotificationProcessParams Params;

    ProcessesType Process() const { return _process; }
    void SetProcess(ProcessesType process);

private:
    float Passed() const;
    void Tick();
    Routine RunShort();

    ProcessesType _process = ProcessesType::Idle;
    Subscription _tick = 0;
};

/// A pointer on a canvas that grows, bobs, and shrinks again.
class NotificationPointerView : public Component {
public:
    void Show();
    void Hide(Sequence::Callback callback);

private:
    void Bob();
    Sequence _sequence;
};
