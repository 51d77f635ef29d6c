#include "artkit/sheet.h"

#include <cairo.h>

#include <algorithm>
#include <cmath>

#include "artkit/kit/canvas.h"
#include "artkit/kit/colour.h"
#include "artkit/png_file.h"
#include "artkit/source_file.h"

namespace artkit {

namespace {

struct Atlas {
    Json List;
    std::vector<Picture> Pages;
};

struct Placed {
    const Atlas* From;
    const Json* Sprite;
    Point At;      // where the sprite's pivot is, in units with y downwards
    double Depth;  // larger is nearer to the viewer
};

void Paste(cairo_t* context, const Placed& placed, double pixelsPerUnit) {
    const auto rect = (*placed.Sprite)["rect"].get<std::array<int, 4>>();
    const auto pivot = (*placed.Sprite)["pivot"].get<std::array<double, 2>>();
    const Picture& page = placed.From->Pages[(*placed.Sprite)["page"].get<std::size_t>()];
    std::vector<std::uint32_t> pixels(std::size_t(rect[2]) * std::size_t(rect[3]));
    for (int y = 0; y < rect[3]; ++y) {
        for (int x = 0; x < rect[2]; ++x) {
            const Pixel& p = page.At(rect[0] + x, rect[1] + y);
            auto part = [&](std::uint8_t value) { return std::uint32_t(value * p.A + 127) / 255; };
            pixels[std::size_t(y) * std::size_t(rect[2]) + std::size_t(x)] =
                std::uint32_t(p.A) << 24 | part(p.R) << 16 | part(p.G) << 8 | part(p.B);
        }
    }
    cairo_surface_t* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(pixels.data()),
                                                                   CAIRO_FORMAT_ARGB32, rect[2], rect[3], rect[2] * 4);
    const double scale = pixelsPerUnit / placed.From->List["density"].get<double>();
    cairo_save(context);
    cairo_translate(context, placed.At.X * pixelsPerUnit - pivot[0] * scale,
                    placed.At.Y * pixelsPerUnit - pivot[1] * scale);
    cairo_scale(context, scale, scale);
    cairo_set_source_surface(context, surface, 0, 0);
    cairo_pattern_set_filter(cairo_get_source(context), CAIRO_FILTER_GOOD);
    if (placed.Sprite->value("tile", false)) {  // tiles go on a little beyond their edge, as they do on their page
        cairo_pattern_set_extend(cairo_get_source(context), CAIRO_EXTEND_PAD);
        cairo_rectangle(context, -1, -1, rect[2] + 2, rect[3] + 2);
        cairo_fill(context);
    } else {
        cairo_paint(context);
    }
    cairo_restore(context);
    cairo_surface_destroy(surface);
}

}  // namespace

