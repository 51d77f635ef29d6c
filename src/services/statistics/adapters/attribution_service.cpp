/*
 * Connects the game to the attribution SDK: Initialize reads the tokens from JSON and starts the
 * SDK with them, and Send then reports single events by token. What the SDK reports back arrives
 * in the functions of AttributionLog, which turn it into log lines and change nothing else.
 * Initialize has to come before Send, since callers take their event tokens from Token, which is
 * filled there.
 */
#include "services/statistics/adapters/attribution_service.h"

#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "server/configuration/build_profile.h"

void AttributionTokens::Payments::Describe(Fields<Payments>& f) {
    f("All", &Payments::All);
    f("First", &Payments::First);
}
void AttributionTokens::TutorialEnds::Describe(Fields<TutorialEnds>& f) {
    f("Start", &TutorialEnds::Start);
    f("Finish", &TutorialEnds::Finish);
}
void AttributionTokens::Describe(Fields<AttributionTokens>& f) {
    f("App", &AttributionTokens::App);
    f("CompletedViewAds", &AttributionTokens::CompletedViewAds);
    f("Payment", &AttributionTokens::Payment);
    f("Tutorial", &AttributionTokens::Tutorial);
    f("Levels", &AttributionTokens::Levels);
}

// ---- what the service reports back

namespace AttributionLog {
namespace {

void Line(std::string_view message) {
    SendStatisticBaseService::LogStatistic("[Attribution]", message, "#e49600");
}

// Logs one line for each pair and leaves out those with an empty value. The views are used only
// during the call, so temporary strings may be passed.
void Items(std::initializer_list<std::pair<const char*, std::string_view>> items) {
    for (const auto& [name, value] : items)
        if (!value.empty()) Line(fmt::format("{}: {}", name, value));
}

void Outcome(const IAttributionSdk::Outcome& outcome) {
    Line(fmt::format("{} {}!", outcome.IsSession ? "Session" : "Event",
                     outcome.IsTracked ? "tracked successfully" : "tracking failed"));
    // An event that was tracked and has only the Adid "a1" gives two lines, "Event tracked
    // successfully!" and "Adid: a1".
    Items({{"Message", outcome.Message},
           {"Timestamp", outcome.Timestamp},
           {"Adid", outcome.Adid},
           {"CallbackId", outcome.CallbackId},
           {"JsonResponse", outcome.JsonResponse}});
    // A retry is only of interest after a failure. The flag is spelled out as text because Items
    // takes strings.
    if (!outcome.IsTracked) Items({{"WillRetry", outcome.WillRetry ? "True" : "False"}});
}

void DeepLink(const std::optional<std::string>& link) {
    Line("Deferred deepLink reported!");
    // An absent link is logged as null, while an empty one still appears as a URL with nothing
    // after it.
    Line(link ? "DeepLink URL: " + *link : "DeepLink URL is null!");
}

void Change(const IAttributionSdk::Attribution& attribution) {
    Line("Attribution changed!");
    Items({{"Tracker name", attribution.TrackerName},
           {"Tracker token", attribution.TrackerToken},
           {"Network", attribution.Network},
           {"Campaign", attribution.Campaign},
           {"Adgroup", attribution.Adgroup},
           {"Creative", attribution.Creative},
           {"Click label", attribution.ClickLabel},
           {"ADID", attribution.Adid}});
}

}  // namespace
}  // namespace AttributionLog

// ---- what it is told

bool AttributionService::IsLocked() const {
    // With the sending type None the answer is settled at once, and the SDK is not asked.
    return SendingType() == StatisticsSendingType::None || !AnalyticsPlatform::Attribution().IsEnabled();
}

void AttributionService::Initialize() {
    try {
        FromJson(Files::Get().Read("RuntimeModels/AttributionTokens.json").value_or(""), Token);
    } catch (const JsonError& e) {
        // Returning here skips Start, so the SDK receives neither an app token nor the callbacks.
        return Log::Error("the attribution service stays off, since its tokens cannot be read: {}", e.what());
    }
    // Token must be filled by now, as the app token is taken from it. Any sending type other than
    // Production selects the sandbox.
    AnalyticsPlatform::Attribution().Start({.AppToken = Token.App,
                                            .IsSandbox = SendingType() != StatisticsSendingType::Production,
                                            .Log = AttributionLog::Line,
                                            .OnOutcome = AttributionLog::Outcome,
                                            .OnDeferredDeepLink = AttributionLog::DeepLink,
                                            .OnAttributionChanged = AttributionLog::Change});
}

void AttributionService::Send(std::string_view eventName, const std::string& token,
                              const std::optional<IAttributionSdk::Revenue>& revenue) const {
    // Passes logs the name even while the service is locked; the SDK itself gets the token and the
    // revenue, not the name.
    if (Passes(eventName)) AnalyticsPlatform::Attribution().TrackEvent(token, revenue);
}
