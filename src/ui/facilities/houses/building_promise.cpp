/*
 * Chooses the text that tells what a building brings, by its kind, and composes the one for a
 * booker's house from its data.
 */
#include "ui/facilities/houses/building_promise.h"

#include "engine/core/text/strings.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/raw_type_constants.h"
#include "foundation/lookups/texts.h"

// The first matching kind decides. A booker's house gets two lines, and the result is empty for
// other kinds or when the house's data is not found.
std::string PromiseOf(int sid) {
    using namespace RawTypeConstants;
    using PointerHelper::LoadLocale;
    if (isMissionhouse(sid)) return LoadLocale("flash:1596728613");
    if (isOrderHouse(sid)) return LoadLocale("building:orders");
    if (isSwapHouse(sid)) return LoadLocale("building:newSwaps");
    if (isPort(sid)) return LoadLocale("building:port");
    if (isGeneral(sid)) return LoadLocale("building:pride");
    const auto* house = isBookerHouse(sid) ? PointerHelper::LoadData<BookerHouseDataModel>(sid) : nullptr;
    if (!house) return {};
    const BookerPromise promise(*house);
    return promise.Payments + "\n" + promise.Afterwards;
}

BookerPromise::BookerPromise(const BookerHouseAdminItem& house) {
    using PointerHelper::LoadLocale;
    const auto withDays = [&](const char* key) {
        return Replace(LoadLocale(key), "%dayCount", CountedWords::Days(house.NumberOfReward));
    };
    const int bucks = house.Reward.empty() ? 0 : house.Reward.front().Value;
    // The days go in first and the bucks second; the placeholders differ, so neither replacement
    // disturbs the other. Without rewards the amount is 0.
    Payments = Replace(withDays("flash:1615204985"), "%bucksPerDay", CountedWords::Counted("flash:1615454789", bucks));
    Afterwards = withDays("flash:1615205053");
}
