#pragma once
#include <string>
#include <vector>

#include "engine/assets/assets.h"
#include "gamedata/texts/language.h"

using LangDict = OrderedMap<std::string, std::string>;

/// The texts of one language by their keys, as "texts/de.json" holds them.
class LangModel final : public Asset {
public:
    LangModel(SystemLanguage language, std::string_view json) : LanguageName(language) { FromJson(json, _texts); }

    const SystemLanguage LanguageName;
    const LangDict& GetLangDictionary() const { return _texts; }

private:
    LangDict _texts;
};

/// Registers the files with texts, each named by the code of its language.
void RegisterLanguages(Assets& assets);
