#pragma once
#include <string>
#include <vector>

#include "foundation/lifecycle/loading_manager.h"
#include "gamedata/texts/advice_data_model.h"

/// The loading screen's texts, which come with the application, since nothing else is loaded yet.
class OfflineLocalesLoading {
public:
    /// All texts of the loading screen in the player's language; null when there are none.
    static const AdviceByLanguage* Texts();

    static std::string Download() { return Text(&AdviceByLanguage::Download); }
    static std::string SupportButton() { return Text(&AdviceByLanguage::LoadingSupportButton); }
    static std::string GetLocalizedStageName(LoadingStageType stage);

    /// Returns a tip, if possible one that has not been shown yet. About every fourth is a joke.
    std::string GetAnswer();
    /// Breaks a long tip in its middle, into two even lines.
    static std::string InTwoLines(std::string tip);

private:
    static std::string Text(std::string AdviceByLanguage::*field) {
        const AdviceByLanguage* texts = Texts();
        return texts ? texts->*field : std::string();
    }
    std::vector<int> _answerIndex;  // indices of the tips that were shown
};
