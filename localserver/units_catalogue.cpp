/*
 * Builds the units constructor's catalogue from the design data, the English texts and the known
 * compositions. `Read` goes through the storage rows, and `Add` turns each enabled one that stands
 * on the map into a unit with its levels, and notes its type under its shop section. For fields,
 * each level is followed through its recipe to a crop, whose stages of growth are then collected.
 * Lookups that lead nowhere give empty results, while a missing storage section ends the reading
 * with an error.
 */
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

// The parts of the design data that the units constructor needs. Their members may be written in any letter case.
struct LevelRow {
    std::string View;
    UnitsConstructor::UnitAnimation Animation;
    static void Describe(Fields<LevelRow>& f) {
        f("View", &LevelRow::View);
        f("Animation", &LevelRow::Animation, RowsOrObject);
    }
};
// Has a look of its own besides its levels, since `Add` uses it for level 0 and for units without
// levels.
struct UnitRow : LevelRow {
    int Sid = 0, Market = 0;
    std::string Title, Preview;
    UnitSize Area;
    OrderedMap<std::string, LevelRow> Levels;
    static void Describe(Fields<UnitRow>& f) {
        f.Base<LevelRow>();
        f("ID", &UnitRow::Sid);
        f("market", &UnitRow::Market);
        f("Title", &UnitRow::Title);
        f("Preview", &UnitRow::Preview);
        f("Area", &UnitRow::Area);
        f("devel", &UnitRow::Levels, RowsOrObject);
    }
};
/// A field's design data: each level's recipe, which names the look of the growing crop.
struct FieldRow {
    struct Level {
        int Recipe = 0;
        static void Describe(Fields<Level>& f) { f("craft", &Level::Recipe); }
    };
    OrderedMap<std::string, Level> Levels;
    static void Describe(Fields<FieldRow>& f) { f("devel", &FieldRow::Levels, RowsOrObject); }
};
// The visual is the id of a storage row, whose view names the crop.
struct RecipeRow {
    int Visual = 0;
    static void Describe(Fields<RecipeRow>& f) { f("visual", &RecipeRow::Visual); }
};

class CatalogueReader {
public:
    // Without the text file every title falls back to its key. Only a reference to `compositions`
    // is kept, so the list must outlive the reader.
    CatalogueReader(const std::filesystem::path& sources, const std::vector<CompositionData>& compositions)
        : _design(DesignExport::ReadFolder(sources / "design"), _errors),
          _texts(ParseJson(DataFile::Read(sources / "texts/en.json").value_or("{}"))),
          _compositions(compositions) {}

    ConvertedData Read() {
        const Json* storage = _design.Section("storage");
        if (!storage) throw JsonError("the design data has no storage");
        // The try block surrounds a single row, so one that cannot be read does not end the loop.
        for (const auto& [sid, row] : storage->items()) try {
                if (isEnabled(row)) Add(row);
            } catch (const JsonError&) {
                // Leaves out an unreadable row, which the content build reports.
            }
        // Sorts by number, since the ids are text in the design data, where 10 would come before
        // 9.
        std::ranges::sort(_catalogue.Units, {}, &FullUnitData::Sid);
        std::ranges::sort(_catalogue.Sections, {}, &SectionNamesData::Key);
        // Moves the result out of the member, so a reader is good for one call.
        return std::move(_catalogue);
    }

private:
    void Add(const Json& json) {
        const auto row = deserelize<UnitRow>(json);
        if (row.Area.W == 0 || row.View.empty()) return;  // leaves out what does not stand on the map
        FullUnitData unit;
        unit.StoreSectionId = row.Market;
        unit.Sid = row.Sid;
        unit.Title = _texts.value(row.Title, row.Title);
        unit.TypeName = parseString(json, "type");
        unit.Preview = row.Preview;
        unit.Size = row.Area;

        unit.Levels.push_back({0, row.View, {}, {}});
        // Ids are keys in text form, so "2" becomes level 2. They follow level 0, which was added
        // from the unit's own view.
        for (const auto& [id, level] : row.Levels)
            unit.Levels.push_back({std::atoi(id.c_str()), level.View, level.Animation, {}});
        // A unit without levels still gets a level 1, with the same view as level 0 but with the
        // animation.
        if (row.Levels.IsEmpty()) unit.Levels.push_back({1, row.View, row.Animation, {}});
        if (unit.TypeName == ViewUnitData::Field) {
            // Reads the same row a second time, now for the recipes that `UnitRow` leaves out.
            // Levels are matched by their number as text, and one without an entry keeps no plant
            // data.
            const auto field = deserelize<FieldRow>(json);
            for (LevelData& level : unit.Levels)
                if (const auto* grown = field.Levels.Find(std::to_string(level.Id)))
                    level.PlantData = StagesOf(CropOf(grown->Recipe));
        }
        // Everything that can throw over an unreadable row comes before this, so a row that is
        // left out adds neither a type nor a unit. The type must also be noted before `unit` is
        // moved away.
        AddType(ShopUnitSection(unit.StoreSectionId), unit.TypeName);
        _catalogue.Units.push_back(std::move(unit));
    }