void DrawSheet(const std::filesystem::path& content, const std::filesystem::path& sceneFile,
               const std::filesystem::path& picture) {
    const Json scene = ParseJson(sceneFile, ReadFile(sceneFile));
    std::vector<Atlas> atlases;
    for (const auto& entry : std::filesystem::directory_iterator(content / "pictures")) {
        if (entry.path().extension() != ".json") continue;
        Atlas atlas{ParseJson(entry.path(), ReadFile(entry.path())), {}};
        for (const Json& page : atlas.List["pages"]) {
            atlas.Pages.push_back(DecodePng(content / "pictures" / page.get<std::string>()));
        }
        atlases.push_back(std::move(atlas));
    }
    auto place = [&](const std::string& name, double x, double y) {
        for (const Atlas& atlas : atlases) {
            for (const Json& sprite : atlas.List["sprites"]) {
                if (sprite["name"] != name) continue;
                const auto cells = sprite.value("footprint", std::array<double, 2>{});
                const double cx = x + cells[0] / 2, cy = y + cells[1] / 2;
                return Placed{&atlas, &sprite, OnPaper(cx, cy) * (1 / PaperPerUnit), cx + cy};
            }
        }
        throw SourceError(sceneFile, "there is no sprite '" + name + "'");
    };
    auto placeAll = [&](const char* list) {
        std::vector<Placed> sprites;
        for (const Json& entry : scene.value(list, Json::array()))
            sprites.push_back(place(entry.at(0), entry.at(1), entry.at(2)));
        return sprites;
    };

    const auto size = scene.value("size", std::array<int, 2>{1280, 720});
    const auto look = scene.value("look", std::array<double, 2>{});
    const double pixelsPerUnit = scene.value("pixelsPerUnit", 60.0);
    Surface surface(size[0], size[1]);
    cairo_t* context = surface.Context();
    const Point middle = OnPaper(look[0], look[1]) * (1 / PaperPerUnit);
    if (const auto colour = scene.value("colour", std::string()); !colour.empty()) {
        const Colour ground = Colour::Parse(colour);
        cairo_set_source_rgb(context, ground.R, ground.G, ground.B);
        cairo_paint(context);
    }
    cairo_translate(context, size[0] / 2.0 - middle.X * pixelsPerUnit, size[1] / 2.0 - middle.Y * pixelsPerUnit);

    if (const auto name = scene.value("backdrop", std::string()); !name.empty()) {
        Placed tile = place(name, 0, 0);
        const double density = tile.From->List["density"];
        const double width = (*tile.Sprite)["rect"][2].get<double>() / density,
                     height = (*tile.Sprite)["rect"][3].get<double>() / density;
        const Point reach{size[0] / pixelsPerUnit / 2 + width, size[1] / pixelsPerUnit / 2 + height};
        for (double y = std::floor((middle.Y - reach.Y) / height) * height; y < middle.Y + reach.Y; y += height) {
            for (double x = std::floor((middle.X - reach.X) / width) * width; x < middle.X + reach.X; x += width) {
                tile.At = {x, y};
                Paste(context, tile, pixelsPerUnit);
            }
        }
    }
    for (const Placed& sprite : placeAll("under")) Paste(context, sprite, pixelsPerUnit);
    std::vector<Placed> sprites = placeAll("sprites");
    std::stable_sort(sprites.begin(), sprites.end(),
                     [](const Placed& a, const Placed& b) { return a.Depth < b.Depth; });
    for (const Placed& sprite : sprites) Paste(context, sprite, pixelsPerUnit);

    // Draws what the scene file lists under "all": whole atlases in rows, to see every picture of a kind beside the
    // others. With "frames", moving things show only their first frame.
    Point pen{0, 0};  // where the next sprite goes, in pixels of the sheet
    double rowHeight = 0;
    cairo_identity_matrix(context);
    for (const Json& group : scene.value("all", Json::array())) {
        const auto atlas = std::find_if(atlases.begin(), atlases.end(),
                                        [&](const Atlas& a) { return a.List["name"] == group.at("atlas"); });
        if (atlas == atlases.end()) throw SourceError(sceneFile, "there is no atlas " + group.at("atlas").dump());
        const double scale = group.value("pixelsPerUnit", pixelsPerUnit) / atlas->List["density"].get<double>();
        for (const Json& sprite : atlas->List["sprites"]) {
            const std::string name = sprite["name"];
            const std::size_t frame = name.find_last_not_of("0123456789");
            if (group.value("frames", false) && frame + 1 < name.size() && name[frame] == '_' &&
                name.substr(frame) != "_0")
                continue;
            const double width = sprite["rect"][2].get<double>() * scale,
                         height = sprite["rect"][3].get<double>() * scale;
            if (pen.X + width + 6 > size[0]) pen = {0, pen.Y + rowHeight + 6}, rowHeight = 0;
            const Point pivot{sprite["pivot"][0].get<double>() * scale, sprite["pivot"][1].get<double>() * scale};
            const Placed placed{&*atlas, &sprite,
                                (pen + Point{3, 3} + pivot) * (1 / (scale * atlas->List["density"].get<double>())), 0};
            Paste(context, placed, scale * atlas->List["density"].get<double>());
            pen.X += width + 6;
            rowHeight = std::max(rowHeight, height);
        }
        pen = {0, pen.Y + rowHeight + 10}, rowHeight = 0;
    }
    WriteFile(picture, EncodePng(surface.ToPicture()));
}

}  // namespace artkit
