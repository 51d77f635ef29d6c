#pragma once
#include "content/loaded_content.h"
#include "gamedata/game_data.h"

/// Short functions that look up design data:
///
///     const auto* recipe = PointerHelper::LoadData<CraftingDataModel>(recipeId);
namespace PointerHelper {

/// Returns a whole model of the design data, such as all recipes; null when there is none.
template <class T>
const T* LoadModel() {
    return LoadedContent::Get().Containers.Get<GameData>().template GetModel<T>();
}
/// Returns one item of a design data model. When the model or the item is missing: null, or an empty item with some
/// models.
template <class TModel>
const typename TModel::Item* LoadData(ItemId id) {
    return LoadedContent::Get().Containers.Get<GameData>().template GetDataByModel<TModel>(id);
}

}  // namespace PointerHelper
