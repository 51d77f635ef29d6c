/*
 * Keeps pictures in one table per atlas tag, filled first from the application's own atlases and
 * later from bundles. Each entry pairs a raw sprite pointer with a reference to whatever keeps the
 * atlas loaded, and the pointer counts only while that owner exists. A lookup that misses opens
 * matching bundles and then searches the table again.
 */
#include "content/containers/atlas_list.h"

#include "content/content_manager.h"
#include "engine/assets/files.h"

std::optional<AtlasPackingTag> TagOfAtlas(std::string_view name) {
    const auto open = name.find('('), close = name.find(')', open);
    // One test covers both brackets: without "(" the search for ")" starts at npos and also fails.
    // In "1_buildings_(IM)" the brackets are at 12 and 15, so the two characters from 13 on are
    // the tag.
    if (close == name.npos) return std::nullopt;
    for (const auto& [tagName, tag] : NamesOf<AtlasPackingTag>())
        if (name.substr(open + 1, close - open - 1) == tagName) return tag;
    return std::nullopt;
}

AtlasList::AtlasList() {
    // Here the atlas is its own owner; for bundles it is the SpriteAtlas asset.
    for (const std::string& file : Files::Get().List("pictures"))
        if (const std::string name = AssetNameOfFile(file); file.ends_with(".json") && TagOfAtlas(name))
            if (const Atlas* atlas = Atlases::Get().Load(name, Atlases::Pixels::WhenDrawn)) LoadAtlas(*atlas, *atlas);
}

void AtlasList::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    for (const auto& asset : assets)
        if (auto* atlas = dynamic_cast<const SpriteAtlas*>(asset.Get())) LoadAtlas(atlas->Get(), *atlas);
}

void AtlasList::LoadAtlas(const Atlas& atlas, const Watched& owner) {
    const auto tag = TagOfAtlas(atlas.Name);
    if (!tag) return;
    // The tag's value is the index of the table. A name already present keeps its earlier picture,
    // even if its owner is gone, until RefreshList removes it.
    for (const auto& sprite : atlas.Sprites())
        _speedSprites[std::size_t(*tag)].try_emplace(sprite->Name, Picture{&owner, sprite.get()});
}

void AtlasList::RefreshList() {
    for (auto& sprites : _speedSprites) std::erase_if(sprites, [](const auto& entry) { return !entry.second.owner; });
}
void AtlasList::UnloadAssets() {
    for (auto& sprites : _speedSprites) sprites.clear();
}

const Sprite* AtlasList::UConstructorGetSprite(AtlasPackingTag tag, const std::string& name) const {
    const auto& sprites = _speedSprites[std::size_t(tag)];
    const auto found = sprites.find(name);
    return found != sprites.end() && found->second.owner ? found->second.sprite : nullptr;
}

const Sprite* AtlasList::GetSprite(AtlasPackingTag tag, const std::string& name) {
    if (name.empty()) return nullptr;
    if (const Sprite* known = UConstructorGetSprite(tag, name)) return known;
    ContentManager::LoadResourcesFromDelayedBundlesPool(name, _bundles[std::size_t(tag)].Get());
    return UConstructorGetSprite(tag, name);
}

const Sprite* AtlasList::GetSprite(const std::string& name) {
    // The first tag with a hit wins. Each miss on the way may open bundles, so this costs more
    // than asking with a known tag.
    for (const auto& [tagName, tag] : NamesOf<AtlasPackingTag>())
        if (const Sprite* sprite = GetSprite(tag, name)) return sprite;
    return nullptr;
}
