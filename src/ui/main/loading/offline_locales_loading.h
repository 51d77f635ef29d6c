#pragma once
#include <string>
#include <vector>

#include "foundation/lifecycle/loading_manager.h"
#include "gamedata/texts/advice_data_model.h"

/// What the loading screen says: its texts come with the application, since nothing else is there yet.
class OfflineLocalesLoading {
public:
    /// Of the player's language; null when it has none.
    static const AdviceByLanguage* Texts();

    static std::string Download() { return Text(&AdviceByLanguage::Download); }
    static std::string SupportButton() { return Text(&AdviceByLanguage::LoadingSupportButton); }
    static std::string GetLocalizedStageName(LoadingStageType stage);

    /// Another tip each time, as long as there are new ones: every fourth is one to smile at.
    std::string GetAnswer();
    /// Breaks a long tip in its middle, so that it makes two even lines.
    static std::string InTwoLines(std::string tip);

private:
    static std::string Text(std::string AdviceByLanguage::*field) {
        const AdviceByLanguage* texts = Texts();
        return texts ? texts->*field : std::string();
    }
    std::vector<int> _answerIndex;  // of the tips that were shown
};