    // Goes from the recipe to its visual and from there to the view. If recipe 40 has visual 310,
    // the crop is the view of storage row 310; a missing row on the way gives an empty name.
    std::string CropOf(int recipe) const {
        const Json* crafting = Row("crafting", recipe);
        const Json* plant = crafting ? Row("storage", deserelize<RecipeRow>(*crafting).Visual) : nullptr;
        return plant ? deserelize<LevelRow>(*plant).View : "";
    }
    // The result points into `_design` and is null when the section or the id is missing.
    const Json* Row(const char* section, int id) const {
        const Json* rows = _design.Section(section);
        const std::string key = std::to_string(id);
        return rows && containsKey(*rows, key) ? &rows->at(key) : nullptr;
    }

    /// Returns the compositions (groups of animations) of a crop's stages, found as the game finds them. Missing stages
    /// are empty, under the names that the game would look for.
    std::vector<CompositionData> StagesOf(const std::string& crop) const {
        std::vector<CompositionData> stages;
        // An empty name would search for a bare "_" and so match compositions of other units.
        if (crop.empty()) return stages;
        for (const CompositionData& composition : _compositions)
            if (composition.Name.find(crop + "_") != std::string::npos) stages.push_back(composition);
        // Fills up to five stages. If only Wheat_1 and Wheat_3 were found, it adds Wheat_2,
        // Wheat_4 and Wheat_5. Once five are found nothing is added, and further ones are kept.
        for (std::size_t stage = 1; stage <= PlantStages && stages.size() < PlantStages; ++stage) {
            const std::string name = fmt::format("{}_{}", crop, stage);
            if (std::ranges::find(stages, name, &CompositionData::Name) == stages.end()) stages.push_back({name, {}});
        }
        // Puts the added stages between the found ones, by name.
        std::ranges::stable_sort(stages, {}, &CompositionData::Name);
        return stages;
    }

    void AddType(ShopUnitSection section, const std::string& type) {
        const auto add = [&](std::vector<std::string>& types) {
            if (!std::ranges::count(types, type)) types.push_back(type);
        };
        add(_catalogue.AllTypes);
        // A section is created with its first unit. The insertion may move the list's elements, so
        // `place` takes the iterator that it returns.
        auto place = std::ranges::find(_catalogue.Sections, section, &SectionNamesData::Key);
        if (place == _catalogue.Sections.end())
            place = _catalogue.Sections.insert(_catalogue.Sections.end(), {section, {}});
        add(place->Types);
    }

    // Must stay declared before `_design`, whose construction uses it: members are built in the
    // order of their declaration.
    std::vector<std::string> _errors;  // files that cannot be read; the content build reports them as well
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
