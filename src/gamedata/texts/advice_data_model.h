#pragma once
#include <string>
#include <vector>

#include "gamedata/scriptable_object_base.h"
#include "gamedata/texts/lang_model.h"

/// What the game can say in one language before anything is downloaded: tips for the loading screen and the texts of
/// loading, errors and support. Untranslated texts stay English.
struct AdviceByLanguage {
    SystemLanguage language = SystemLanguage::English;
    std::vector<std::string> Jokes, Functional;  // tips: jokes, and hints for playing better

    std::string Download = "Download";
    std::string LoadAssetBundlesAdminData = "Database";
    std::string SendSocialRequests = "Server Sync";
    std::string LoadAssetBundlesStartup = "UI";
    std::string LoadAssetBundlesMap = "Map";
    std::string LoadGrid = "Generate Map";
    std::string LoadWorldManagers = "Placing Buildings";
    std::string LoadingSupportButton = "Support";
    std::string NoInternetLocale = "No access to the Internet. Try again later!";
    std::string ExceptionWindowButtonText = "Close game";
    std::string ExceptionWindowSupportButtonText = "Support";
    std::string ExceptionWindowDescriptionText = "Please start the game again, or contact support!";
    std::string ExceptionWindowHeaderText = "Something went wrong";
    std::string ExceptionWindowNoInternetHeaderText = "No internet";
    std::string ExceptionWindowNoInternetDescriptionText = "Check your connection and try again.";
    std::string ExceptionWindowNoSpaceDescriptionText =
        "There is no room on your device. Free up some space and try again.";
    std::string ExceptionWindowTryAgainButtonText = "Try again";
    std::string UserSyncExceptionWindowHeaderText = "User data sync fail";
    std::string ExceptionWindowUserSyncExceptionDescriptionText = "Please start the game again!";
    std::string SupportWindowTitle = "Contact support";
    std::string SupportWindowDescriptionTextStatus = "Min 15 symbols";
    std::string SupportWindowDescriptionText = "Message text";
    std::string SupportWindowButtonText = "Send";
    std::string SupportWindowStatusProcess = "Sending...";
    std::string SupportWindowDescryprionProcess = "Stand by.";
    std::string SupportWindowStatusSuccess = "Sent";
    std::string SupportWindowDescryprionSuccess = "We contact soon.";
    std::string SupportWindowStatusFail = "Fail";
    std::string SupportWindowDescryprionFail = "Try again later";
    /// Takes the texts of loading, errors and support, and the tips ("advices:3:jokes"), from the table with all texts
    /// of a language.
    static AdviceByLanguage From(const LangModel& table);
    static void Describe(Fields<AdviceByLanguage>& f);
};

struct AdviceData {
    std::vector<AdviceByLanguage> Data;
    const AdviceByLanguage* In(SystemLanguage language) const;
    static void Describe(auto& f) { f("Data", &AdviceData::Data); }
};

class AdviceDataModel final : public ScriptableObjectBase<AdviceData, AdviceData> {
public:
    AdviceDataModel() = default;
    explicit AdviceDataModel(const std::vector<LangModel*>& tables);
};
