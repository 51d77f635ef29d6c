#pragma once
#include <string>
#include <string_view>

#include "content/containers/atlas_packing_tag.h"
#include "content/loaded_content.h"
#include "gamedata/game_data.h"
#include "gamedata/world_name.h"

class Image;
class Sprite;

/// The short way to texts, design data and pictures:
///
///     _title->SetText(PointerHelper::LoadTitle(sid));
///     const auto* recipe = PointerHelper::LoadData<CraftingDataModel>(recipeId);
namespace PointerHelper {

/// In the player's language or else in English. Never empty: a missing text shows its key.
std::string LoadLocale(std::string_view key);
/// What a world is called.
std::string LoadLocale(WorldName world);
bool IsExistLocale(std::string_view key);
/// What a material or building is called.
std::string LoadTitle(int sid);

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

/// Null when there is none. The first picture of a bundle opens it, which may take a moment.
const Sprite* LoadSprite(const std::string& name, AtlasPackingTag tag);
/// Of any kind.
const Sprite* LoadSprite(const std::string& name);
/// Shows the picture in an image, which stays empty when there is no such picture.
void AssignmentSprite(Image& image, AtlasPackingTag tag, const std::string& name);

}  // namespace PointerHelper

/// The pictures of whatever has a sid.
namespace IconHelper {

/// Under which all its pictures are found.
std::string GetSpriteName(int sid);
/// The small one.
const Sprite* LoadIcon(int sid);
/// The large one.
const Sprite* LoadSprite(int sid);

}  // namespace IconHelper
