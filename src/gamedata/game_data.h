#pragma once
#include <typeinfo>

#include "gamedata/assets_container.h"
#include "gamedata/scriptable_object_base.h"
#include "gamedata/texts/advice_data_model.h"

/// All design data, by the classes of its models. There is one model of a class: the first that is read stays, so what
/// comes with the application goes before what is downloaded.
class GameData final : public BaseBundlesAssetContainer {
public:
    /// As the table of bundle groups names it.
    static constexpr std::string_view FullName = "Managers.MainSystem.GameData";

    /// Reads what comes with the application: "GameData", then "Constants".
    GameData();

    template <class T = Asset>
    void ReadModels(const std::vector<T*>& models) {
        for (Asset* model : models) Add(*model);
    }
    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _loadedModels.clear(); }

    /// Null when there is no model of exactly this class.
    template <class T>
    const T* GetModel() const {
        static const std::size_t number = NumberOf(typeid(T));
        return number < _loadedModels.size() ? static_cast<const T*>(_loadedModels[number].Get()) : nullptr;
    }
    /// By the name of its class.
    const DesignModel* FindModel(std::string_view name) const {
        for (const Ref<Asset>& model : _loadedModels)
            if (model && model->AssetName() == name) return dynamic_cast<const DesignModel*>(model.Get());
        return nullptr;
    }
    /// One item of a model; without an id the record of a model that has only one.
    template <class TModel, class TItem = typename TModel::Item>
    const TItem* GetDataByModel(ItemId id = {}) const {
        const TModel* model = GetModel<TModel>();
        return model ? model->GetItem(id) : nullptr;
    }

private:
    /// Each class of models has a number of its own for as long as the program runs: the game looks for models all the
    /// time, and finds them without a search.
    static std::size_t NumberOf(const std::type_info& model);
    void Add(Asset& model);

    AdviceDataModel _advice;
    std::vector<Ref<Asset>> _loadedModels;  // by their classes' numbers
};

/// Names the classes of all models, for the files that hold them.
void RegisterGameDataModels(Assets& assets);
