/*
 * Lets test scripts choose the analytics type and ask which calls were made. A question reads the
 * journal afresh, turns each line into a short text and filters the texts. Only `forget-analytics`
 * moves the mark, so asking twice gives the same calls again.
 */
#include "services/statistics/statistics_start.h"

#include <algorithm>

#include "engine/app/operations.h"
#include "engine/core/text/numbers.h"
#include "server/configuration/app_config_root.h"
#include "services/statistics/simulated/simulated_analytics.h"

namespace {

/// Returns a call as a text such as "primary event login play_day=1 statistic_type='Testing'".
std::string AnalyticsCallText(const Json& line) {
    constexpr std::size_t LongestValue = 36;  // ids of purchases end with the time, on which no test should depend
    std::string text = line.value("service", "") + " " + line.value("call", "");
    if (line.contains("name")) text += " " + line.value("name", "");
    // Needs a variable of its own: `items()` only refers to the object, and a temporary could be
    // gone before the loop runs.
    const Json values = line.value("values", Json::object());
    for (const auto& [key, value] : values.items())
        text += value.is_string() ? fmt::format(" {}='{}'", key, value.get<std::string>().substr(0, LongestValue))
                                  : fmt::format(" {}={}", key, GeneralNumber(value.get<float>()));
    return text;
}

Json AnalyticsCalls(const Words& words) {
    Json calls = Json::array();
    for (const Json& line : SimulatedAnalytics::Journal().Read()) {
        const std::string text = AnalyticsCallText(line);
        const auto isInText = [&](const std::string& word) { return text.find(word) != text.npos; };
        // One matching word is enough, and the case counts: "secondary level level=3" is found by
        // "level" but not by "Level".
        if (words.Count() == 0 || std::ranges::any_of(words.All(), isInText)) calls.push_back(text);
    }
    return calls;
}

}  // namespace

void StartStatistics() {
    Operations& operations = Operations::Get();
    operations.AddAction("analytics TYPE", [](const Words& words) {
        AppConfigRoot::Get().BuildProfile.StatisticSendingType = words.Enum<StatisticsSendingType>(0);
    });
    operations.AddAction("forget-analytics", [] { SimulatedAnalytics::Journal().Mark(); });
    operations.AddQuestion("analytics [WORD...]", AnalyticsCalls);
}
