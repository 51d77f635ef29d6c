#pragma once
#include "monetisation/iap_manager.h"
#include "services/statistics/adapters/send_statistic_base_service.h"
#include "services/statistics/analytics_sdks.h"

struct OfferEventData;
struct StockEventData;
enum class TutorialMainStateV3;

/// The adapter for the second of the two analytics services, which gets events only from players' builds, and has its
/// own events for the economy.
class SecondaryAnalyticsService final : public SendStatisticBaseService {
public:
    SecondaryAnalyticsService() : SendStatisticBaseService("Secondary", "#FFFF00") {}

    bool IsLocked() const override;
    /// Starts the service with the keys that design data has for the build's app store.
    void Initialize();

    void Send(std::string_view eventName, const StatisticParameters& parameters = {}) const;
    /// `CurrencyAccrual` reports a currency that the player has got, `InAppPurchase` one that was spent. Both need the
    /// event's `TransactionContext`.
    void CurrencyAccrual(const StockEventData& added) const;
    void InAppPurchase(const StockEventData& removed) const;
    void LevelUp(int level) const;
    void RealPayment(const OfferEventData& bought, const IapManager::StatisticData& payment) const;
    void Tutorial(TutorialMainStateV3 step) const;
};
