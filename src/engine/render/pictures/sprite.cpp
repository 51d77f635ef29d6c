#include "engine/render/pictures/sprite.h"

#include <algorithm>

#include "engine/assets/files.h"
#include "engine/core/fields.h"
#include "engine/core/log.h"
#include "engine/render/pictures/page_files.h"

namespace {
/// What an atlas's file holds, in pixels from the page's or the sprite's upper left corner.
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
    const auto toUnits = [&](Vec2 pixel) { return Vec2{pixel.x - entry.pivot.x, entry.pivot.y - pixel.y} / density; };
    sprite.Name = entry.name;
    sprite.Uv = {sprite.Page->UvOf({corner.x, corner.y + size.y}), sprite.Page->UvOf({corner.x + size.x, corner.y})};
    sprite.Bounds = {toUnits({0, size.y}), toUnits({size.x, 0})};
    sprite.Border = glm::vec4{entry.border.x, entry.border.w, entry.border.z, entry.border.y} / density;
    sprite.Footprint = entry.footprint;
    for (const Vec2 point : entry.outline) sprite.Outline.push_back(toUnits(point));
}
}  // namespace

const Sprite* Atlas::Find(std::string_view name) const {
    const auto found = _byName.find(name);
    return found == _byName.end() ? nullptr : found->second;
}

Atlases::Atlases() : _whitePage(Texture::Use::Page, {0, 0}) {
    _white.Name = "white";
    _white.Page = &_whitePage;
    _white.Uv = {{2, 2}, {2, 2}};  // beside every page: the shaders see white there
    _white.Bounds = {{-0.5f, -0.5f}, {0.5f, 0.5f}};
}
Atlases::~Atlases() = default;

std::vector<Atlas*> Atlases::Load(const std::vector<std::string>& names) {
    struct Loading {
        AtlasEntry entry;
        std::size_t firstPage = 0;
        bool isGood = false;
    };
    std::vector<Loading> loading(names.size());
    std::vector<PageFile> files;
    for (std::size_t i = 0; i < names.size(); ++i) {
        if (Get(names[i])) continue;
        const auto text = Files::Get().Read("pictures/" + names[i] + ".json");
        if (!text) {
            Log::Error("atlas {}: there is no such file", names[i]);
            continue;
        }
        try {
            FromJson(*text, loading[i].entry);
            loading[i].firstPage = files.size();
            for (const std::string& page : loading[i].entry.pages) files.push_back({"pictures/" + page, nullptr, ""});
            loading[i].isGood = true;
        } catch (const JsonError& error) {
            Log::Error("atlas {}: {}", names[i], error.what());
        }
    }
    if (!files.empty()) ReadPages(files);

    std::vector<Atlas*> loaded;
    for (std::size_t i = 0; i < names.size(); ++i) {
        const AtlasEntry& entry = loading[i].entry;
        if (!loading[i].isGood || Get(names[i])) {
            loaded.push_back(Get(names[i]));
            continue;
        }
        auto atlas = std::make_unique<Atlas>();
        atlas->Name = names[i];
        for (std::size_t page = 0; page < entry.pages.size(); ++page) {
            PageFile& file = files[loading[i].firstPage + page];
            if (!file.Page) Log::Error("atlas {}: {}: {}", names[i], entry.pages[page], file.Error);
            atlas->_pages.push_back(std::move(file.Page));
        }
        for (const SpriteEntry& from : entry.sprites) {
            // Sprites of a page that is broken are missing, as if the atlas did not list them.
            if (from.page < 0 || std::size_t(from.page) >= atlas->_pages.size() ||
                !atlas->_pages[std::size_t(from.page)])
                continue;
            Sprite& sprite = *atlas->_sprites.emplace_back(std::make_unique<Sprite>());
            sprite.Page = atlas->_pages[std::size_t(from.page)].get();
            Fill(sprite, from, std::max(entry.density, 0.001f));
            atlas->_byName.emplace(sprite.Name, &sprite);
        }
        loaded.push_back(_atlases.emplace_back(std::move(atlas)).get());
    }
    for (Atlas* atlas : loaded)
        if (atlas) ++atlas->_holders;
    UnloadUnseen();
    _missing.clear();
    return loaded;
}

Atlas* Atlases::Get(std::string_view name) const {
    for (const auto& atlas : _atlases)
        if (atlas->Name == name) return atlas.get();
    return nullptr;
}

void Atlases::Unload(std::string_view name) {
    std::erase_if(_atlases, [&](const auto& atlas) { return atlas->Name == name && --atlas->_holders <= 0; });
}

void Atlases::UnloadWhenUnseen(std::string_view name) {
    if (Atlas* atlas = Get(name)) --atlas->_holders;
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
    if (name == _white.Name) return &_white;
    if (!_missing.contains(name)) {
        _missing.emplace(name);
        Log::Warning("there is no sprite {}", name);
    }
    return nullptr;
}
