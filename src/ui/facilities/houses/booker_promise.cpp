/*
 * Builds both sentences by filling the day count into localized templates, then the amount into
 * the first. The amount comes from the first reward alone, or is 0 when there is none.
 */
#include "ui/facilities/houses/booker_promise.h"

#include "engine/core/text/strings.h"
#include "foundation/lookups/counted_words.h"

BookerPromise::BookerPromise(const BookerHouseAdminItem& house) {
    using PointerHelper::LoadLocale;
    const auto withDays = [&](const char* key) {
        return Replace(LoadLocale(key), "%dayCount", CountedWords::Days(house.NumberOfReward));
    };
    const int bucks = house.Reward.empty() ? 0 : house.Reward.front().Value;
    Payments = Replace(withDays("flash:1615204985"), "%bucksPerDay",
                       StringExtension::DeclensionOfWord(LoadLocale("flash:1615454789"), bucks));
    Afterwards = withDays("flash:1615205053");
}
