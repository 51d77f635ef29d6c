/*
 * Builds the content of a notification from text keys. The overload with a category finds the
 * design row, draws the keys from it, has the other overload load the texts, and then fills in the
 * category and icons. A failure in either ends in Missing and an empty result, so callers test the
 * result before they use it.
 */
#include "services/notifications/scheduling/params_service.h"

#include <fmt/format.h>

#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/extensions/list_extensions.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/string_color_extension.h"
#include "gamedata/presentation/push_notification_data_model.h"

namespace ParamsService {
namespace {
// The subject "for notification ReadyReward" and "data" give "for notification ReadyReward don't
// exists data", with the last word passed through ToBlue.
Param Missing(std::string_view subject, std::string_view what) {
    CloudServicesManager::CrashReport.DoubleLog(
        fmt::format("{} don't exists {}", subject, StringColorExtension::ToBlue(what)));
    return std::nullopt;
}
}  // namespace

// Rows are matched by the name of the kind, not its number, so a changed name no longer finds its
// row. Of several rows with the same name, the first counts.
const PushNotificationDataItem* FindItem(NotificationEvent eventNotification) {
    if (const auto* model = PointerHelper::LoadModel<PushNotificationDataModel>())
        for (const PushNotificationDataItem& item : model->GetItem()->NotificationData)
            if (item.Event == NameOf(eventNotification)) return &item;
    return nullptr;
}

Param GetContentParams(NotificationEvent eventNotification, const std::string& categoryId) {
    const std::string subject = fmt::format("for notification {}", NameOf(eventNotification));
    const PushNotificationDataItem* item = FindItem(eventNotification);
    if (!item) return Missing(subject, "data");
    // Title and message are drawn independently, so every title of a row has to suit every message
    // of it.
    const std::string title = ListExtensions::RandomOrDefault(item->Title);
    const std::string message = ListExtensions::RandomOrDefault(item->Message);
    Param param = GetContentParams(eventNotification, title, message, subject);
    if (!param) return param;
    param->Content.CategoryId = categoryId;
    param->Content.SmallIcon = item->Icon.SmallIcon;
    param->Content.LargeIcon = item->Icon.BigIcon;
    return param;
}

Param GetContentParams(NotificationEvent eventNotification, const std::string& titleKey, const std::string& bodyKey,
                       std::string_view subject) {
    // Checks both keys before loading either, so that no notification appears with half of its
    // text.
    if (!PointerHelper::IsExistLocale(titleKey) || !PointerHelper::IsExistLocale(bodyKey))
        return Missing(subject, "locale");
    // The category and small icon are defaults for callers that bring their own keys, such as
    // upgrades and sales. The overload above overwrites both.
    return NotificationContentParam{eventNotification,
                                    {.Title = PointerHelper::LoadLocale(titleKey),
                                     .Body = PointerHelper::LoadLocale(bodyKey),
                                     .CategoryId = NotificationCategory::GameReminders,
                                     .SmallIcon = "ic_stat_directions_railway"}};
}

}  // namespace ParamsService
