#pragma once
#include <typeinfo>

#include "gamedata/assets_container.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/texts/advice_data_model.h"

/// All design data, by the classes of its models. Keeps the first model that is read of each class, so the
/// application's own take precedence over downloaded ones.
class GameData final : public BaseBundlesAssetContainer {
public:
    /// The name of `GameData` in the table that says who takes the assets of which content bundles.
    static constexpr std::string_view FullName = "Managers.MainSystem.GameData";

    /// Reads the models that come with the application, from the folders "GameData" and then "Constants".
    GameData();

    template <class T = Asset>
    void ReadModels(const std::vector<T*>& models) {
        for (Asset* model : models) Add(*model);
    }
    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _loadedModels.clear(); }

    /// Returns the model of exactly this class; null when there is none.
    template <class T>
    const T* GetModel() const {
        static const std::size_t number = NumberOf(typeid(T));
        return number < _loadedModels.size() ? static_cast<const T*>(_loadedModels[number].Get()) : nullptr;
    }
    /// Finds a model by the name of its class; null when there is none.
    const DesignModel* FindModel(std::string_view name) const {
        for (const Ref<Asset>& model : _loadedModels)
            if (model && model->AssetName() == name) return dynamic_cast<const DesignModel*>(model.Get());
        return nullptr;
    }
    /// Returns one item of a model, or without an id the record of a model that has only one.
    template <class TModel, class TItem = typename TModel::Item>
    const TItem* GetDataByModel(ItemId id = {}) const {
        const TModel* model = GetModel<TModel>();
        return model ? model->GetItem(id) : nullptr;
    }

private:
    /// Returns the number of a class of models, the same while the program runs. The game looks for models all the
    /// time, and finds them by number without a search.
    static std::size_t NumberOf(const std::type_info& model);
    void Add(Asset& model);

    AdviceDataModel _advice;
    std::vector<Ref<Asset>> _loadedModels;  // by the numbers of their classes
};

/// Registers the classes of all models, so that files with such models can be read.
void RegisterGameDataModels(Assets& assets);
