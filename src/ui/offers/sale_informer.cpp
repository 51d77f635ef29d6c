#include "ui/offers/sale_informer.h"

#include <algorithm>
#include <utility>

#include "foundation/lookups/counted_words.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"

void SaleInformer::InitializeTimer(std::int64_t time, std::function<void()> onCompleteAction, std::string prefix,
                                   std::function<void()> onUpdateAction) {
    CleanUp();
    if (time < 2) return;
    RemainingTime = time;
    _endTime = UnixTime::NowTime() + time;
    _onCompleteAction = std::move(onCompleteAction);
    _onUpdateAction = std::move(onUpdateAction);
    _prefix = std::move(prefix);
    GetObject().SetActive(true);
    _text->SetText(_prefix + CountedWords::TimeLeft(time));
    Timer::OnTick().Subscribe(this, [this] { OnTimeUpdate(); });
}

void SaleInformer::OnTimeUpdate() {
    if (!GetObject().IsActiveSelf()) return;  // the countdown was stopped earlier in this very tick
    // Shortens the remaining time by the clock too, since no tick comes while the game is in the background, as during
    // every purchase and video.
    RemainingTime = std::min(RemainingTime, std::max<std::int64_t>(0, _endTime - UnixTime::NowTime() + 1));
    _text->SetText(_prefix + CountedWords::TimeLeft(RemainingTime--));
    if (_onUpdateAction) _onUpdateAction();
    if (RemainingTime >= 0) return;
    CleanUp();
    if (const auto complete = std::exchange(_onCompleteAction, {})) complete();
}

void SaleInformer::CleanUp() {
    Timer::OnTick().Unsubscribe(this);
    GetObject().SetActive(false);
}
