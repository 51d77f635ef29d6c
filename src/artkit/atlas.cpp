/*
 * Draws the sprites of an atlas, packs them onto pages, and writes the pages with a JSON list of
 * where each picture lies. Drawing, copying to pages and writing run in parallel, while the steps
 * between them run in source order and join the results by index. A sprite that fails is reported
 * in `errors` and the rest go on, but a page that cannot be written ends the build with an
 * exception.
 */
#include "artkit/atlas.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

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
        picture = DrawDescription(sprite.Description, atlas.Density * sprite.Zoom);
    } else {
        picture = DrawSvg(sprite.Svg, atlas.Density);
        picture.PivotX = picture.Width / 2.0;
        picture.PivotY = picture.Height / 2.0;
    }
    Members settings(sprite.Settings, "the sprite's entry in atlas.json");
    // The setting is in units and the picture's pivot in pixels, so the default is divided by the
    // density and multiplied back. At density 2, a drawing 100 px wide has its default pivot at 50
    // px, which is 25 units.
    const auto pivot = settings.Numbers("pivot", {picture.PivotX / atlas.Density, picture.PivotY / atlas.Density});
    picture.PivotX = pivot[0] * atlas.Density;
    picture.PivotY = pivot[1] * atlas.Density;
    const auto border = settings.Numbers("border", {0, 0, 0, 0});
    const bool tile = settings.Flag("tile", false);
    // The value is not used here, since `BuildAtlas` reads it itself; the call only tells
    // `settings` of the member before `Done`.
    settings.Whole("cut", 0);
    settings.Done();
    // The first and third borders share the width, the second and fourth the height. Two borders
    // of 20 units at density 2 need at least 80 px.
    if ((border[0] + border[2]) * atlas.Density > picture.Width ||
        (border[1] + border[3]) * atlas.Density > picture.Height) {
        throw std::runtime_error("the borders are larger than the picture");
    }
    // Pictures of the interface keep their empty edges, which are part of how they sit in their rectangles.
    return atlas.IsWorld && !tile && !sprite.Settings.contains("cut") ? Trimmed(picture) : picture;
}

/// A picture for an atlas page, with the name by which the game knows it.
struct Piece {
    std::string Name;
    Picture Image;
};

/// Cuts a picture that is too large for a page, like a whole world's land, into squares NAME_COLUMN_ROW, edge to edge.
/// All keep the picture's pivot, so the game puts them at the same place. Empty squares are left out.
std::vector<Piece> Cut(const std::string& name, const Picture& picture, int side) {
    std::vector<Piece> pieces;
    for (int top = 0; top < picture.Height; top += side) {
        for (int left = 0; left < picture.Width; left += side) {
            // The last column and row may be smaller: a width of 5000 with a side of 2000 gives
            // 2000, 2000 and 1000.
            Picture square(std::min(side, picture.Width - left), std::min(side, picture.Height - top));
            for (int y = 0; y < square.Height; ++y)
                std::copy_n(&picture.At(left, top + y), square.Width, &square.At(0, y));
            // Counts the pivot from the square's own corner, so it may lie outside the square:
            // 2500 becomes 500 in the square that begins at 2000, and -1500 in the one at 4000.
            square.PivotX = picture.PivotX - left;
            square.PivotY = picture.PivotY - top;
            square = Trimmed(square);
            // Names come from the place in the grid, so squares left out leave gaps in the
            // numbers.
            if (square.Width > 1 && square.Height > 1)
                pieces.push_back({fmt::format("{}_{}_{}", name, left / side, top / side), std::move(square)});
        }
    }
    return pieces;
}

double Rounded(double px) {
    return std::round(px * 100) / 100;
}

}  // namespace

// `Task` in the content builder skips an atlas whose digest is unchanged, so a new field that
// affects the pictures must be added here. `File` and `Offset` only serve error messages and are
// left out.
std::string AtlasSource::Digest() const {
    artkit::Digest digest;
    digest.Add(Name).Add(fmt::format("{} {} {} {}", Density, Scale, Padding, IsWorld));
    for (const SpriteSource& s : Sprites)
        digest.Add(s.Name).Add(s.Svg).Add(s.Description.dump()).Add(s.Settings.dump()).Add(fmt::format("{}", s.Zoom));
    return digest.Text();
}

