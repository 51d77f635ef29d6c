#include "artkit/atlas.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "artkit/kit/kit.h"
#include "artkit/packer.h"
#include "artkit/parallel.h"
#include "artkit/picture.h"
#include "artkit/png_file.h"
#include "artkit/svg.h"

namespace artkit {

namespace {

constexpr int PageSize = 2048;

Picture DrawSprite(const SpriteSource& sprite, const AtlasSource& atlas) {
    Picture picture;
    if (sprite.Svg.empty()) {
        picture = DrawDescription(sprite.Description, atlas.Density);
    } else {
        picture = DrawSvg(sprite.Svg, atlas.Density);
        picture.PivotX = picture.Width / 2.0;
        picture.PivotY = picture.Height / 2.0;
    }
    Members settings(sprite.Settings, "the sprite's entry in atlas.json");
    const auto pivot = settings.Numbers("pivot", {picture.PivotX / atlas.Density, picture.PivotY / atlas.Density});
    picture.PivotX = pivot[0] * atlas.Density;
    picture.PivotY = pivot[1] * atlas.Density;
    const auto border = settings.Numbers("border", {0, 0, 0, 0});
    const bool tile = settings.Flag("tile", false);
    settings.Done();
    if ((border[0] + border[2]) * atlas.Density > picture.Width ||
        (border[1] + border[3]) * atlas.Density > picture.Height) {
        throw std::runtime_error("the borders are larger than the picture");
    }
    // Interface pieces keep their empty edges: they are part of how the piece sits in its rectangle.
    return atlas.IsWorld && !tile ? Trimmed(picture) : picture;
}

double Rounded(double px) {
    return std::round(px * 100) / 100;
}

}  // namespace

std::string AtlasSource::Digest() const {
    artkit::Digest digest;
    digest.Add(Name).Add(fmt::format("{} {} {}", Density, Padding, IsWorld));
    for (const SpriteSource& s : Sprites)
        digest.Add(s.Name).Add(s.Svg).Add(s.Description.dump()).Add(s.Settings.dump());
    return digest.Text();
}

std::vector<std::string> BuildAtlas(const AtlasSource& source, const std::filesystem::path& out, bool onlyWhole,
                                    std::vector<std::string>& errors) {
    // Draw.
    std::vector<std::optional<Picture>> drawn(source.Sprites.size());
    std::vector<std::string> problems(source.Sprites.size());
    ParallelFor(drawn.size(), [&](std::size_t i) {
        const SpriteSource& sprite = source.Sprites[i];
        try {
            drawn[i] = DrawSprite(sprite, source);
            if (drawn[i]->Width + 2 * source.Padding > PageSize || drawn[i]->Height + 2 * source.Padding > PageSize) {
                throw std::runtime_error(fmt::format("{} x {} px are too large for a page of {}", drawn[i]->Width,
                                                     drawn[i]->Height, PageSize));
            }
        } catch (const std::exception& error) {
            drawn[i].reset();
            std::string text =
                sprite.Svg.empty() && std::filesystem::exists(sprite.File) ? ReadFile(sprite.File) : sprite.Svg;
            problems[i] = SourceError(sprite.File, text, sprite.Offset, sprite.Name + ": " + error.what()).what();
        }
    });
    std::vector<std::size_t> good;
    std::vector<Size> sizes;
    for (std::size_t i = 0; i < drawn.size(); ++i) {
        if (!drawn[i]) {
            errors.push_back(problems[i]);
            continue;
        }
        good.push_back(i);
        sizes.push_back({drawn[i]->Width, drawn[i]->Height});
    }

    if (onlyWhole && !errors.empty()) return {};

    // Pack.
    const Packing packing = Pack(sizes, PageSize, source.Padding);
    std::vector<Picture> pages;
    for (int height : packing.PageHeights) pages.emplace_back(PageSize, std::min(PageSize, (height + 63) / 64 * 64));
    ParallelFor(good.size(), [&](std::size_t k) {  // every picture writes its own pixels only
        const Packed& place = packing.Places[k];
        const bool tile = source.Sprites[good[k]].Settings.value("tile", false);
        PlaceOnPage(*drawn[good[k]], pages[std::size_t(place.Page)], place.X, place.Y, source.Padding / 2, tile);
    });
    nlohmann::ordered_json list = {{"name", source.Name}, {"pages", Json::array()}, {"density", source.Density}};
    list["sprites"] = Json::array();
    for (std::size_t k = 0; k < good.size(); ++k) {
        const Picture& picture = *drawn[good[k]];
        const SpriteSource& sprite = source.Sprites[good[k]];
        const Packed& place = packing.Places[k];
        const bool tile = sprite.Settings.value("tile", false);
        nlohmann::ordered_json entry = {{"name", sprite.Name}, {"page", place.Page}};
        entry["rect"] = {place.X, place.Y, picture.Width, picture.Height};
        entry["pivot"] = {Rounded(picture.PivotX), Rounded(picture.PivotY)};
        if (auto border = sprite.Settings.find("border"); border != sprite.Settings.end()) {
            entry["border"] = Json::array();
            for (double side : *border) entry["border"].push_back(std::lround(side * source.Density));
        }
        if (tile) entry["tile"] = true;
        if (picture.Footprint) entry["footprint"] = *picture.Footprint;
        if (source.IsWorld && !tile) entry["outline"] = TapOutline(picture);
        list["sprites"].push_back(std::move(entry));
    }

    // Write: the pages first, and the list that names them last.
    std::vector<std::string> files(pages.size());
    for (std::size_t i = 0; i < pages.size(); ++i) {
        list["pages"].push_back(fmt::format("{}_{}.png", source.Name, i));
        files[i] = fmt::format("pictures/{}_{}.png", source.Name, i);
    }
    std::vector<std::string> failures(pages.size());
    ParallelFor(pages.size(), [&](std::size_t i) {
        try {
            WriteFile(out / files[i], EncodePng(pages[i]));
        } catch (const std::exception& error) {
            failures[i] = error.what();
        }
    });
    for (std::string& failure : failures) {
        if (!failure.empty()) throw std::runtime_error(failure);
    }
    files.push_back("pictures/" + source.Name + ".json");
    WriteFile(out / files.back(), list.dump() + "\n");
    return files;
}

}  // namespace artkit
