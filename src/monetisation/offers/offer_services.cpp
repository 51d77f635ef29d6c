/*
 * Keeps the runs of offers in one list and answers which of them are open at this moment. Begin
 * adds a run with the present time as its start, and the queries filter the list by time, type or
 * flags. The bank and piggy bank services hold no runs of their own but pick theirs from the
 * shared OffersService, which must outlive them.
 */
#include "monetisation/offers/offer_services.h"

#include <algorithm>

#include "foundation/lookups/admin_data_helper.h"
#include "server/time/unix_time.h"

std::int64_t OfferState::SecondsLeft() const {
    return UnixTime::GetRemainingTimeProcess(StartTime + OriginData.Duration);
}

const OfferState* OffersService::GetById(int id) const {
    for (const OfferState& state : _states)
        if (state.OriginData.Id == id && state.IsCurrent()) return &state;
    // A run that is over gives null too, even though it is still in the list.
    return nullptr;
}

std::vector<const OfferState*> OffersService::GetCurrent(OffersDataItem::Type type) const {
    std::vector<const OfferState*> found;
    for (const OfferState& state : _states)
        if (state.IsCurrent() && state.OriginData.OfferType == type) found.push_back(&state);
    return found;
}

std::vector<const OfferState*> OffersService::GetOffersMainUiBubblePanel() const {
    std::vector<const OfferState*> found;
    for (const OfferState& state : _states)
        if (state.IsCurrent() && state.OriginData.IsNeedMainUiOfferBubble) found.push_back(&state);
    return found;
}

int OffersService::NewOfferCount() const {
    constexpr int NewFor = UnixTime::HoursToSeconds(2);
    return int(std::ranges::count_if(_states, [](const OfferState& state) {
        // The comparison relies on the order of the enum: a type placed before ThemedMaterial is
        // counted as well.
        return state.IsCurrent() && state.OriginData.OfferType <= OffersDataItem::Type::ThemedMaterial &&
               !state.IsReviewed && UnixTime::GetPassedTimeProcess(state.StartTime) < NewFor;
    }));
}

OfferState& OffersService::Begin(const OffersDataItem& item) {
    // This destroys the earlier run, so pointers to it that a query returned end here, while those
    // to other runs stay valid.
    _states.remove_if([&](const OfferState& state) { return state.OriginData.Id == item.Id; });
    return _states.emplace_back(OfferState{item, UnixTime::NowTime()});
}

BankService::Sales BankService::ActiveBankOffer() const {
    Sales sales;
    for (const OfferState* state : _offers.GetCurrent(OffersDataItem::Type::Bank))
        if (const BankOfferData& bank = state->OriginData.BankOfferData; !bank.IsPermanent)
            (AdminDataHelper::isBuck(bank.MaterialSid) ? sales.Bucks : sales.Coins) = state;
    return sales;
}

const OfferState* PiggyBankService::ActivePiggyBank() const {
    const auto current = _offers.GetCurrent(OffersDataItem::Type::PiggyBank);
    return current.empty() ? nullptr : current.front();
}
