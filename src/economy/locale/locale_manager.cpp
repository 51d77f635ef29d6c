#include "economy/locale/locale_manager.h"

#include <fmt/format.h>

#include <algorithm>

#include "content/containers/locales_list.h"
#include "content/content_manager.h"
#include "economy/events/event_listener.h"
#include "engine/core/log.h"
#include "engine/device/device.h"
#include "foundation/debug/debug_options.h"
#include "foundation/lifecycle/play_state.h"

namespace {

const LocalesList& Texts() {
    return ContentManager::LoadedBundles<LocalesList>();
}

const char* CodeOf(SystemLanguage language) {
    const auto found = std::find_if(std::begin(Languages), std::end(Languages),
                                    [language](const auto& known) { return known.second == language; });
    return found == std::end(Languages) ? nullptr : found->first;
}

SystemLanguage Nearest(SystemLanguage language) {
    // Chooses Russian for Belarusian, Estonian, Latvian, Lithuanian and Ukrainian players, since most of them read it.
    for (const int neighbour : {3, 11, 24, 25, 38})
        if (int(language) == neighbour) return SystemLanguage::Russian;
    return CodeOf(language) ? language : SystemLanguage::English;
}

}  // namespace

Routine LocaleManager::Load(GameState state) {
    Initialize(this);
    if (SaveContainer.CurrentLanguage() == SystemLanguage{})
        SetCurrentLanguage(SystemLanguage(Device::Get().Language()));
    ContentManager::LoadedBundles<LocalesList>().UpdateLangState();
    // Announces a new account's language only when its world is loaded: until then, half of the objects with texts
    // still belong to the former account.
    if (state == GameState::ReloadWithNewSave)
        PlayState::OnWorldLoaded().Subscribe(this, [] { OnChangedLanguage().Raise(); });
    co_return;
}

SystemLanguage LocaleManager::CurrentLanguage() {
    const SystemLanguage chosen = Instance() ? Instance()->SaveContainer.CurrentLanguage() : SystemLanguage{};
    return chosen == SystemLanguage{} ? SystemLanguage::English : chosen;
}
void LocaleManager::SetCurrentLanguage(SystemLanguage language) {
    if (Instance()) Instance()->SaveContainer.SetCurrentLanguage(Nearest(language));
}
void LocaleManager::UpdateLangState() {
    ContentManager::LoadedBundles<LocalesList>().UpdateLangState();
    try {
        OnChangedLanguage().Raise();
        EventListener::OnDataUpdate(EventData(EventType::ChangeLanguage));
    } catch (const std::exception& e) {
        // Only logs the error of a window that cannot show its texts, so that the player can still choose a language.
        Log::Error("<color=red>{} </color>", e.what());
    }
}

std::string LocaleManager::GetLocale(std::string_view key) {
    return Texts().GetLocale(key);
}
std::string LocaleManager::GetLocaleByLanguage(SystemLanguage language, std::string_view key) {
    return Texts().GetLocaleByLanguage(language, key);
}
bool LocaleManager::IsExistLocale(std::string_view key) {
    return Texts().IsExistLocale(key);
}
std::string LocaleManager::GetTitle(int sid) {
    const std::string title = Texts().GetTitle(sid);
    return DebugOptions::Current().ShowSidsInTitles ? fmt::format("({}) {}", sid, title) : title;
}

OrderedMap<std::string, std::string> LocaleManager::PackLocalizedStrings(SystemLanguage language,
                                                                         std::string_view key) {
    OrderedMap<std::string, std::string> texts{{"en", GetLocaleByLanguage(SystemLanguage::English, key)}};
    if (const char* code = CodeOf(language)) texts[code] = GetLocaleByLanguage(language, key);
    return texts;
}
