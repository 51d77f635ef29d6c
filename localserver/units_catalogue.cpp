#include "localserver/units_catalogue.h"

#include <fmt/format.h>

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/assets/data_file.h"
#include "gamedata/import/design_export.h"
#include "gamedata/import/json_parser_helper.h"

namespace {

using namespace UnitsConstructor;
using namespace JsonParserHelper;

constexpr std::size_t PlantStages = 5;

class CatalogueReader {
public:
    CatalogueReader(const std::filesystem::path& sources, const std::vector<CompositionData>& compositions)
        : _design(DesignExport::ReadFolder(sources / "design"), _errors),
          _texts(ParseJson(DataFile::Read(sources / "texts/en.json").value_or("{}"))),
          _compositions(compositions) {}

    ConvertedData Read() {
        const Json* storage = _design.Section("storage");
        if (!storage) throw JsonError("the design data has no storage");
        for (const auto& [sid, row] : storage->items())
            if (isEnabled(row) && row.contains("Area") && !parseString(row, "View").empty()) Add(row);
        std::ranges::sort(_catalogue.Units, {}, &FullUnitData::Sid);
        std::ranges::sort(_catalogue.Sections, {}, &SectionNamesData::Key);
        return std::move(_catalogue);
    }

private:
    void Add(const Json& row) {
        FullUnitData unit;
        unit.StoreSectionId = ParseInt(row, "market");
        unit.Sid = ParseInt(row, "ID");
        unit.Title = _texts.value(parseString(row, "Title"), parseString(row, "Title"));
        unit.TypeName = parseString(row, "type");
        unit.Preview = parseString(row, "Preview");
        FromJson(row.at("Area"), unit.Size);

        const bool isField = unit.TypeName == ViewUnitData::Field;
        unit.Levels.push_back({0, parseString(row, "View"), {}, {}});
        const auto levels = row.find("devel");
        if (levels == row.end()) unit.Levels.push_back(ReadLevel(row, 1, isField));
        for (int id = 1; levels != row.end() && id <= int(levels->size()); ++id)
            unit.Levels.push_back(ReadLevel(levels->at(std::to_string(id)), id, isField));

        AddType(ShopUnitSection(unit.StoreSectionId), unit.TypeName);
        _catalogue.Units.push_back(std::move(unit));
    }

    LevelData ReadLevel(const Json& row, int id, bool isField) const {
        LevelData level{id, parseString(row, "View"), {}, {}};
        if (const auto names = row.find("Animation"); names != row.end()) FromJson(*names, level.Animation);
        if (isField) level.PlantData = StagesOf(CropOf(row));
        return level;
    }

    /// Fields grow what their recipe looks like.
    std::string CropOf(const Json& level) const {
        const auto recipes = level.find("craft");
        if (recipes == level.end() || recipes->empty()) return {};
        const Json& recipe = recipes->is_array() ? recipes->front() : *recipes;
        const std::string id = recipe.is_string() ? recipe.get<std::string>() : recipe.dump();
        const Json& root = _design.Root();
        const Json* crafting = Member(Member(&root, "crafting"), id);
        const Json* plant = crafting ? Member(Member(&root, "storage"), parseString(*crafting, "visual")) : nullptr;
        return plant ? parseString(*plant, "View") : "";
    }
    static const Json* Member(const Json* object, const std::string& name) {
        const auto found = object && object->is_object() ? object->find(name) : Json::const_iterator();
        return object && object->is_object() && found != object->end() ? &*found : nullptr;
    }

    /// As the game finds them; those that are missing are empty and have the names under which it would.
    std::vector<CompositionData> StagesOf(const std::string& crop) const {
        std::vector<CompositionData> stages;
        if (crop.empty()) return stages;
        for (const CompositionData& composition : _compositions)
            if (composition.Name.find(crop + "_") != std::string::npos) stages.push_back(composition);
        for (std::size_t stage = 1; stage <= PlantStages && stages.size() < PlantStages; ++stage) {
            const std::string name = fmt::format("{}_{}", crop, stage);
            if (std::ranges::find(stages, name, &CompositionData::Name) == stages.end()) stages.push_back({name, {}});
        }
        std::ranges::stable_sort(stages, {}, &CompositionData::Name);
        return stages;
    }

    void AddType(ShopUnitSection section, const std::string& type) {
        const auto add = [&](std::vector<std::string>& types) {
            if (!std::ranges::count(types, type)) types.push_back(type);
        };
        add(_catalogue.AllTypes);
        auto place = std::ranges::find(_catalogue.Sections, section, &SectionNamesData::Key);
        if (place == _catalogue.Sections.end())
            place = _catalogue.Sections.insert(_catalogue.Sections.end(), {section, {}});
        add(place->Types);
    }

    std::vector<std::string> _errors;  // the content build tells of them
    const DesignExport _design;
    const Json _texts;
    const std::vector<CompositionData>& _compositions;
    ConvertedData _catalogue;
};

}  // namespace

UnitsConstructor::ConvertedData ReadUnitsCatalogue(const std::filesystem::path& sources,
                                                   const std::vector<CompositionData>& compositions) {
    return CatalogueReader(sources, compositions).Read();
}
