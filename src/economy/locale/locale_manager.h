#pragma once
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "foundation/lifecycle/manager.h"
#include "gamedata/texts/language.h"
#include "save/savable.h"

class LanguageSaveData final : public SaveRecord<LanguageSaveData> {
public:
    SystemLanguage CurrentLanguage() const { return _currentLanguage; }
    void SetCurrentLanguage(SystemLanguage value) { Change(_currentLanguage, value); }

    std::string GetSaveKey() const override { return SaveKeys::User("LocaleManager"); }
    static void Describe(auto& f) { f("currentLanguage", &LanguageSaveData::_currentLanguage); }

private:
    SystemLanguage _currentLanguage{};  // 0: none chosen yet
};

/// Gives the game's texts in the chosen language, or else in English. `PointerHelper::LoadLocale` is the short way.
class LocaleManager final : public SingleSavableRepresentative<LocaleManager, LanguageSaveData>, public IManager {
public:
    static SystemLanguage CurrentLanguage();
    /// Chooses the game's language nearest to `language`, without announcing the change: see `UpdateLangState`.
    static void SetCurrentLanguage(SystemLanguage language);
    /// Switches all texts to the current language, and tells everyone who shows texts.
    static void UpdateLangState();
    /// Raised when the language has changed, so that whoever shows texts reads them again.
    static Event<>& OnChangedLanguage() { return Instance()->_onChangedLanguage; }

    /// The text for a key; where there is none, the key with a remark, so that the gap shows. Texts may name the
    /// player.
    static std::string GetLocale(std::string_view key);
    static std::string GetLocaleByLanguage(SystemLanguage language, std::string_view key);
    static bool IsExistLocale(std::string_view key);
    /// The name of a material, a building or whatever else has a sid.
    static std::string GetTitle(int sid);
    /// A text for a message to another player, by the codes of languages: in that player's language and in English.
    static OrderedMap<std::string, std::string> PackLocalizedStrings(SystemLanguage language, std::string_view key);

    bool IsNeedSaveAuto() const override { return false; }
    Routine Load(GameState state) override;

private:
    Event<> _onChangedLanguage;
};
