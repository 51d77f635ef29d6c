/*
 * Stands in for three analytics services by turning what they are told into lines of one journal.
 * `AnalyticsPlatform` hands out the service objects, and these write through `Journal()`, so that
 * lines of different services keep the order of their calls. The journal, the session count and
 * the services live together in one singleton. Its creation opens the journal and counts the
 * session, and both happen on first use.
 */
#include "services/statistics/simulated/simulated_analytics.h"

#include "engine/app/application.h"
#include "engine/assets/data_file.h"
#include "engine/core/text/numbers.h"
#include "foundation/scene/singletons.h"

namespace SimulatedAnalytics {
namespace {

// The user id and the names go into the line's "name", which `AnalyticsJournal::Write` leaves out
// when the text is empty.
class Primary final : public IPrimaryAnalyticsSdk {
    void SetUserId(const std::string& id) override { Journal().Write("primary", "user", id); }
    void SetUserProperty(std::string_view name, const std::string& value) override {
        Journal().Write("primary", "property", name, {{"value", value}});
    }
    void LogEvent(std::string_view name, const StatisticParameters& parameters) override {
        Journal().Write("primary", "event", name, parameters);
    }
};

class Secondary final : public ISecondaryAnalyticsSdk {
    // For calls that have no name of their own. `CustomEvent` has one and so writes to the journal
    // directly.
    static void Write(std::string_view call, const StatisticParameters& values = {}) {
        Journal().Write("secondary", call, {}, values);
    }
    /// Writes the service's settings into the journal, but never the secret key.
    void Initialize(const Settings& settings) override {
        Write("initialize", {{"user", settings.UserId},
                             {"level", settings.CurrentLevel},
                             {"version", settings.ApplicationVersion},
                             {"appKey", settings.AppKey},
                             {"logging", settings.IsLogging ? "on" : "off"}});
    }
    bool IsTrackingAvailable() const override { return true; }
    void StartSession() override { Write("session"); }
    void CustomEvent(std::string_view name, const StatisticParameters& parameters) override {
        Journal().Write("secondary", "event", name, parameters);
    }
    void CurrencyAccrual(int amount, const std::string& currency, AccrualType type) override {
        // Any type other than `Purchased` is written as "Earned", also one that is added to the
        // enum later.
        const char* source = type == AccrualType::Purchased ? "Purchased" : "Earned";
        Write("accrual", {{"amount", amount}, {"currency", currency}, {"type", source}});
    }
    void InAppPurchase(const Purchase& purchase) override {
        Write("purchase", {{"id", purchase.Id},
                           {"type", purchase.Type},
                           {"amount", purchase.Amount},
                           {"price", purchase.Price},
                           {"currency", purchase.Currency}});
    }
    void LevelUp(int level, const StatisticParameters& balances) override {
        Write("level", StatisticParameters{{"level", level}} + balances);
    }
    void RealPayment(const std::string& transactionId, float price, const std::string& inAppName,
                     const std::string& isoCurrencyCode) override {
        Write("payment",
              {{"transaction", transactionId}, {"price", price}, {"name", inAppName}, {"currency", isoCurrencyCode}});
    }
    void Tutorial(int step) override { Write("tutorial", {{"step", step}}); }
};

class AttributionSdk final : public IAttributionSdk {
    // Must come before the first `TrackEvent`, which uses the stored settings. The settings are
    // stored before the outcome is reported, so a callback that asks `IsEnabled` already gets
    // true. The callback runs before `Start` returns.
    void Start(Settings settings) override {
        _settings = std::move(settings);
        Journal().Write("attribution", "start", _settings->AppToken,
                        {{"environment", _settings->IsSandbox ? "Sandbox" : "Production"}});
        _settings->OnOutcome({.IsSession = true, .IsTracked = true, .Message = "simulated"});
    }
    bool IsEnabled() const override { return _settings.has_value(); }
    void TrackEvent(const std::string& token, const std::optional<Revenue>& revenue) override {
        StatisticParameters values;
        // Without revenue the list stays empty, and the journal line then has no "values" at all.
        if (revenue) values = {{"revenue", revenue->Amount}, {"currency", revenue->IsoCurrencyCode}};
        Journal().Write("attribution", "event", token, values);
        _settings->OnOutcome({.IsTracked = true, .Message = "simulated"});
    }

    std::optional<Settings> _settings;
};

// Returns the number of this session, from 1, and stores it for the next run. A file with "7"
// gives 8 and then holds "8". A missing file, text that is no number, zero and negative numbers
// all start again at 1. The limit of 1e9 is checked before the conversion, since converting a
// `double` too large for `int` is undefined.
int CountSession(const std::filesystem::path& file) {
    const double before = ParseNumber(DataFile::Read(file).value_or("")).value_or(0);
    const int count = before > 0 && before < 1e9 ? int(before) + 1 : 1;
    DataFile::Replace(file, std::to_string(count));
    return count;
}

/// The simulated analytics services, held by the scene so that they last as long as the application.
struct AnalyticsSdks : MonoSingleton<AnalyticsSdks> {
    AnalyticsJournal journal{Application::Get().Settings().Data / "analytics.jsonl"};
    // Counted once, when the singleton is created. Calling `CountSession` again in the same run
    // would count a session too many.
    int sessions = CountSession(Application::Get().Settings().Data / "sessions");
    Primary primary;
    Secondary secondary;
    AttributionSdk attribution;
};

}  // namespace

AnalyticsJournal& Journal() {
    return AnalyticsSdks::Instance().journal;
}

}  // namespace SimulatedAnalytics

IPrimaryAnalyticsSdk& AnalyticsPlatform::Primary() {
    return SimulatedAnalytics::AnalyticsSdks::Instance().primary;
}
ISecondaryAnalyticsSdk& AnalyticsPlatform::Secondary() {
    return SimulatedAnalytics::AnalyticsSdks::Instance().secondary;
}
IAttributionSdk& AnalyticsPlatform::Attribution() {
    return SimulatedAnalytics::AnalyticsSdks::Instance().attribution;
}
// Returns the stored number, so repeated calls in a run agree.
int AnalyticsPlatform::SessionCount() {
    return SimulatedAnalytics::AnalyticsSdks::Instance().sessions;
}
