#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

// What the game asks of the two analytics services and of the attribution service. Only the classes in adapters/ call
// them.

struct StatisticParameter {
    StatisticParameter(std::string key, int value) : Key(std::move(key)), Value(value) {}
    StatisticParameter(std::string key, double value) : Key(std::move(key)), Value(value) {}
    StatisticParameter(std::string key, std::string_view value) : Key(std::move(key)), Value(std::string(value)) {}

    std::string Key;
    std::variant<int, double, std::string> Value;
};

/// The parameters of an event, in the order in which they are sent.
struct StatisticParameters : std::vector<StatisticParameter> {
    using vector::vector;
    StatisticParameters& operator+=(const StatisticParameters& more) {
        insert(end(), more.begin(), more.end());
        return *this;
    }
    friend StatisticParameters operator+(StatisticParameters first, const StatisticParameters& more) {
        first += more;
        return first;
    }
};

class IPrimaryAnalyticsSdk {
public:
    virtual ~IPrimaryAnalyticsSdk() = default;
    virtual void SetUserId(const std::string& id) = 0;
    virtual void SetUserProperty(std::string_view name, const std::string& value) = 0;
    virtual void LogEvent(std::string_view name, const StatisticParameters& parameters) = 0;
};

class ISecondaryAnalyticsSdk {
public:
    struct Settings {
        std::string UserId;
        int CurrentLevel;
        std::string ApplicationVersion, AppKey, SecretKey;
        bool IsLogging;
    };
    enum class AccrualType { Earned, Purchased };
    /// Something that was bought for the game's own money.
    struct Purchase {
        std::string Id, Type;
        int Amount, Price;
        std::string Currency;
    };

    virtual ~ISecondaryAnalyticsSdk() = default;
    virtual void Initialize(const Settings& settings) = 0;
    virtual bool IsTrackingAvailable() const = 0;
    virtual void StartSession() = 0;
    virtual void CustomEvent(std::string_view name, const StatisticParameters& parameters) = 0;
    virtual void CurrencyAccrual(int amount, const std::string& currency, AccrualType type) = 0;
    virtual void InAppPurchase(const Purchase& purchase) = 0;
    virtual void LevelUp(int level, const StatisticParameters& balances) = 0;
    virtual void RealPayment(const std::string& transactionId, float price, const std::string& inAppName,
                             const std::string& isoCurrencyCode) = 0;
    /// Reports a step of the tutorial: -1 begins the tutorial, -2 ends it.
    virtual void Tutorial(int step) = 0;
};

/// Tells the studio which advertisement has brought a player.
class IAttributionSdk {
public:
    struct Revenue {
        double Amount;
        std::string IsoCurrencyCode;
    };
    /// What has become of a reported event or session. Any text may be empty.
    struct Outcome {
        bool IsSession = false, IsTracked = false, WillRetry = false;
        std::string Message{}, Timestamp{}, Adid{}, CallbackId{}, JsonResponse{};
    };
    struct Attribution {
        std::string TrackerName, TrackerToken, Network, Campaign, Adgroup, Creative, ClickLabel, Adid;
    };
    struct Settings {
        std::string AppToken;
        bool IsSandbox;
        std::function<void(std::string_view)> Log;  // gets all that the service has to say
        std::function<void(const Outcome&)> OnOutcome;
        std::function<void(const std::optional<std::string>& link)> OnDeferredDeepLink;
        std::function<void(const Attribution&)> OnAttributionChanged;
    };

    virtual ~IAttributionSdk() = default;
    virtual void Start(Settings settings) = 0;
    virtual bool IsEnabled() const = 0;
    virtual void TrackEvent(const std::string& token, const std::optional<Revenue>& revenue) = 0;
};

/// A build's analytics services. So far there are only simulated ones, which last as long as the application.
namespace AnalyticsPlatform {
IPrimaryAnalyticsSdk& Primary();
ISecondaryAnalyticsSdk& Secondary();
IAttributionSdk& Attribution();
/// How often the game was started on this device, this time included.
int SessionCount();
}  // namespace AnalyticsPlatform
