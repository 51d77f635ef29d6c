/*
 * Looks up texts by key for the current language and turns them into what the player sees. The
 * texts shipped with the application serve until the first bundle with language models replaces
 * them all. UpdateLangState merges English and the current language into one table that points
 * into the models, so it must run after each change of models or language. A failed lookup returns
 * a visible message, and an error is logged if no language at all has the key.
 */
#include "content/containers/locales_list.h"

#include <algorithm>

#include "content/content_manager.h"
#include "economy/account/user_manager.h"
#include "economy/locale/locale_manager.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "engine/render/text/markup.h"
#include "gamedata/common/common_game_data_model.h"

namespace {

/// Turns the line breaks of a text, which the tables keep as a backslash and an n, into tags.
std::string WithLines(const std::string& text) {
    return Replace(text, "\\n", "<br>");
}

std::string ForPlayer(const std::string& text) {
    // Line breaks are converted before the name goes in, so a backslash and an n within a player's
    // name do not become a tag.
    std::string result = WithLines(text);
    if (result.find("#name") == result.npos) return result;
    return Replace(result, "#name", UserManager::Exists() ? AsWritten(UserManager::MyProfile().Name()) : "");
}

/// Logs an error for a text that no language has, since its key is wrong. A text that only some languages lack is the
/// translators' work.
void ComplainIfUnknown(const std::vector<Ref<const LangModel>>& languages, std::string_view key) {
    // Models that no longer exist count as not having the text.
    const auto has = [&](const auto& model) { return model && model->GetLangDictionary().Find(std::string(key)); };
    if (std::ranges::none_of(languages, has)) Log::Error("no language has the text {}", key);
}

std::string NotFound(const std::vector<Ref<const LangModel>>& languages, std::string_view key) {
    ComplainIfUnknown(languages, key);
    return std::string(key) + " - NOT FOUND";
}

}  // namespace

LocalesList::LocalesList() {
    for (const LangModel* model : Assets::LoadFolder<LangModel>("texts")) _langModels.emplace_back(model);
    UpdateLangState();
}

void LocalesList::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    // Only the first bundle that brings language models is used. One without any leaves the
    // shipped texts in place and the way open for a later bundle.
    if (_areDownloaded) return;
    std::vector<Ref<const LangModel>> models;
    for (const auto& asset : assets)
        if (auto* model = dynamic_cast<const LangModel*>(asset.Get())) models.emplace_back(model);
    if (models.empty()) return;
    _langModels = std::move(models);
    _areDownloaded = true;
    UpdateLangState();
}

void LocalesList::UpdateLangState() {
    _texts.clear();
    // English goes first and the current language overwrites it, so a key that is missing in the
    // current language keeps its English text. The keys are views into the tables and may still
    // point into the English one, so both models must stay alive.
    for (const SystemLanguage language : {SystemLanguage::English, LocaleManager::CurrentLanguage()})
        if (const LangDict* table = TableOf(language))
            for (const auto& [key, text] : *table) _texts[key] = &text;
}

const LangDict* LocalesList::TableOf(SystemLanguage language) const {
    const auto found =
        std::ranges::find_if(_langModels, [&](const auto& model) { return model && model->LanguageName == language; });
    return found == _langModels.end() ? nullptr : &(*found)->GetLangDictionary();
}

const std::string* LocalesList::Find(std::string_view key) const {
    const auto found = key.empty() ? _texts.end() : _texts.find(key);
    return found == _texts.end() ? nullptr : found->second;
}

std::string LocalesList::GetLocale(std::string_view key) const {
    if (key.empty()) return "KEY IS NULL";
    const std::string* text = Find(key);
    return text ? ForPlayer(*text) : NotFound(_langModels, key);
}

std::string LocalesList::GetLocaleByLanguage(SystemLanguage language, std::string_view key) const {
    const LangDict* table = TableOf(language);
    // English steps in only for a whole missing language. A single key that is missing from an
    // existing table gives the NOT FOUND message, whereas GetLocale would show the English text.
    if (!table) table = EngLocaleDictionary();
    const std::string* text = table && !key.empty() ? table->Find(std::string(key)) : nullptr;
    return text ? ForPlayer(*text) : NotFound(_langModels, key);
}

// The record's title is itself a key. "TITLE IS NULL" means that there is no record or that it has
// no key; "NOT FOUND TITLE" means that the key has no text in the merged table. Unlike GetLocale,
// this leaves "#name" as it is.
std::string LocalesList::GetTitle(int sid) const {
    const auto* record = ContentManager::LoadedBundles<GameData>().GetDataByModel<CommonGameDataModel>(sid);
    if (!record || record->Title.empty()) return "TITLE IS NULL";
    const std::string* text = Find(record->Title);
    if (!text) ComplainIfUnknown(_langModels, record->Title);
    return text ? WithLines(*text) : "NOT FOUND TITLE";
}
