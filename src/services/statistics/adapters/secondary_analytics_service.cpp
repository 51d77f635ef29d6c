/*
 * Translates the game's events into the calls of the secondary analytics SDK. Initialize looks up
 * the keys for the current app store and starts the SDK only if both are there. Each reporting
 * method first asks Passes, which logs the event and stops it while the adapter is locked, and
 * only then gathers the data and calls the SDK. Materials are reported by their statistic names
 * instead of their numeric ids.
 */
#include "services/statistics/adapters/secondary_analytics_service.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/log.h"
#include "engine/core/text/numbers.h"
#include "engine/device/device.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/presentation/platforms_model.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "services/statistics/statistic_names.h"
#include "tutorial/tutorial_main_state.h"

bool SecondaryAnalyticsService::IsLocked() const {
    // Stricter than the primary adapter: any sending type but Production locks it, and the SDK
    // must also allow tracking.
    return SendingType() != StatisticsSendingType::Production || !AnalyticsPlatform::Secondary().IsTrackingAvailable();
}

void SecondaryAnalyticsService::Initialize() {
    const Platform* platform = PointerHelper::LoadData<PlatformsModel>(int(AppConfigRoot::Get().CurrentAppStore));
    // Leaving here also skips the subscription below, so no session is started for a store without
    // keys.
    if (!platform || platform->SecondaryAnalytics.AppKey.empty() || platform->SecondaryAnalytics.SecretKey.empty())
        return Log::Info("The second analytics service has no keys for this app store");
    AnalyticsPlatform::Secondary().Initialize({.UserId = AuthentificationManager::ServerId(),
                                               .CurrentLevel = UserManager::UserLevel(),
                                               .ApplicationVersion = Device::Get().AppVersion(),
                                               .AppKey = platform->SecondaryAnalytics.AppKey,
                                               .SecretKey = platform->SecondaryAnalytics.SecretKey,
                                               .IsLogging = SendingType() == StatisticsSendingType::Production});
    // The session begins when the world has loaded, after the SDK has been given its settings.
    PlayState::OnWorldLoaded().Subscribe(this, [] { AnalyticsPlatform::Secondary().StartSession(); });
}

void SecondaryAnalyticsService::Send(std::string_view eventName, const StatisticParameters& parameters) const {
    if (Passes(eventName)) AnalyticsPlatform::Secondary().CustomEvent(eventName, parameters);
}

void SecondaryAnalyticsService::CurrencyAccrual(const StockEventData& added) const {
    if (!Passes("CurrencyAccrual")) return;
    using enum ISecondaryAnalyticsSdk::AccrualType;
    // Only a currency that came from buying an offer counts as purchased; every other event type
    // is reported as earned.
    const bool isBought = added.TransactionContext->EventType == EventType::OfferBuy;
    AnalyticsPlatform::Secondary().CurrencyAccrual(added.Amount, AdminDataHelper::GetStatisticName(added.Sid),
                                                   isBought ? Purchased : Earned);
}

void SecondaryAnalyticsService::InAppPurchase(const StockEventData& removed) const {
    if (!Passes(NameOf(removed.Event))) return;
    // The context is dereferenced without a check, but only after Passes has let the event
    // through.
    const TransactionContext& context = *removed.TransactionContext;
    // Starts from the simple case, one piece of the transaction's target. A target of 0 means
    // there is none, and the type stays empty.
    ISecondaryAnalyticsSdk::Purchase purchase{
        .Id = std::string(NameOf(context.EventType)),
        .Type = context.Target != 0 ? AdminDataHelper::GetStatisticName(context.Target) : "",
        .Amount = 1,
        .Price = removed.Amount,
        .Currency = AdminDataHelper::GetStatisticName(removed.Sid)};
    // Added materials take the place of the target. With wood 10 and stone 5 the type becomes
    // "wood=10/stone=5" and the amount 15; it is set to 0 first, or the initial 1 would make it
    // 16.
    if (!context.AddedMaterials.empty()) {
        purchase.Type = ToListOfItems(context.AddedMaterials);
        purchase.Amount = 0;
        for (const ScriptableIntInt& material : context.AddedMaterials) purchase.Amount += material.Value;
    }
    AnalyticsPlatform::Secondary().InAppPurchase(purchase);
}

void SecondaryAnalyticsService::LevelUp(int level) const {
    if (!Passes(StatisticsEvent::Level::Up)) return;
    // Sends the balances of all currencies as they are at this moment, which may or may not
    // include a reward for the level, depending on when the caller reports it.
    StatisticParameters balances;
    for (const auto& [sid, amount] : StockManager::Data().Currency())
        balances.emplace_back(AdminDataHelper::GetStatisticName(sid), amount);
    AnalyticsPlatform::Secondary().LevelUp(level, balances);
}

void SecondaryAnalyticsService::RealPayment(const OfferEventData& bought,
                                            const IapManager::StatisticData& payment) const {
    if (!Passes(NameOf(bought.Event))) return;
    // The name joins the offer's id and the price in dollars with an underscore, while the SDK
    // gets the payment's own price and currency separately.
    const std::string inAppName = fmt::format("{}_{}", bought.OfferId, GeneralNumber(payment.PriceInUsd));
    AnalyticsPlatform::Secondary().RealPayment(payment.TransactionId, payment.Price, inAppName,
                                               payment.IsoCurrencyCode);
}

void SecondaryAnalyticsService::Tutorial(TutorialMainStateV3 step) const {
    // The text with the step's number and name is only for the log; the SDK gets the bare number.
    if (Passes(fmt::format("{}{} {}", StatisticsEvent::Tutorial, int(step), NameOf(step))))
        AnalyticsPlatform::Secondary().Tutorial(int(step));
}
