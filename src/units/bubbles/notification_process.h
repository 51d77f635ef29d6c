#pragma once
#include <cstdint>
#include <functional>

#include "engine/core/event.h"
#include "engine/motion/sequence.h"
#include "engine/scene/component.h"

// Components for unusual bubbles: a ring that fills, and a pointer that bobs.

/// Cuts a slice, as of a cake, out of the round sprite on the same object.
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

/// Fills a ring (its `RadialMask`) with the time of a process: every second, or every frame for a short process.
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

/// A pointer in the interface that grows, bobs up and down, and shrinks again.
class NotificationPointerView : public Component {
public:
    void Show();
    void Hide(Sequence::Callback callback);

private:
    void Bob();
    Sequence _sequence;
};
