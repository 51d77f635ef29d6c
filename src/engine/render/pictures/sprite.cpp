/*
 * Loads atlases from JSON descriptions and finds their sprites by name. `Read` builds an atlas
 * with its page textures and sprites, and `Fill` turns pixel measures into units. Holders are
 * counted: `Load` adds one, `Unload` and `UnloadWhenUnseen` take one away. An atlas without
 * holders may linger while something watches its sprites, and is looked at again on the next
 * `Load` or `UnloadWhenUnseen`.
 */
#include "engine/render/pictures/sprite.h"

#include <algorithm>

#include "engine/assets/files.h"
#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "engine/render/gl/page_array.h"

namespace {
/// What an atlas's file says of a sprite, in pixels: `rect` counts from the page's upper left corner, all else from the
/// sprite's.
struct SpriteEntry {
    std::string name;
    int page = 0;
    glm::vec4 rect{0}, border{0};
    Vec2 pivot{0, 0};
    Int2 footprint{0, 0};
    std::vector<Vec2> outline;
    static void Describe(Fields<SpriteEntry>& f) {
        f("name", &SpriteEntry::name);
        f("page", &SpriteEntry::page);
        f("rect", &SpriteEntry::rect);
        f("border", &SpriteEntry::border);
        f("pivot", &SpriteEntry::pivot);
        f("footprint", &SpriteEntry::footprint);
        f("outline", &SpriteEntry::outline);
    }
};
struct AtlasEntry {
    std::vector<std::string> pages;
    float density = 1;
    std::vector<SpriteEntry> sprites;
    static void Describe(Fields<AtlasEntry>& f) {
        f("pages", &AtlasEntry::pages);
        f("density", &AtlasEntry::density);
        f("sprites", &AtlasEntry::sprites);
    }
};

void Fill(Sprite& sprite, const SpriteEntry& entry, float density) {
    const Vec2 corner{entry.rect.x, entry.rect.y}, size{entry.rect.z, entry.rect.w};
    // Moves the origin to the pivot and turns y upwards. With pivot (50, 80) and density 100, a
    // picture of 100 by 100 gets `Bounds` from (-0.5, -0.2) to (0.5, 0.8).
    const auto toUnits = [&](Vec2 pixel) { return Vec2{pixel.x - entry.pivot.x, entry.pivot.y - pixel.y} / density; };
    sprite.Name = entry.name;
    // `Min` is the lower left corner, which in pixels has the larger y, hence `corner.y + size.y`.
    sprite.Uv = {sprite.Page->UvOf({corner.x, corner.y + size.y}), sprite.Page->UvOf({corner.x + size.x, corner.y})};
    sprite.Bounds = {toUnits({0, size.y}), toUnits({size.x, 0})};
    // The file lists left, top, right, bottom; a sprite wants left, bottom, right, top.
    sprite.Border = glm::vec4{entry.border.x, entry.border.w, entry.border.z, entry.border.y} / density;
    sprite.Footprint = entry.footprint;
    for (const Vec2 point : entry.outline) sprite.Outline.push_back(toUnits(point));
}
}  // namespace

const Sprite* Atlas::Find(std::string_view name) const {
    const auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : found->second;
}

// The white sprite belongs to no atlas, so it is there before one is loaded and is never unloaded.
Atlases::Atlases() : _whitePage(Texture::Use::Page, {0, 0}) {
    _white.Name = "white";
    _white.Page = &_whitePage;
    _white.Uv = {{2, 2}, {2, 2}};  // outside every page: the shaders see white there
    _white.Bounds = {{-0.5f, -0.5f}, {0.5f, 0.5f}};
}
Atlases::~Atlases() = default;

Atlas* Atlases::Load(const std::string& name, Pixels pixels) {
    // Also finds an atlas that lingers without holders, and so brings it back into use.
    Atlas* atlas = Get(name) ? Get(name) : Read(name);
    // Has to come before `UnloadUnseen`, which would remove a newly read atlas, as it has no
    // holders and no watched sprites yet.
    if (atlas) ++atlas->_holders;
    UnloadUnseen();
    // The set of loaded atlases has changed, so a name that is still missing may be logged once
    // more.
    _missing.clear();
    if (atlas && pixels == Pixels::Ready) KeepReady(*atlas, true);
    return atlas;
}

