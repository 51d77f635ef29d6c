/*
 * Registers a loader under each language code, which parses the content into a `LangModel` of that
 * language.
 */
#include "gamedata/texts/lang_model.h"

void RegisterLanguages(Assets& assets) {
    for (const auto& [code, language] : Languages)
        assets.Register(code, [language](const std::string&, std::string_view content) -> std::unique_ptr<Asset> {
            return std::make_unique<LangModel>(language, content);
        });
}
