/*
 * Finds the loading screen's texts in the advice data and picks its tips. Every text is looked up
 * anew in the current language, so a change of language takes effect at the next call, and missing
 * data gives empty strings instead of an error. Each object remembers the indices it has drawn,
 * which lets GetAnswer avoid repeats.
 */
#include "ui/main/loading/offline_locales_loading.h"

#include <algorithm>

#include "economy/locale/locale_manager.h"
#include "engine/core/random.h"
#include "engine/core/text/utf8.h"
#include "foundation/lookups/design_data.h"

const AdviceByLanguage* OfflineLocalesLoading::Texts() {
    const auto* model = PointerHelper::LoadModel<AdviceDataModel>();
    const AdviceData* data = model ? model->GetItem() : nullptr;
    return data ? data->In(LocaleManager::CurrentLanguage()) : nullptr;
}

std::string OfflineLocalesLoading::GetLocalizedStageName(LoadingStageType stage) {
    switch (stage) {
        case LoadingStageType::LoadAssetBundlesAdminData:
            return Text(&AdviceByLanguage::LoadAssetBundlesAdminData);
        case LoadingStageType::SendSocialRequests:
            return Text(&AdviceByLanguage::SendSocialRequests);
        case LoadingStageType::LoadAssetBundlesStartup:
            return Text(&AdviceByLanguage::LoadAssetBundlesStartup);
        case LoadingStageType::LoadAssetBundlesMap:
            return Text(&AdviceByLanguage::LoadAssetBundlesMap);
        case LoadingStageType::LoadGrid:
            return Text(&AdviceByLanguage::LoadGrid);
        case LoadingStageType::LoadWorldManagers:
            return Text(&AdviceByLanguage::LoadWorldManagers);
    }
    // A stage without a case above gets an empty name.
    return {};
}

std::string OfflineLocalesLoading::GetAnswer() {
    constexpr int Kinds = 4, Draws = 5;
    const AdviceByLanguage* texts = Texts();
    if (!texts || texts->Jokes.empty()) return {};
    Random& random = Random::Get();
    const auto& tips = random.Int(0, Kinds) == 0 ? texts->Jokes : texts->Functional;
    if (tips.empty()) return {};
    int index = 0;
    // Tries at most five draws for an index that is not yet remembered and then keeps the last
    // one, so the loop also ends when every tip has been shown.
    for (int draw = 0; draw < Draws; ++draw) {
        index = random.Int(0, int(tips.size()));
        if (std::find(_answerIndex.begin(), _answerIndex.end(), index) == _answerIndex.end()) break;
    }
    _answerIndex.push_back(index);
    return InTwoLines(tips[std::size_t(index)]);
}

std::string OfflineLocalesLoading::InTwoLines(std::string tip) {
    constexpr int LineLength = 70;
    const int length = CharacterCount(tip);
    if (length < LineLength) return tip;
    // FirstCharacters turns a count of characters into an offset in bytes, so no multi-byte
    // character is cut. With 80 characters the search for a space begins after the 40th.
    const std::size_t space = tip.find(' ', FirstCharacters(tip, length / 2).size());
    if (space != tip.npos)
        tip[space] = '\n';
    else
        tip.insert(FirstCharacters(tip, (length - 1) / 2).size(), "\n");
    return tip;
}
