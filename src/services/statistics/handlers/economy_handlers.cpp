/*
 * Turns stock changes, offer events and real-money purchases into analytics reports. The currency
 * handlers pass only coins and bucks that come with a transaction context, because the reason for
 * the change is read from that context. Offer and payment handlers first look up their row through
 * `Found`, which throws before anything is sent if the row is missing. A purchase can reach both
 * `OfferHandler` and `PaymentHandler`, since the first takes offer events of any type and the
 * second only `OfferBuy`.
 */
#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "monetisation/offer_manager.h"
#include "services/statistics/handlers/handlers.h"

namespace StatisticHandlers {

// ---- the stock

namespace {

// Must be checked before `CurrencyChange` and before either currency handler reads the context, as
// they dereference `TransactionContext` without a test of their own.
bool IsCurrencyWithReason(const StockEventData& event) {
    return event.TransactionContext && (AdminDataHelper::IsCoin(event.Sid) || AdminDataHelper::isBuck(event.Sid));
}

/// Describes a change of a currency for the analytics, with the balance before the change, since the stock publishes
/// the event first.
StatisticParameters CurrencyChange(const StockEventData& event) {
    // With 100 coins in stock and a change of 30, `Amount` is 30 and `OnBalance` is still 100. If
    // the stock were updated before it published the event, every reported balance would shift by
    // the amount.
    return {{Key::Currency::Name, NameOfSid(event.Sid)},
            {Key::Base::Amount, event.Amount},
            {Key::Currency::OnBalance, StockManager::Data().Count(event.Sid)},
            {Key::Base::EventType, NameOf(event.TransactionContext->EventType)}};
}

}  // namespace

void SpentCurrencyHandler(Analytics& analytics, const StockRemoveEventData& event) {
    if (!IsCurrencyWithReason(event)) return;
    const TransactionContext& context = *event.TransactionContext;
    // A purchase of materials lists all the materials that the transaction added. For other
    // reasons the list holds just the target, counted once: target 500 gives the single pair 500
    // and 1.
    const StatisticParameters goods = context.EventType == EventType::BuyMaterial ? ListOfItems(context.AddedMaterials)
                                                                                  : ListOfItems({{context.Target, 1}});
    analytics.SendPrimaryFirst(StatisticsEvent::Currency::Spent, CurrencyChange(event) + goods + MapName());
    analytics.Secondary.InAppPurchase(event);
}

void EarnedCurrencyHandler(Analytics& analytics, const StockAddEventData& event) {
    if (!IsCurrencyWithReason(event)) return;
    // The place is the target as it stands in the context, whereas `AddToStockHandler` sends the
    // target's name.
    const StatisticParameters place{{Key::Base::Place, event.TransactionContext->Target}};
    analytics.SendPrimaryFirst(StatisticsEvent::Currency::Earned, CurrencyChange(event) + place + MapName());
    analytics.Secondary.CurrencyAccrual(event);
}

void AddToStockHandler(Analytics& analytics, const StockAddEventData& event) {
    // Unlike the currency handlers, this one takes any sid. Coins gained with a context are
    // therefore reported by `EarnedCurrencyHandler` and again here, under a different event name.
    if (!event.TransactionContext) return;
    const StatisticParameters added{{Key::Currency::Name, NameOfSid(event.Sid)},
                                    {Key::Base::Amount, event.Amount},
                                    {Key::Base::EventType, NameOf(event.TransactionContext->EventType)},
                                    {Key::Base::Place, NameOfSid(event.TransactionContext->Target)}};
    analytics.Secondary.Send(NameOf(event.Event), added + MapName());
}

// ---- offers

namespace {

const OffersDataItem& OfferOf(const OfferEventData& event) {
    // An unknown offer id ends in `std::out_of_range`, which `HandlerService::HandleEvent` catches
    // and logs.
    return Found(OfferManager::GetOfferDataById(event.OfferId), "offer", event.OfferId);
}

void LogOffer(const OfferEventData& event) {
    SendStatisticBaseService::LogStatistic("Real Purchase Statistics", NameOf(event.Event), "#FFFF00");
    LeaveTrace(fmt::format("event - {}, {} - {}", NameOf(event.Event), event.OfferId, event.IapProductId));
}

/// Returns an enumeration value's name, or its number when it has none, since a save may contain any number.
std::string NameOrNumber(auto value) {
    const std::string_view name = NameOf(value);
    return name.empty() ? std::to_string(int(value)) : std::string(name);
}

}  // namespace

void OfferHandler(Analytics& analytics, const OfferEventData& event) {
    const OffersDataItem& offer = OfferOf(event);
    // Bank offers stop here, without a report or a trace. Their purchases are still reported, by
    // `PaymentHandler`.
    if (offer.OfferType == OffersDataItem::Type::Bank) return;
    StatisticParameters parameters{{Key::Offer::Id, event.OfferId}, {Key::Offer::Type, NameOrNumber(offer.OfferType)}};
    if (const auto& cause = event.OfferStartParams) {
        parameters += {{Key::Offer::StartParam::Event, NameOrNumber(cause->EventType)},
                       {Key::Offer::StartParam::Target, std::to_string(cause->Target)}};
    }
    // Only unit offers have their unit's name added, so `OfferUnitData` is not read for other
    // types.
    if (offer.OfferType == OffersDataItem::Type::Unit)
        parameters.emplace_back(Key::Unit::Name, NameOfSid(offer.OfferUnitData.UnitSid));
    LogOffer(event);
    analytics.SendSecondaryFirst(NameOf(event.Event), parameters);
}

/// Reports a payment with real money. The player counts as paying only after this event.
void PaymentHandler(Analytics& analytics, const OfferEventData& event) {
    const int offerId = event.OfferId;  // the design may have lost the offer since
    const auto statistics = IapManager::GetStatisticData();
    // `payment` refers to what `statistics` holds, so that local has to live until the last send
    // below. No statistics means an exception, and then none of the payment reports leave.
    const auto& payment = Found(statistics ? &*statistics : nullptr, "payment for offer", offerId);
    LogOffer(event);
    analytics.Secondary.RealPayment(event, payment);

    const auto& tokens = analytics.Attribution.Token.Payment;
    analytics.Attribution.Send(NameOf(event.Event), tokens.All, {{payment.Price, payment.IsoCurrencyCode}});
    // A first payment sends two attribution events: one with the `All` token and the price, then
    // one with the `First` token and no price.
    if (!UserManager::IsPaying()) analytics.Attribution.Send(NameOf(event.Event), tokens.First);

    const StatisticParameters parameters{{Key::Payment::OrderId, payment.OrderId.value_or("")},
                                         {Key::Payment::TransactionId, payment.TransactionId},
                                         {Key::Payment::PriceInUsd, payment.PriceInUsd},
                                         {Key::Payment::InApp::Price, payment.Price},
                                         {Key::Payment::InApp::Name, std::to_string(offerId)},
                                         {Key::Payment::InApp::CurrencyIsoCode, payment.IsoCurrencyCode}};
    analytics.SendPrimary(StatisticsEvent::Payment::All, parameters);
    // The same parameters go out a second time under the `First` event, so a first payment is
    // counted in both.
    if (!UserManager::IsPaying()) analytics.SendPrimary(StatisticsEvent::Payment::First, parameters);
}

void MaterialsPackOfferViewHandler(Analytics& analytics, const SimpleEventData& event) {
    analytics.Secondary.Send(NameOf(event.Event), {{Key::Offer::Id, event.Parameter}});
}

}  // namespace StatisticHandlers
