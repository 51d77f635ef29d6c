#include <algorithm>
#include <cstring>
#include <optional>
#include <stdexcept>

#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "engine/core/text/utf8.h"
#include "engine/render/gl/page_array.h"
#include "engine/render/text.h"
#include "engine/render/text/text_builder.h"

namespace {
/// How many layouts of texts are kept. Texts whose hashes fall into one group share a few places; the layout unused for
/// the longest time goes first. Texts on the screen keep theirs anyway.
constexpr std::size_t Groups = 128, PlacesEach = 8;

std::size_t HashOf(std::string_view text, const TextStyle& style, Vec2 box) {
    std::size_t hash = std::hash<std::string_view>()(text);
    const auto add = [&](std::uint32_t value) {
        hash = (hash ^ value) * 0x9e3779b97f4a7c15u;
        hash ^= hash >> 29;
    };
    for (float value : {style.Size, box.x, box.y}) {
        std::uint32_t bits;
        std::memcpy(&bits, &value, sizeof bits);
        add(bits);
    }
    add(style.Fill.Packed());
    return hash;
}

std::unique_ptr<Typeface> LoadTypeface() {
    for (const char* name : {"fonts/main.otf", "fonts/main.ttf"}) {
        if (auto data = Files::Exists() ? Files::Get().Read(name) : std::nullopt) {
            try {
                return std::make_unique<Typeface>(std::move(*data));
            } catch (const std::runtime_error& error) {
                Log::Error("font {}: {}", name, error.what());
                return nullptr;
            }
        }
    }
    Log::Error("there is no font fonts/main.otf: texts stay empty");
    return nullptr;
}
}  // namespace

struct Fonts::Data {
    struct Kept {
        std::size_t hash = 0;
        std::string text;
        TextStyle style;
        Vec2 box{0, 0};
        std::uint64_t lastUse = 0;
        std::shared_ptr<TextLayout> layout;
    };

    std::unique_ptr<Typeface> typeface = LoadTypeface();
    std::optional<TextBuilder> builder;
    std::vector<Kept> kept{Groups * PlacesEach};
    std::uint64_t uses = 0;

    Data() {
        if (!typeface) return;
        builder.emplace(*typeface);
        builder->Warm();
    }
};

Fonts::Fonts() : _data(std::make_unique<Data>()) {}
Fonts::~Fonts() = default;

std::shared_ptr<const TextLayout> Fonts::Layout(std::string_view text, const TextStyle& style, Vec2 box) {
    const std::size_t hash = HashOf(text, style, box);
    Data::Kept* const group = &_data->kept[hash % Groups * PlacesEach];
    Data::Kept* place = group;
    for (Data::Kept* kept = group; kept != group + PlacesEach; ++kept) {
        if (kept->layout && kept->hash == hash && kept->text == text && kept->style == style && kept->box == box) {
            kept->lastUse = ++_data->uses;
            return kept->layout;
        }
        if (kept->lastUse < place->lastUse) place = kept;
    }
    // Reuses the memory of the old layout, unless a text on the screen still shows it.
    if (!place->layout || place->layout.use_count() > 1) place->layout = std::make_shared<TextLayout>();
    const bool isWhole = !_data->builder || _data->builder->Build(text, style, box, *place->layout);
    // A layout without letters (no graphics device) or without pictures (no atlas yet) is not kept: it may be whole
    // next time.
    if (!isWhole || !PageArray::Exists()) return std::exchange(place->layout, nullptr);
    place->hash = hash;
    place->text = text;
    place->style = style;
    place->box = box;
    place->lastUse = ++_data->uses;
    return place->layout;
}

bool Fonts::CanShow(std::string_view text) const {
    return !_data->typeface || std::ranges::all_of(_data->typeface->Shape(CleanUtf8(text)),
                                                   [](const auto& letter) { return letter.Glyph != 0; });
}

std::string Fonts::WithoutTags(std::string_view text) {
    std::string safe;
    for (char c : text) {
        safe += c;
        if (c == '<') safe += "\u200b";  // a blank without width: no tag begins with it
    }
    return safe;
}