void Atlases::KeepReady(const Atlas& atlas, bool isOn) {
    for (const auto& page : atlas._pages)
        if (page) PageArray::Get().KeepReady(page->PageNumber(), isOn);
}

Atlas* Atlases::Read(const std::string& name) {
    AtlasEntry entry;
    try {
        const auto text = Files::Get().Read("pictures/" + name + ".json");
        if (!text) throw std::runtime_error("there is no such file");
        // Parsing comes before the atlas joins `_atlases`, so a broken file leaves no half-made
        // entry behind.
        FromJson(*text, entry);
    } catch (const std::runtime_error& error) {
        Log::Error("atlas {}: {}", name, error.what());
        return nullptr;
    }
    Atlas& atlas = *_atlases.emplace_back(std::make_unique<Atlas>());
    atlas.Name = name;
    for (const std::string& page : entry.pages) {
        const std::string pageName = fmt::format("atlas {}: {}", name, page);
        Files::Reader file = Files::Get().ReaderOf("pictures/" + page);
        // A missing page is logged and kept as null, so that the page numbers of the sprites still
        // fit.
        if (!file) Log::Error("{}: there is no such file", pageName);
        atlas._pages.push_back(file ? std::make_unique<Texture>(pageName, std::move(file)) : nullptr);
    }
    // A negative page number turns into a huge one in the cast to `std::size_t`, so the range
    // check catches it too.
    for (const SpriteEntry& from : entry.sprites) {
        // Leaves out sprites whose page is not there, as if the atlas did not list them.
        if (std::size_t(from.page) >= atlas._pages.size() || !atlas._pages[std::size_t(from.page)]) continue;
        Sprite& sprite = *atlas._sprites.emplace_back(std::make_unique<Sprite>());
        sprite.Page = atlas._pages[std::size_t(from.page)].get();
        // The lower bound keeps a density of 0 or less from dividing by zero or mirroring the
        // sprite.
        Fill(sprite, from, std::max(entry.density, 0.001f));
        // The key is a view of the sprite's own `Name`, so that must not change afterwards. Of two
        // sprites with one name in an atlas, `emplace` keeps the first.
        atlas._byName.emplace(sprite.Name, &sprite);
    }
    return &atlas;
}

Atlas* Atlases::Get(std::string_view name) const {
    for (const auto& atlas : _atlases)
        if (atlas->Name == name) return atlas.get();
    return nullptr;
}

void Atlases::Unload(std::string_view name) {
    // Removes the atlas with its last holder at once, even while its sprites are watched.
    std::erase_if(_atlases, [&](const auto& atlas) { return atlas->Name == name && --atlas->_holders <= 0; });
}

void Atlases::UnloadWhenUnseen(std::string_view name) {
    // No longer keeps the atlas's pages ready, even if something still holds its sprites: that may be a closed window,
    // which is not opened again for hours.
    if (Atlas* atlas = Get(name); atlas && --atlas->_holders <= 0) KeepReady(*atlas, false);
    // Looks at every atlas, so others that have lingered until their sprites were no longer
    // watched go now as well.
    UnloadUnseen();
}

void Atlases::UnloadUnseen() {
    const auto isSeen = [](const auto& sprite) { return sprite->IsWatched(); };
    std::erase_if(_atlases, [&](const auto& atlas) {
        return atlas->_holders <= 0 && std::ranges::none_of(atlas->_sprites, isSeen);
    });
}

const Sprite* Atlases::Find(std::string_view name) const {
    for (const auto& atlas : _atlases)
        if (const Sprite* sprite = atlas->Find(name)) return sprite;
    // Comes after the atlases, so a sprite called "white" in one of them is found instead.
    if (name == _white.Name) return &_white;
    if (!_missing.contains(name)) {
        _missing.emplace(name);
        Log::Error("there is no sprite {}", name);
    }
    return nullptr;
}
