/*
 * Gathers all that the news panel shows into one `Params` value: fixed captions, links, and the
 * texts, speakers and date of the current and the announced update. Either update may be absent;
 * its fields then keep their defaults, and the panel has to cope with that.
 */
#include "ui/main/updates/update_service.h"

#include <fmt/format.h>

#include "economy/locale/locale_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/life/personage_data_model.h"
#include "progression/updates_manager.h"
#include "server/configuration/app_config_root.h"
#include "server/time/unix_time.h"

namespace {

// For 7 March 2024 this gives "3/7/2024" in English and "7.03.2024" in any other language: only
// the second form puts the day first and pads the month.
std::string ShortDate(std::int64_t seconds) {
    const bool isEnglish = LocaleManager::CurrentLanguage() == SystemLanguage::English;
    const auto date =
        std::chrono::year_month_day(std::chrono::floor<std::chrono::days>(UnixTime::DateTimeBySeconds(seconds)));
    const unsigned day = unsigned(date.day()), month = unsigned(date.month());
    return isEnglish ? fmt::format("{}/{}/{}", month, day, int(date.year()))
                     : fmt::format("{}.{:02}.{}", day, month, int(date.year()));
}

/// The sprite of the character who tells about an update.
std::string SpeakerOf(const UpdateData& update) {
    const auto* people = PointerHelper::LoadModel<PersonageDataModel>();
    // Also keeps the random choice below from facing an empty list.
    if (!people || people->GetData().dataList.empty()) return {};
    const PersonageDataItem* speaker =
        update.Personage < 1 ? &people->GetRandomItem() : people->GetItem(update.Personage);
    return speaker ? speaker->FullHeight() : "";
}

}  // namespace

UpdateService::Params UpdateService::GetParams() const {
    using PointerHelper::LoadLocale;
    Params p;
    p.PanelTitle = LoadLocale("flash:1570004202");
    p.NextPanelTitle = LoadLocale("flash:1570004557");
    p.TextUpdateButton = LoadLocale("flash:1570006985");
    p.TextAnnouncementButton = LoadLocale("flash:1570007115");
    p.TextFbButton = LoadLocale("flash:1570007221");
    p.TextFbButtonDiscuss = LoadLocale("flash:1570007304");
    // Both buttons of the panel lead to the same address.
    p.CommunityLink = p.DiscussLink = AppConfigRoot::Get().CommunityLink;
    if (const UpdateData* current = UpdatesManager::CurrentUpdate()) {
        p.UpdateTitle = LoadLocale(current->Title);
        p.UpdateDescription = LoadLocale(current->Description);
        p.PersonageForCurrentUpdate = SpeakerOf(*current);
    }
    if (const UpdateData* next = UpdatesManager::AnnouncedUpdate()) {
        p.NextUpdateTitle = LoadLocale(next->Title);
        p.NextUpdateDescription = LoadLocale(next->Description);
        p.PersonageForAnnouncedUpdate = SpeakerOf(*next);
        // Stored before the date, which is derived from it. The panel also reads this value to
        // decide whether its announcement button works.
        p.UnixTimeToNextUpdate = UpdatesManager::StartTimeOf(next->Id);
        p.NextUpdateDate = ShortDate(p.UnixTimeToNextUpdate);
    }
    return p;
}
