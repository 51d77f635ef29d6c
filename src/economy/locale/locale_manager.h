#pragma once
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "gamedata/texts/language.h"
#include "save/savable.h"

/// Which language the player has chosen.
class LanguageSaveData final : public SaveRecord<LanguageSaveData> {
public:
    SystemLanguage CurrentLanguage() const { return _currentLanguage; }
    void SetCurrentLanguage(SystemLanguage value) { Change(_currentLanguage, value); }

    std::string GetSaveKey() const override { return SaveKeys::User("LocaleManager"); }
    static void Describe(auto& f) { f("currentLanguage", &LanguageSaveData::_currentLanguage); }

private:
    SystemLanguage _currentLanguage{};  // 0: none yet
};

/// Gives every text that the player reads, in the chosen language or else in English: `PointerHelper::LoadLocale` is
/// the short way to it.
class LocaleManager final : public SingleSavableRepresentative<LocaleManager, LanguageSaveData>, public IManager {
public:
    static SystemLanguage CurrentLanguage();
    /// Takes the nearest of the game's languages, and tells nobody: see `UpdateLangState`.
    static void SetCurrentLanguage(SystemLanguage language);
    /// From now on every text is in the current language.
    static void UpdateLangState();
    /// Whoever shows texts reads them again then.
    static Event<>& OnChangedLanguage() { return Instance()->_onChangedLanguage; }

    /// The key itself with a remark where there is no text, so that a gap shows on the screen. Texts may name the
    /// player.
    static std::string GetLocale(std::string_view key);
    static std::string GetLocaleByLanguage(SystemLanguage language, std::string_view key);
    static bool IsExistLocale(std::string_view key);
    /// The name of a material, a building or whatever else has a sid.
    static std::string GetTitle(int sid);
    /// For a message to another player, by the codes of languages: that player's and English.
    static OrderedMap<std::string, std::string> PackLocalizedStrings(SystemLanguage language, std::string_view key);

    bool IsNeedSaveAuto() const override { return false; }
    Routine Load(GameState state) override;

private:
    Event<> _onChangedLanguage;
};
