/*
 * Shows the time left until the next midnight of `UnixTime`, on enabling and then at timer ticks.
 */
#include "ui/framework/elements/next_day_label.h"

#include <utility>

#include "engine/core/text/strings.h"
#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/texts.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"

std::string NextDayLabel::Text(const std::string& key) {
    std::int64_t left = 0;
    UnixTime::RemainingMidnight(left);
    return Replace(PointerHelper::LoadLocale(key), "%s", CountedWords::TimeLeft(left));
}

void NextDayLabel::OnEnable() {
    Write();
    // A single subscription is kept across enablings; its ticks write nothing while the label is
    // not working.
    if (std::exchange(_isCounting, true)) return;
    Timer::OnTick().Subscribe(this, [this] {
        if (IsWorking()) Write();
    });
}

void NextDayLabel::Write() const {
    Get<Label>()->SetText(Text(_key));
}
