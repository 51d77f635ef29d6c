#pragma once
#include "content/loaded_content.h"
#include "gamedata/game_data.h"

/// The short way to design data:
///
///     const auto* recipe = PointerHelper::LoadData<CraftingDataModel>(recipeId);
namespace PointerHelper {

/// Null when there is no such model.
template <class T>
const T* LoadModel() {
    return LoadedContent::Get().Containers.Get<GameData>().template GetModel<T>();
}
/// One item of a model; null when the model or the item is missing, unless the model says otherwise.
template <class TModel>
const typename TModel::Item* LoadData(ItemId id) {
    return LoadedContent::Get().Containers.Get<GameData>().template GetDataByModel<TModel>(id);
}

}  // namespace PointerHelper
