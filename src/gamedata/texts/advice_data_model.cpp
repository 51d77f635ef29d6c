/*
 * Builds the built-in texts of each language from the full language tables, and describes them for
 * JSON. One table, `Texts`, drives both jobs: `From` uses its keys to fetch translations, and
 * `Describe` uses its names for the fields. The model's constructor runs `From` once for each
 * language table, and `In` then finds the result by language.
 */
#include "gamedata/texts/advice_data_model.h"

namespace {

// Ties one text to its JSON name and to its key in the language tables. The pointer to member lets
// the loops below reach the field in any `AdviceByLanguage`.
struct BuiltInText {
    const char* name;
    std::string AdviceByLanguage::*field;
    const char* key;  // in the language tables
};
// A new text needs a row here besides its field. Without the row it would keep its English default
// in every language and be missing from the JSON.
constexpr BuiltInText Texts[] = {
    {"Download", &AdviceByLanguage::Download, "flash:1589899464"},
    {"LoadAssetBundlesAdminData", &AdviceByLanguage::LoadAssetBundlesAdminData, "flash:1589899671"},
    {"SendSocialRequests", &AdviceByLanguage::SendSocialRequests, "flash:1589899776"},
    {"LoadAssetBundlesStartup", &AdviceByLanguage::LoadAssetBundlesStartup, "flash:1590479876"},
    {"LoadAssetBundlesMap", &AdviceByLanguage::LoadAssetBundlesMap, "flash:1504769434206"},
    {"LoadGrid", &AdviceByLanguage::LoadGrid, "flash:1589899597"},
    {"LoadWorldManagers", &AdviceByLanguage::LoadWorldManagers, "flash:1589899735"},
    {"LoadingSupportButton", &AdviceByLanguage::LoadingSupportButton, "flash:1618231369"},
    {"NoInternetLocale", &AdviceByLanguage::NoInternetLocale, "flash:1573554807"},
    {"ExceptionWindowButtonText", &AdviceByLanguage::ExceptionWindowButtonText, "flash:1587109667"},
    {"ExceptionWindowSupportButtonText", &AdviceByLanguage::ExceptionWindowSupportButtonText, "flash:1540541163"},
    {"ExceptionWindowDescriptionText", &AdviceByLanguage::ExceptionWindowDescriptionText, "flash:1505297638317"},
    {"ExceptionWindowHeaderText", &AdviceByLanguage::ExceptionWindowHeaderText, "flash:1580821264"},
    {"ExceptionWindowNoInternetHeaderText", &AdviceByLanguage::ExceptionWindowNoInternetHeaderText, "flash:1551782871"},
    {"ExceptionWindowNoInternetDescriptionText", &AdviceByLanguage::ExceptionWindowNoInternetDescriptionText,
     "flash:1603716317"},
    {"ExceptionWindowNoSpaceDescriptionText", &AdviceByLanguage::ExceptionWindowNoSpaceDescriptionText,
     "errors:no_space"},
    {"ExceptionWindowTryAgainButtonText", &AdviceByLanguage::ExceptionWindowTryAgainButtonText, "flash:1603716279"},
    {"UserSyncExceptionWindowHeaderText", &AdviceByLanguage::UserSyncExceptionWindowHeaderText, "flash:1603808377"},
    {"ExceptionWindowUserSyncExceptionDescriptionText",
     &AdviceByLanguage::ExceptionWindowUserSyncExceptionDescriptionText, "flash:1603808131"},
    {"SupportWindowTitle", &AdviceByLanguage::SupportWindowTitle, "flash:1585901649"},
    {"SupportWindowDescriptionTextStatus", &AdviceByLanguage::SupportWindowDescriptionTextStatus, "flash:1585901928"},
    {"SupportWindowDescriptionText", &AdviceByLanguage::SupportWindowDescriptionText, "flash:1585901977"},
    {"SupportWindowButtonText", &AdviceByLanguage::SupportWindowButtonText, "flash:1575888796"},
    {"SupportWindowStatusProcess", &AdviceByLanguage::SupportWindowStatusProcess, "flash:1585910477"},
    {"SupportWindowDescryprionProcess", &AdviceByLanguage::SupportWindowDescryprionProcess, "flash:1585910505"},
    {"SupportWindowStatusSuccess", &AdviceByLanguage::SupportWindowStatusSuccess, "flash:1585910724"},
    {"SupportWindowDescryprionSuccess", &AdviceByLanguage::SupportWindowDescryprionSuccess, "flash:1585910541"},
    {"SupportWindowStatusFail", &AdviceByLanguage::SupportWindowStatusFail, "flash:1585910770"},
    {"SupportWindowDescryprionFail", &AdviceByLanguage::SupportWindowDescryprionFail, "flash:1585910789"},
};

}  // namespace

AdviceByLanguage AdviceByLanguage::From(const LangModel& table) {
    AdviceByLanguage advice;
    advice.language = table.LanguageName;
    // A key that the table lacks leaves the field alone, so the English default from the header
    // stays.
    for (const BuiltInText& text : Texts)
        if (const std::string* translated = table.GetLangDictionary().Find(text.key)) advice.*text.field = *translated;
    // Tips have no fixed number, so they are found by the form of their keys. Both lists keep the
    // order in which the dictionary is walked.
    for (const auto& [key, text] : table.GetLangDictionary()) {
        // "advices:3:jokes" passes this test and goes to `Jokes`; an "advices:" key with any other
        // ending goes to `Functional`, while "flash:1589899464" is skipped.
        if (!key.starts_with("advices:")) continue;
        (key.ends_with(":jokes") ? advice.Jokes : advice.Functional).push_back(text);
    }
    return advice;
}

void AdviceByLanguage::Describe(Fields<AdviceByLanguage>& f) {
    f("language", &AdviceByLanguage::language);
    f("Jokes", &AdviceByLanguage::Jokes);
    f("Functional", &AdviceByLanguage::Functional);
    // The names come from the same rows that `From` reads, so renaming one changes the JSON format
    // but not the translation.
    for (const BuiltInText& text : Texts) f(text.name, text.field);
}

// Returns null when the language has no entry; there is no fallback to English here. If two
// entries share a language, the first one wins.
const AdviceByLanguage* AdviceData::In(SystemLanguage language) const {
    return FirstWithId(Data, &AdviceByLanguage::language, language);
}

// The pointers must not be null. The texts are copied, so the tables need not outlive the
// constructor.
AdviceDataModel::AdviceDataModel(const std::vector<LangModel*>& tables) {
    for (const LangModel* table : tables) _collection.Data.push_back(AdviceByLanguage::From(*table));
}
