/*
 * Turns the parts of a description into a picture in two passes. The first looks up the shape of
 * each part and lets it read its members, which yields a room and a drawing routine; the second
 * runs these routines on a canvas sized by the rooms. Flat parts are painted first, then the
 * solids from back to front. `drawings` and `rooms` share their indexes, so both must grow
 * together.
 */
#include "artkit/kit/kit.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <optional>

#include "artkit/kit/shapes.h"

namespace artkit {

namespace {

// The tables are searched in this order, so a name that stands in two of them gives the shape of
// the earlier one.
Shape FindShape(const std::string& name) {
    for (const Shapes* shapes : {&SolidShapes(), &WorkShapes(), &NatureShapes(), &GardenShapes(), &GroundShapes(),
                                 &LandShapes(), &VehicleShapes(), &FigureShapes()}) {
        if (auto found = shapes->find(name); found != shapes->end()) return found->second;
    }
    throw std::runtime_error(fmt::format("the kit cannot draw '{}'", name));
}

}  // namespace

Picture DrawDescription(const Json& expanded, double density) {
    std::vector<Drawing> drawings;
    std::vector<Room> rooms;
    for (const Json& part : expanded.at("parts")) {
        Members members(part);
        const auto at = part.at("at").get<std::array<double, 3>>();
        drawings.push_back(FindShape(members.Name())(members, {at[0], at[1], at[2]}));
        members.Done();
        rooms.push_back(drawings.back().Fills);
    }
    if (drawings.empty()) throw std::runtime_error("a description without parts draws nothing");

    // The picture has a margin, since outlines, eaves and the soft ends of shadows reach beyond the solids.
    constexpr double Margin = 40;
    Point from{1e9, 1e9}, to{-1e9, -1e9};
    for (const Room& r : rooms) {
        // Tall parts get extra space to the right and below: a height of 3 adds 2.4 cells to the
        // right and 24 paper units below.
        const double height = std::max(0.0, r.To.Z);
        from.X = std::min(from.X, OnPaper(r.From.X, r.To.Y).X - Margin);
        from.Y = std::min(from.Y, OnPaper(r.From.X, r.From.Y, r.To.Z).Y - Margin);
        to.X = std::max(to.X, OnPaper(r.To.X + height * 0.8, r.From.Y).X + Margin);
        to.Y = std::max(to.Y, OnPaper(r.To.X, r.To.Y, r.From.Z).Y + Margin + height * 8);
    }
    // The picture begins at a whole pixel, so that pictures cut in pieces meet exactly.
    for (double* side : {&from.X, &from.Y}) *side = std::floor(*side * density / PaperPerUnit) * PaperPerUnit / density;
    Point pivot;
    std::optional<std::array<int, 2>> footprint;
    if (auto cells = expanded.find("footprint"); cells != expanded.end()) {
        if (!cells->is_array() || cells->size() != 2 || !(*cells)[0].is_number_integer() ||
            !(*cells)[1].is_number_integer()) {
            throw std::runtime_error("'footprint' needs two whole numbers of cells");
        }
        footprint = cells->get<std::array<int, 2>>();
        // Halves may fall inside a cell: a footprint of 3 by 2 has its pivot at (1.5, 1).
        pivot = OnPaper((*footprint)[0] / 2.0, (*footprint)[1] / 2.0);
    }
    Canvas canvas(from, to, density);
    // Flat things lie under everything else, in the order in which the description lists them.
    auto isFlat = [](const Room& room) { return room.To.Z <= room.From.Z; };
    const bool hasGround = std::any_of(rooms.begin(), rooms.end(), isFlat);
    for (std::size_t i = 0; i < rooms.size(); ++i) {
        if (isFlat(rooms[i])) drawings[i].Draw(canvas);
    }
    if (hasGround) canvas.GroundIsDone();
    // The order covers all rooms, so the flat ones turn up again here and are skipped.
    for (std::size_t i : BackToFront(rooms)) {
        if (!isFlat(rooms[i])) drawings[i].Draw(canvas);
    }
    Picture picture = canvas.Finish(pivot);
    picture.Footprint = footprint;
    return picture;
}

}  // namespace artkit
