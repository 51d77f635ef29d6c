/*
 * Writes prices as text and maps app stores to Android stores.
 */
#include "monetisation/store/app_store.h"

#include <stdexcept>

#include "engine/core/text/numbers.h"
#include "foundation/lookups/counted_words.h"

std::string LocalizedPrice::Text() const {
    // With a point as decimal mark, 4.5 and EUR give "4.50 EUR".
    return FixedNumber(Amount, 2, CountedWords::DecimalMark()) + " " + IsoCurrencyCode;
}

auto AppStoreToAndroidStoreConverter::ToAndroidStore(AppStore appStore) -> AndroidStore {
    if (appStore == AppStore::GooglePlay) return AndroidStore::GooglePlay;
    if (appStore == AppStore::AmazonAppStore) return AndroidStore::AmazonAppStore;
    // NotSpecified ends up here.
    throw std::out_of_range("appStore");
}
