/*
 * Runs the whole import once and collects the built files as texts by name. The rows of "storage"
 * fill their models first, then the section rules and the data for a new player fill theirs, and
 * the worlds follow after the models have been written out. All steps share the models through
 * `Model`, which makes each at its first use, so a later step sees what an earlier one has read. A
 * mistake that spoils a model or a world is reported and its file listed as broken, and the run
 * goes on with the next one.
 */
#include "gamedata/import/design_import.h"

#include <algorithm>
#include <set>

#include "gamedata/design_models.h"
#include "gamedata/first_start/first_start_models.h"
#include "gamedata/import/json_parser_helper.h"
#include "gamedata/import/model_reader.h"
#include "gamedata/import/section_parsers.h"
#include "gamedata/import/shop_unit_data_parser.h"
#include "gamedata/import/world_structure_parser.h"
#include "gamedata/world_name.h"

namespace {

namespace fs = std::filesystem;

class Import {
public:
    Import(const fs::path& content, std::int64_t now)
        : _content(content), _now(now), _data(DesignExport::ReadFolder(content / "design"), _result.Errors) {}

    ImportedData Run() {
        // Has to come first: the rules below are given the shop units that this fills.
        ImportStorage();
        for (const SectionParsers::Rule& rule : SectionParsers::Rules())
            Make(rule.Model, [&](DesignModel& model) {
                const auto& shop = ModelReader::RecordsOf<ShopUnitData>(Model("ShopUnitDataModel"));
                return rule.Read({_data, shop, _now, _result.Errors}, model);
            });
        Make("OfflineDataModel", [&](DesignModel& model) { return FirstStart(model); });
        // Models become text only here, when no step changes them any more.
        for (const std::string& name : _made) _result.Files[FileOf(name)] = Model(name).Text();
        ImportWorlds();
        // Comes last, because `ImportWorlds` still asks for "lands" and passes the export on to
        // its parser.
        for (std::string& complaint : _data.UnreadSections()) Report(std::move(complaint));
        return std::move(_result);
    }

private:
    DesignModel& Model(const std::string& name) {
        // The map holds pointers, so a reference that was handed out stays valid while further
        // models are added.
        std::unique_ptr<DesignModel>& model = _models[name];
        if (!model) model = MakeDesignModel(name);
        return *model;
    }
    /// Returns the name of a model's file. Models needed before any bundle is loaded come with the application;
    /// downloads replace the others.
    static std::string FileOf(const std::string& model) {
        constexpr std::string_view early[] = {"WorldCharacteristicModel", "OfflineDataModel", "RandomNamesModel"};
        // "RandomNamesModel" gives "GameData/RandomNamesModel.json", "WishDataModel" gives
        // "models/WishDataModel.json".
        return (std::ranges::count(early, model) ? "GameData/" : "models/") + model + ".json";
    }

    /// Fills one data model from the design data, and reports a mistake that spoils it. `read` answers whether there is
    /// anything for the model.
    void Make(const std::string& name, const std::function<bool(DesignModel&)>& read) {
        try {
            // With the answer false the model is neither made nor broken: this call asks for no
            // file and reports nothing.
            if (read(Model(name))) _made.insert(name);
        } catch (const std::exception& error) {
            _result.Broken.push_back(FileOf(name));
            Report(error.what());
        }
    }
    /// Adds an error, unless it is known already: several models read the same rows, and find the same mistakes.
    void Report(std::string line) {
        if (!std::ranges::count(_result.Errors, line)) _result.Errors.push_back(std::move(line));
    }

    void ImportStorage() {
        const Json* storage = _data.Section("storage");
        if (!storage) return;
        CentralizedStorageIterationService service;
        for (const StorageRule& rule : StorageRules()) {
            service.Parsers.push_back(
                std::make_unique<StorageParser>(rule, Model(rule.Model), MakeDesignModel(rule.Model)));
            // Noted without looking at the rows: once there is a storage section, each of these
            // models gets a file, even if no row fills it.
            _made.insert(rule.Model);
        }
        auto& shop = ModelReader::RecordsOf<ShopUnitData>(Model("ShopUnitDataModel"));
        service.Parsers.push_back(std::make_unique<ShopUnitDataParser>(shop));
        _made.insert("ShopUnitDataModel");
        service.Iterate(*storage, [&](const std::string& sid, const JsonError& error) {
            // The sid leads to the row, so that the complaint gets its file and line. A mistake
            // reported here does not put a file on the broken list.
            Report(_data.Complaint("storage." + sid, error.what()));
        });
    }

    /// Reads what a new player begins with, from files beside the designers' export, in the form in which the game
    /// saves them.
    bool FirstStart(DesignModel& model) {
        const auto read = [&](const std::string& name) -> std::string {
            const auto file = DesignExport::File::Read(_content / "saves" / name);
            if (file.Text.empty()) return {};
            try {
                // Parsing and writing again checks the save and drops its line breaks and
                // indentation. A missing or empty file has already given "".
                return ParseJson(file.Text).dump();
            } catch (const JsonError& error) {
                // Saves are no part of the export, so `Complaint` could not find their place; the
                // file's name is put before the error here.
                throw JsonError(fmt::format("{}:{}", file.Name, error.what()));
            }
        };
        // Either source is enough. With saves alone, the reading of "permissions" below finds
        // nothing, and its answer is not needed.
        if (!fs::exists(_content / "saves") && !_data.Section("permissions")) return false;
        auto& data = ModelReader::RecordsOf<OfflineData>(model);
        data.Mayor.SaveData = read("Mayor.json");
        for (const auto& [name, world] : NamesOf<WorldName>())
            if (std::string save = read(fmt::format("WorldSaveData_{}.json", name)); !save.empty())
                data.SaveData.push_back({name, std::move(save)});
        ModelReader::ReadField(_data, "permissions", "Permissions", model);
        return true;
    }

    void ImportWorlds() {
        const WorldStructureParser parser(_content / "worlds");
        const Json* lands = _data.Section("lands");
        if (!lands) return;
        for (const Json& land : *lands) {
            const std::string id = JsonParserHelper::parseString(land, "_id");
            if (!parser.HasWorld(id)) continue;  // some worlds are only announced
            const std::string file = fmt::format("worlds/{}_(WR)_WorldStructureModel.WorldStructureModel.json", id);
            // Caught for each world, so that a mistake in one leaves the others to be built.
            try {
                _result.Files[file] = ToJson(parser.GetParsedData(land, _data));
            } catch (const std::exception& error) {
                _result.Broken.push_back(file);
                Report(error.what());
            }
        }
    }

    const fs::path _content;
    const std::int64_t _now;
    std::map<std::string, std::unique_ptr<DesignModel>> _models;
    std::set<std::string> _made;  // models for which there was something to read
    // Must stay declared before `_data`: members are built in this order, and the constructor of
    // `_data` already writes into `_result.Errors`. `_content` has to come before it for the same
    // reason.
    ImportedData _result;
    const DesignExport _data;
};

}  // namespace

ImportedData ImportDesignData(const fs::path& content, std::int64_t now) {
    return Import(content, now).Run();
}
