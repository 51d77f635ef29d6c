/*
 * Maps the records of offers, banners, the bank and the piggy bank to named save fields, and keeps
 * the sold-out marks of offers with several items. Where a record builds on another, its
 * description takes in the base's fields first and then adds its own. The marks and the purchase
 * count work together: the count answers for items that have no mark yet.
 */
#include "monetisation/offers/offer_save_data.h"

template <>
struct ValueTypeFor<std::vector<SoldOutMark>> {
    static ListType Make() {
        using List = std::vector<SoldOutMark>;
        // The append function returns the address of the new mark's flag. Write the flag before
        // appending again, as growth can move the vector's elements.
        return ListType({sizeof(SoldOutMark), &TypeOf<bool>,
                         [](const void* list) {
                             const List& marks = *static_cast<const List*>(list);
                             return std::pair<const void*, std::size_t>(marks.data(), marks.size());
                         },
                         [](void* list) -> void* { return &static_cast<List*>(list)->emplace_back().IsSet; },
                         [](void* list) { static_cast<List*>(list)->clear(); }});
    }
};

bool OfferSaveData::IsSoldOut(std::size_t index) const {
    return index < _isSubOfferSoldOut.size() ? _isSubOfferSoldOut[index].IsSet : _countPurchase > 0;
}

void OfferSaveData::SetSoldOut(std::size_t index) {
    // Missing marks are filled from the purchase count: with no marks and index 1, the list
    // becomes {false, true} before any purchase and {true, true} after one.
    std::vector<SoldOutMark> marks = _isSubOfferSoldOut;
    while (marks.size() <= index) marks.push_back({IsSoldOut(marks.size())});
    marks[index].IsSet = true;
    Change(_isSubOfferSoldOut, marks);
}

void OfferSaveData::EnsureSubOffers(std::size_t count) {
    // A record with purchases but no marks stays as it is, as fresh marks would put bought items
    // back on sale.
    if (_isSubOfferSoldOut.empty() && _countPurchase == 0) Change(_isSubOfferSoldOut, std::vector<SoldOutMark>(count));
}

void ReviewableIntervalDrivenSaveData::Describe(Fields<ReviewableIntervalDrivenSaveData>& f) {
    f.Base<IntervalDrivenSaveData>();
    f("Rw", &ReviewableIntervalDrivenSaveData::_isReviewed);
}

void OfferBaseSaveData::Describe(Fields<OfferBaseSaveData>& f) {
    f.Base<ReviewableIntervalDrivenSaveData>();
    f("OfferStartParams", &OfferBaseSaveData::_startParams, OmitDefault);
}

void OfferSaveData::Describe(Fields<OfferSaveData>& f) {
    f.Base<OfferBaseSaveData>();
    f("CountPurchase", &OfferSaveData::_countPurchase);
    f("_isSubOfferSoldOut", &OfferSaveData::_isSubOfferSoldOut);
}

void PiggyBankSaveData::Describe(Fields<PiggyBankSaveData>& f) {
    f.Base<OfferBaseSaveData>();
    f("BucksInPiggyBank", &PiggyBankSaveData::_bucksInPiggyBank);
}

void OfferUserSave::Describe(Fields<OfferUserSave>& f) {
    f("BankData", &OfferUserSave::BankData);
    f("OffersData", &OfferUserSave::OffersData);
    f("BannersData", &OfferUserSave::BannersData);
    f("PiggyBankData", &OfferUserSave::PiggyBankData);
}
