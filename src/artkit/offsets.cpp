#include "artkit/offsets.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "artkit/kit/geometry.h"
#include "artkit/source_file.h"

namespace artkit {

namespace fs = std::filesystem;

namespace {

constexpr const char* Model = "models/IsometricOffsetsDataModel.json";
constexpr const char* Computed = "offsets.json";  // without exceptions, for the units constructor's server
constexpr const char* List = "_isometricOffsetsData";

constexpr double BubbleHeight = 0.88;  // share of the picture's height: bubbles overlap the roof a little
constexpr double LowestBubble = 0.45;  // in units, so that a bubble never hides a small thing

double ToThousandths(double value) {
    return std::round(value * 1000) / 1000 + 0.0;  // + 0 turns -0 into 0
}

Json Place(const Json& sprite, double density) {
    // Measures from the far corner of the building's cells, its place on the map. Cells come in blocks of 2 x 2.
    const auto cells = sprite["footprint"].get<std::array<int, 2>>();
    const double wide = (cells[0] + 1) / 2 * 2, deep = (cells[1] + 1) / 2 * 2;
    const Point middle = OnPaper(wide / 2, deep / 2) * (1 / PaperPerUnit);
    const double top = sprite["pivot"][1].get<double>() / density;
    const double x = ToThousandths(middle.X), y = Rounded(-middle.Y);
    const double bubble = ToThousandths(-middle.Y + std::max(LowestBubble, top * BubbleHeight));
    return {
        {"SpriteName", sprite["name"]}, {"Notification", {{"x", x}, {"y", bubble}}}, {"Sprite", {{"x", x}, {"y", y}}}};
}

}  // namespace

void WriteOffsets(const fs::path& source, const fs::path& built) {
    std::map<std::string, Json> rows;
    for (const auto& entry : fs::directory_iterator(built / "pictures")) {
        const std::string name = entry.path().filename().string();
        if (name.find("(IM)") == std::string::npos || entry.path().extension() != ".json") continue;
        const Json atlas = ParseJson(entry.path(), ReadFile(entry.path()));
        for (const Json& sprite : atlas["sprites"])
            if (sprite.contains("footprint")) rows[sprite["name"]] = Place(sprite, atlas["density"]);
    }
    const auto write = [&](const char* file) {
        Json list = Json::array();
        for (const auto& [name, row] : rows) list.push_back(row);
        const std::string text = Json{{List, std::move(list)}}.dump();
        if (!fs::exists(built / file) || ReadFile(built / file) != text) WriteFile(built / file, text);
    };
    write(Computed);
    if (fs::exists(source / Model)) {
        const Json own = ParseJson(source / Model, ReadFile(source / Model));
        for (const Json& row : own.at(List)) rows[row.at("SpriteName")] = row;
    }
    write(Model);
}

}  // namespace artkit
