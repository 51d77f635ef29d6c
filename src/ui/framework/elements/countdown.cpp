/*
 * Rewrites the label at timer ticks until the deadline is reached. `Run` subscribes once, so a
 * second call replaces just the deadline and the callback, and `Stop` drops both subscription and
 * callback.
 */
#include "ui/framework/elements/countdown.h"

#include <utility>

#include "engine/scene/object.h"
#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"

void Countdown::Run(std::int64_t endTime, std::function<void()> onOver) {
    _endTime = endTime;
    _onOver = std::move(onOver);
    if (!_tick) _tick = Timer::OnTick().Subscribe(this, [this] { Tick(); });
    Write(endTime);
}

void Countdown::Show(int seconds) {
    Stop();
    Write(UnixTime::NowTime() + seconds);
}

void Countdown::Stop() {
    if (_tick) Timer::OnTick().Unsubscribe(std::exchange(_tick, 0));
    _onOver = {};
}

void Countdown::Write(std::int64_t endTime) const {
    Get<Label>()->SetText(CountedWords::TimeLeft(UnixTime::GetRemainingTimeProcess(endTime)));
}

void Countdown::Tick() {
    if (!_tick) return;  // the countdown was stopped during this very tick
    Write(_endTime);
    if (UnixTime::NowTime() < _endTime) return;
    // `Stop` clears `_onOver`, so it is moved out first; it is called last because it may start a
    // new `Run`.
    const auto onOver = std::move(_onOver);
    Stop();
    if (onOver) onOver();
}
