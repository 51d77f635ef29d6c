/*
 * Keeps the loaded design models in a table indexed by a number for each class, and joins the
 * lists of model classes from all themes. `Add` fills only empty places, so the order of reading
 * decides which model of a class stays.
 */
#include "gamedata/game_data.h"

#include <algorithm>
#include <typeindex>
#include <unordered_map>

#include "gamedata/design_models.h"
#include "gamedata/presentation/composition_data_model.h"

GameData::GameData() : _advice(Assets::LoadFolder<LangModel>("texts")) {
    for (const char* folder : {"GameData", "Constants"}) ReadModels(Assets::LoadFolder(folder));
    // `_advice` is a member and comes from no folder, so it is entered by hand.
    ReadModels<AdviceDataModel>({&_advice});
}

std::size_t GameData::NumberOf(const std::type_info& model) {
    static std::unordered_map<std::type_index, std::size_t> numbers;
    // The size is taken before the insertion: the first class gets 0, the next 1, and a known
    // class keeps its number.
    return numbers.try_emplace(model, numbers.size()).first->second;
}

void GameData::Add(Asset& model) {
    // Through the reference, `typeid` gives the model's actual class, which matches `typeid(T)` in
    // `GetModel`.
    const std::size_t number = NumberOf(typeid(model));
    // Numbers are also given to classes that are only asked for, so growing the table may leave
    // null places.
    if (number >= _loadedModels.size()) _loadedModels.resize(number + 1);
    if (!_loadedModels[number]) _loadedModels[number] = &model;
}

void GameData::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    for (const auto& asset : assets)
        if (asset) ReadModels<Asset>({asset.Get()});
}

const std::vector<DesignModelType>& AllDesignModels() {
    static const std::vector<DesignModelType> all = [] {
        std::vector<DesignModelType> types;
        for (const auto& list :
             {TextModels(), CommonModels(), EconomyModels(), UnitModels(), FacilityModels(), WorldModels(),
              LifeModels(), ProgressionModels(), OfferModels(), GiftModels(), PresentationModels()})
            types.insert(types.end(), list.begin(), list.end());
        return types;
    }();
    return all;
}

std::unique_ptr<DesignModel> MakeDesignModel(std::string_view name) {
    // `name` must be that of a class in the lists.
    return std::ranges::find(AllDesignModels(), name, &DesignModelType::Name)->Make();
}

void RegisterGameDataModels(Assets& assets) {
    RegisterLanguages(assets);
    for (const DesignModelType& type : AllDesignModels()) type.Register(assets);
    assets.Register<CompositionDataModel>();
}
