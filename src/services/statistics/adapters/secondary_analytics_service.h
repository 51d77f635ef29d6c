#pragma once
#include "monetisation/iap_manager.h"
#include "services/statistics/adapters/send_statistic_base_service.h"
#include "services/statistics/analytics_sdks.h"

struct OfferEventData;
struct StockEventData;
enum class TutorialMainStateV3;

/// The second analytics service, which hears only of the players' builds, and has events of its own for the economy.
class SecondaryAnalyticsService final : public SendStatisticBaseService {
public:
    SecondaryAnalyticsService() : SendStatisticBaseService("Secondary", "#FFFF00") {}

    bool IsLocked() const override;
    /// Starts the service with the keys that design data has for the build's app store.
    void Initialize();

    void Send(std::string_view eventName, const StatisticParameters& parameters = {}) const;
    /// `CurrencyAccrual` and `InAppPurchase` need the event's `TransactionContext`.
    void CurrencyAccrual(const StockEventData& added) const;
    void InAppPurchase(const StockEventData& removed) const;
    void LevelUp(int level) const;
    void RealPayment(const OfferEventData& bought, const IapManager::StatisticData& payment) const;
    void Tutorial(TutorialMainStateV3 step) const;
};
