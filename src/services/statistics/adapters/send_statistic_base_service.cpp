/*
 * Holds what the adapters share: the log line, the list format for materials, the build's sending
 * type and the gate in front of each SDK. An adapter supplies IsLocked, and Passes combines its
 * answer with the logging.
 */
#include "services/statistics/adapters/send_statistic_base_service.h"

#include "engine/core/log.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/text/string_color_extension.h"
#include "server/configuration/app_config_root.h"

void SendStatisticBaseService::LogStatistic(std::string_view statisticName, std::string_view eventName,
                                            std::string_view hexColor) {
    if (!DebugOptions::Current().IsStatisticLogEnabled || !AppConfigRoot::Get().BuildProfile.IsStatisticLogEnable())
        return;
    const std::string line = fmt::format("{} Event name - {}", statisticName, eventName);
    Log::Line(Log::Level::Info, StringColorExtension::ColorTag(line, hexColor));
}

std::string SendStatisticBaseService::ToListOfItems(const std::vector<ScriptableIntInt>& items) {
    std::string text;
    // The separator depends on the text so far, so none precedes the first item, and an empty list
    // gives an empty text.
    for (const auto& [sid, amount] : items)
        text += fmt::format("{}{}={}", text.empty() ? "" : "/", AdminDataHelper::GetStatisticName(sid), amount);
    return text;
}

StatisticsSendingType SendStatisticBaseService::SendingType() {
    return AppConfigRoot::Get().BuildProfile.StatisticSendingType;
}

bool SendStatisticBaseService::Passes(std::string_view eventName) const {
    // The lock is asked once, so the log line and the returned answer cannot disagree.
    const bool isLocked = IsLocked();
    LogStatistic(fmt::format("{}{}", _label, isLocked ? " Statistics unavailable." : ""), eventName, _color);
    return !isLocked;
}
