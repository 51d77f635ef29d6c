/*
 * Passes the entries of the master storage to a set of parsers, and holds the table of rules by
 * which StorageParser fills its lists. For a matching entry, StorageParser adjusts a copy, tries
 * it on a scratch model and keeps it as a JSON row. The real model is written only in Completed,
 * from the collected rows, so TryAdd has to come first for all entries.
 */
#include "gamedata/import/storage_parser.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "gamedata/import/json_parser_helper.h"
#include "gamedata/life/sex_and_age.h"
#include "gamedata/type_match_service.h"

using namespace JsonParserHelper;

void CentralizedStorageIterationService::Iterate(
    const Json& storage, const std::function<void(const std::string& sid, const JsonError&)>& onError) const {
    // The try block surrounds a single parser, so an entry that one parser rejects still reaches
    // the others. Exceptions other than JsonError leave the loop, and then no parser is completed.
    for (const auto& [sid, entry] : storage.items())
        for (const auto& parser : Parsers) {
            try {
                parser->TryAdd(entry);
            } catch (const JsonError& error) {
                onError(sid, error);
            }
        }
    for (const auto& parser : Parsers) parser->Completed();
}

namespace {

void AddEntityType(Json& row) {
    row["TypedId"] = int(TypeMatchService::GetEntityType(parseString(row, "type")));
}

/// Puts avatars, banners and frames into the player's own stock, since they belong to no world.
void ShareProfileElements(Json& row) {
    const std::string type = parseString(row, "type");
    if (type == "Avatar" || type == "Banner" || type == "Frame") row["ForGlobalStock"] = true;
}

/// Adds the sid of the material in which a food pack is paid.
void AddPriceSid(Json& row) {
    bool isGood = false;
    const auto price =
        containsKey(row, "price") ? parseScriptableIntInt(row["price"], isGood) : std::vector<ScriptableIntInt>();
    // Only the first amount counts. A pack priced at 20 of material 7 gets 7, and one without a
    // price gets 0.
    row["notPrice"] = price.empty() ? 0 : price[0].Key;
}

/// Reads a citizen's age and sex. Words other than the exact ones are no mistake, and give the default.
void ReadWords(Json& row) {
    row["age"] = int(FromName<Age>(parseString(row, "age")).value_or(Age::Adult));
    // Only a word is translated; a sex that is already a number, or is missing, stays as it is.
    if (containsKey(row, "sex") && row["sex"].is_string())
        row["sex"] = int(FromName<Sex>(parseString(row, "sex")).value_or(Sex::Woman));
}

}  // namespace

const std::vector<StorageRule>& StorageRules() {
    // Static, since each StorageParser keeps a reference to its rule. One type may feed several
    // lists: a "Plant" goes into CommonGameDataModel, MaterialDataModel and PlantDataModel. The
    // trailing flags are IsSorted and IsOnlyEnabled; where they are left out, the list is sorted
    // and takes disabled entries too.
    static const std::vector<StorageRule> rules = {
        {"CommonGameDataModel", "Data", {}, AddEntityType, true, true},
        {"MaterialDataModel",
         "dataList",
         {"Material", "Plant", "Techno", "Currency", "Happiness", "Food", "Avatar", "Banner", "Frame", "Free", "Icon"},
         ShareProfileElements},
        {"PlantDataModel", "Items", {"Plant"}},
        {"EnergyDataModel", "dataList", {"Energy"}, AddPriceSid, false, true},
        {"CustomProfileDataModel", "avatars", {"Avatar"}, {}, false},
        {"CustomProfileDataModel", "banners", {"Banner"}, {}, false},
        {"CustomProfileDataModel", "frames", {"Frame"}, {}, false},
        {"CarsCitizenDataModel", "Cars", {"Transport"}, {}, false},
        {"CarsCitizenDataModel", "Animals", {"Animal"}, {}, false},
        {"CarsCitizenDataModel", "Citizens", {"Citizen"}, ReadWords, false},
        {"CarsCitizenDataModel", "SmartInvaders", {"SmartInvader"}, {}, false},
        {"RoadDataModel", "list", {"Road1", "Road2"}, {}, false},
        {"BuildingDataModel", "Admin", {"Building"}},
        {"FieldDataModel", "Admin", {"Field"}},
        {"GoldenDataModel", "Admin", {"Buildgolden"}},
        {"LivingDataModel", "Admin", {"Hut"}},
        {"DecoresDataModel", "Admin", {"Prestige"}},
        {"StoreHouseDataModel", "Admin", {"Storehouse"}},
        {"CityHallDataModel", "Admin", {"General"}},
        {"BridgeDataModel", "Admin", {"Bridge"}},
        {"OrderHouseDataModel", "Admin", {"OrderHouse"}},
        {"SwapHouseDataModel", "Admin", {"SwapHouse"}},
        {"PortDataModel", "Admin", {"Port"}},
        {"MissionHouseDataModel", "Admin", {"Missionhouse"}},
        {"BookerHouseDataModel", "Admin", {"Booker"}},
        {"ResourceDataModel", "Admin", {"Resource"}},
        {"ZoneDataModel", "Admin", {"Zones"}},
    };
    return rules;
}

StorageParser::StorageParser(const StorageRule& rule, DesignModel& model, std::unique_ptr<DesignModel> scratch)
    : _rule(rule), _model(model), _scratch(std::move(scratch)) {}
StorageParser::~StorageParser() = default;

// Serves both the trial read and the final one, so a row that passed the trial is read the same
// way again. `list` must be a field in the model's table.
void StorageParser::Fill(DesignModel& model, const char* list, const Json& rows) {
    ReadContext context;
    context.IgnoreCase = true;
    model.Table().Find(list)->Set(model.Records().target, rows, context);
}

void StorageParser::TryAdd(const Json& entry) {
    const auto& types = _rule.RawTypes;
    if (!types.empty() && !std::ranges::count(types, std::string_view(parseString(entry, "type")))) return;
    if (_rule.IsOnlyEnabled && !isEnabled(entry)) return;
    // Adjust changes the row, while the entry itself is still to be offered to other parsers, so
    // it works on a copy.
    Json row = entry;
    if (_rule.Adjust) _rule.Adjust(row);
    try {
        // The trial finds a bad row while its entry is still known, so that only this row is
        // dropped and not the whole list in Completed.
        Fill(*_scratch, _rule.List, Json::array({row}));
        ParseInt(row, "ID");  // throws when it is no number, since rows are sorted by it
    } catch (const JsonError& error) {
        std::string_view what = error.what();  // "[0].devel.1.time: ...", whose beginning only names the row
        // Cuts "[0].devel.1.time: ..." down to ".devel.1.time: ...", and the next line to
        // "devel.1.time: ...". Without a bracket, npos + 1 wraps to 0 and nothing is cut. The min
        // covers a message with nothing but separators left, where the search gives npos.
        what.remove_prefix(what.find(']') + 1);
        what.remove_prefix(std::min(what.find_first_not_of(".: "), what.size()));
        throw JsonError(std::string(what));
    }
    _rows.push_back(std::move(row));
}

void StorageParser::Completed() {
    // ParseInt was already tried on each row in TryAdd. Rows with equal IDs keep their storage
    // order, as do all rows of an unsorted list.
    if (_rule.IsSorted) std::ranges::stable_sort(_rows, {}, [](const Json& row) { return ParseInt(row, "ID"); });
    Fill(_model, _rule.List, _rows);
}
