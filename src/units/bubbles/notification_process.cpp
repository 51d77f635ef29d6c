/*
 * Fills a ring with the share of a process's time that has passed, and animates a pointer.
 * `Params` must be filled before `SetProcess`, which ends whatever ran before and then follows
 * clock ticks for a ticker or frames for a short process. A short process goes idle by itself and
 * reports its end; a ticker runs until the next `SetProcess`.
 */
#include "units/bubbles/notification_process.h"

#include "engine/core/clock.h"
#include "engine/motion/motion.h"
#include "engine/render/components/sprite_renderer.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"

void RadialMask::OnCreate() {
    auto& sprite = GetObject().GetOrAdd<SpriteRenderer>();
    if (!sprite.SharedMaterial()) sprite.SetMaterial(Materials::Get().Find("RadialMask"));
}
void RadialMask::SetCutOff(float coefficient) {
    _cutOff = coefficient;
    Get<SpriteRenderer>()->OwnMaterial().Set("_Float0", coefficient);
}

// ---- the ring

void NotificationProcess::SetProcess(ProcessesType process) {
    _process = process;
    StopAll();
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
    if (!Params.RadialMask) return;
    Params.RadialMask->GetObject().SetActive(process != ProcessesType::Idle);
    switch (process) {
        case ProcessesType::Idle:
            Params.RadialMask->SetCutOff(0);
            // Clears the times and callbacks but keeps the mask for the next process.
            Params = {0, 0, Params.RadialMask, {}, {}};
            break;
        case ProcessesType::Ticker:
            _tick = Timer::OnTick().Subscribe(this, [this] { Tick(); });
            Tick();
            break;
        case ProcessesType::Short:
            Start(RunShort());
            break;
        case ProcessesType::Overflow:
            if (Params.OverflowOnComplete) Params.OverflowOnComplete();
            SetProcess(ProcessesType::Idle);
    }
}

float NotificationProcess::Passed() const {
    // 15 of 60 seconds give 0.25. An empty or negative span counts as over, which also avoids a
    // division by zero.
    return Params.Total() > 0 ? float(UnixTime::GetPassedTimeProcess(Params.Start)) / float(Params.Total()) : 1;
}

void NotificationProcess::Tick() {
    if (Params.RadialMask && Passed() >= 0 && Passed() < 1) Params.RadialMask->SetCutOff(Passed());
}

Routine NotificationProcess::RunShort() {
    const double began = Clock::Get().GameTime();
    const float first = Passed();
    for (float part = first; part < 1 && Params.RadialMask;) {
        Params.RadialMask->SetCutOff(part);
        co_await NextFrame();
        // Game time carries the ring on between seconds: from 0.25, 2 seconds of an 8-second
        // process lead to 0.5.
        part = first + float(Clock::Get().GameTime() - began) / float(Params.Total());
    }
    // Copied because going idle clears `Params`, and called last so that a process it starts is
    // not reset here.
    const auto onComplete = Params.OnComplete;
    SetProcess(ProcessesType::Idle);
    if (Object* frame = Params.RadialMask ? Params.RadialMask->GetObject().Parent() : nullptr) frame->SetActive(false);
    if (onComplete) onComplete();
}

// ---- the pointer

void NotificationPointerView::Show() {
    _sequence.Kill();
    _sequence = Motion::Play(ScaleTo(&GetObject(), 1, 0.3f));
    _sequence.OnComplete([this] { Bob(); }).EndWith(*this);
}

void NotificationPointerView::Bob() {
    RandomSource& chance = Motion::Get().Chance;
    const Vec2 up(0, chance.Float(10, 20));
    _sequence = Motion::Play(MoveAnchoredBy(&GetObject(), up, chance.Float(1, 1.8f)));
    // The way back undoes the way up, so the loop doesn't drift. Height and times are drawn once
    // for the whole loop.
    _sequence.Append(MoveAnchoredBy(&GetObject(), -up, chance.Float(1, 1.8f))).Ease(Ease::InOutQuad).Loop();
}

void NotificationPointerView::Hide(Sequence::Callback callback) {
    _sequence.Kill();
    _sequence = Motion::Play(ScaleTo(&GetObject(), 0, 0.2f));
    if (callback) _sequence.OnComplete(std::move(callback));
}
