#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "gamedata/assets_container.h"
#include "gamedata/texts/lang_model.h"

/// The texts of all languages. A message takes the place of a missing text, so that somebody finds the gap.
class LocalesList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.LocalesList";

    /// Loads the texts that come with the application. They are used until the first download.
    LocalesList();

    /// Returns a text in the current language, or else in English, with the player's name where the text has "#name".
    std::string GetLocale(std::string_view key) const;
    /// Returns a text in the given language, or in English when the game does not have that language.
    std::string GetLocaleByLanguage(SystemLanguage language, std::string_view key) const;
    /// Returns the name of a material, building or other thing.
    std::string GetTitle(int sid) const;
    bool IsExistLocale(std::string_view key) const { return Find(key); }
    /// Switches the texts to the current language, after the player has chosen another one.
    void UpdateLangState();
    /// Returns all English texts; null while there are none.
    const LangDict* EngLocaleDictionary() const { return TableOf(SystemLanguage::English); }

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override {}

private:
    const std::string* Find(std::string_view key) const;
    const LangDict* TableOf(SystemLanguage language) const;

    std::vector<Ref<const LangModel>> _langModels;
    bool _areDownloaded = false;
    std::unordered_map<std::string_view, const std::string*> _texts;  // in the current language, or else in English
};
