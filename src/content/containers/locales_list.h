#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "gamedata/assets_container.h"
#include "gamedata/texts/lang_model.h"

/// The texts of all languages. Gaps show on the screen, so that they are found: texts are never empty.
class LocalesList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.LocalesList";

    /// Begins with the texts that came with the application, until the first ones are downloaded.
    LocalesList();

    /// In the current language, or else in English, with the player's name where the text has "#name".
    std::string GetLocale(std::string_view key) const;
    /// Only in that language; in English when there is none.
    std::string GetLocaleByLanguage(SystemLanguage language, std::string_view key) const;
    /// What an entity is called.
    std::string GetTitle(int sid) const;
    bool IsExistLocale(std::string_view key) const { return Find(key); }
    /// To be called when the player has chosen another language.
    void UpdateLangState();
    /// Null while there are no texts.
    const LangDict* EngLocaleDictionary() const { return TableOf(SystemLanguage::English); }

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override {}

private:
    const std::string* Find(std::string_view key) const;
    const LangDict* TableOf(SystemLanguage language) const;

    std::vector<Ref<const LangModel>> _langModels;
    bool _areDownloaded = false;
    std::unordered_map<std::string_view, const std::string*> _texts;  // English, and over it the current language
};