std::vector<std::string> BuildAtlas(const AtlasSource& source, const std::filesystem::path& out, bool onlyWhole,
                                    std::vector<std::string>& errors) {
    // Each thread writes only to the slot of its own sprite, which needs no lock and keeps the
    // order independent of timing.
    std::vector<std::vector<Piece>> drawn(source.Sprites.size());
    std::vector<std::string> problems(source.Sprites.size());
    ParallelFor(drawn.size(), [&](std::size_t i) {
        const SpriteSource& sprite = source.Sprites[i];
        try {
            Picture picture = DrawSprite(sprite, source);
            if (const int side = sprite.Settings.value("cut", 0); side > 0)
                drawn[i] = Cut(sprite.Name, picture, side);
            else
                drawn[i].push_back({sprite.Name, std::move(picture)});
            for (const Piece& piece : drawn[i]) {
                // Padding counts on both sides: with 8 px, a piece may be at most 2032 px wide or
                // high.
                if (piece.Image.Width + 2 * source.Padding > PageSize ||
                    piece.Image.Height + 2 * source.Padding > PageSize) {
                    throw std::runtime_error(fmt::format("{} x {} px are too large for a page of {}", piece.Image.Width,
                                                         piece.Image.Height, PageSize));
                }
            }
        } catch (const std::exception& error) {
            // Drops squares already cut, so that a sprite is either whole or absent.
            drawn[i].clear();
            std::string text =
                sprite.Svg.empty() && std::filesystem::exists(sprite.File) ? ReadFile(sprite.File) : sprite.Svg;
            problems[i] = SourceError(sprite.File, text, sprite.Offset, sprite.Name + ": " + error.what()).what();
        }
    });
    // Points into `source.Sprites` and `drawn`, so neither may change until the list is made.
    struct Good {
        const SpriteSource* From;
        const Piece* Drawn;
    };
    std::vector<Good> good;
    std::vector<Size> sizes;
    for (std::size_t i = 0; i < drawn.size(); ++i) {
        if (!problems[i].empty()) errors.push_back(problems[i]);
        for (const Piece& piece : drawn[i]) {
            good.push_back({&source.Sprites[i], &piece});
            sizes.push_back({piece.Image.Width, piece.Image.Height});
        }
    }

    // Returns before anything is written, so the files of an earlier build stay; the content
    // builder takes the empty result as a sign to keep them.
    if (onlyWhole && !errors.empty()) return {};

    // Places come in the order of `sizes`, so the index `k` below fits both `good` and
    // `packing.Places`.
    const Packing packing = Pack(sizes, PageSize, source.Padding);
    std::vector<Picture> pages;
    // Rounds heights up to a multiple of 64, at most a full page: 130 becomes 192.
    for (int height : packing.PageHeights) pages.emplace_back(PageSize, std::min(PageSize, (height + 63) / 64 * 64));
    const auto isTile = [](const Good& sprite) { return sprite.From->Settings.value("tile", false); };
    const auto isCut = [](const Good& sprite) { return sprite.From->Settings.value("cut", 0) > 0; };
    ParallelFor(good.size(), [&](std::size_t k) {  // threads may share a page: every picture writes its own pixels only
        const Packed& place = packing.Places[k];
        PlaceOnPage(good[k].Drawn->Image, pages[std::size_t(place.Page)], place.X, place.Y, source.Padding / 2,
                    isTile(good[k]) || isCut(good[k]));
    });
    // A sprite shown larger has fewer pixels per unit: density 2 at scale 4 gives 0.5. The empty
    // `pages` holds its position in the ordered list until the names are known.
    nlohmann::ordered_json list = {
        {"name", source.Name}, {"pages", Json::array()}, {"density", source.Density / source.Scale}};
    list["sprites"] = Json::array();
    for (std::size_t k = 0; k < good.size(); ++k) {
        const Picture& picture = good[k].Drawn->Image;
        const Json& settings = good[k].From->Settings;
        const Packed& place = packing.Places[k];
        nlohmann::ordered_json entry = {{"name", good[k].Drawn->Name}, {"page", place.Page}};
        entry["rect"] = {place.X, place.Y, picture.Width, picture.Height};
        entry["pivot"] = {Rounded(picture.PivotX), Rounded(picture.PivotY)};
        if (auto border = settings.find("border"); border != settings.end()) {
            entry["border"] = Json::array();
            // Settings give borders in units, but the list has whole pixels: 2.5 at density 2
            // becomes 5.
            for (double side : *border) entry["border"].push_back(std::lround(side * source.Density));
        }
        if (isTile(good[k])) entry["tile"] = true;
        if (picture.Footprint) entry["footprint"] = *picture.Footprint;
        if (source.IsWorld && !isTile(good[k]) && !isCut(good[k])) entry["outline"] = TapOutline(picture);
        list["sprites"].push_back(std::move(entry));
    }

    // Write the files: the pages first, and the list that names them last.
    std::vector<std::string> files(pages.size());
    for (std::size_t i = 0; i < pages.size(); ++i) {
        list["pages"].push_back(fmt::format("{}_{}.png", source.Name, i));
        files[i] = fmt::format("pictures/{}_{}.png", source.Name, i);
    }
    // Failures wait in a slot per page until all threads are done. The first is then thrown before
    // the list is written, so no new list names a page that failed.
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
