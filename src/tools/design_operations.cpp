/*
 * Answers questions about the design data as JSON and paints a world's map into a file, as
 * operations that are called with a list of words. `Record` serves "design", `Kind` serves "kind"
 * and `PaintMap` serves "map". Both questions build a complete answer first, and then `PartOf`
 * cuts it down to what the words from the third on select. Bad input is reported by exceptions.
 */
#include "tools/design_operations.h"

#include <charconv>
#include <nlohmann/json.hpp>

#include "content/containers/world_lists.h"
#include "engine/app/operations.h"
#include "foundation/lookups/pointer_helper.h"
#include "gamedata/units/admin_unit_controller.h"
#include "gamedata/units/facility_kinds.h"
#include "gamedata/units/levelled_kinds.h"
#include "tools/world_painter.h"

namespace {

using Words = Operations::Words;

const GameData& Data() {
    return ContentManager::LoadedBundles<GameData>();
}

// The whole word must be a number: for "12x" reading stops at the x, and the function throws. A
// place beyond the last word throws too, from `at`.
int Number(const Words& words, std::size_t place) {
    int number = 0;
    const std::string& word = words.at(place);
    if (std::from_chars(word.data(), word.data() + word.size(), number).ptr != word.data() + word.size())
        throw std::runtime_error("expected a number, not " + word);
    return number;
}

/// Follows the words from `place` on into an answer, by member or position.
Json PartOf(const Json& answer, const Words& words, std::size_t place) {
    // With the words "record", "Levels", "0" left, it enters the member `record`, then its member
    // `Levels`, then the first element there. When no words are left, it returns what it has
    // reached. An unknown member or position throws.
    if (place >= words.size()) return answer;
    return PartOf(answer.is_array() ? answer.at(std::size_t(Number(words, place))) : answer.at(words[place]), words,
                  place + 1);
}

// Walks through objects and arrays to the strings inside, and keeps those that are keys of texts.
// A key that occurs several times still gives one entry.
void CollectTexts(const Json& value, Json& texts) {
    if (value.is_structured())
        for (const Json& part : value) CollectTexts(part, texts);
    else if (value.is_string() && PointerHelper::IsExistLocale(value.get_ref<const std::string&>()))
        texts[value.get<std::string>()] = PointerHelper::LoadLocale(value.get<std::string>());
}

Json Record(const Words& words) {
    const DesignModel* model = Data().FindModel(words.at(0));
    if (!model) throw std::runtime_error("there is no model " + words[0]);
    // A second word of only digits and minus signs becomes a numeric id, other words a textual
    // one: "-5" is a number, "5a" is text. Without a second word, the default `ItemId` is used.
    const bool isNumber = words.size() > 1 && words[1].find_first_not_of("-0123456789") == std::string::npos;
    const ItemId id = words.size() < 2 ? ItemId() : isNumber ? ItemId(Number(words, 1)) : ItemId(words[1]);
    // `texts` starts as an empty object, so a record without texts answers {} there and not null.
    Json answer = {{"record", ParseJson(model->ItemText(id))}, {"texts", Json::object()}};
    CollectTexts(answer["record"], answer["texts"]);
    return PartOf(answer, words, 2);
}

template <class... TModels>
const UnitAdminItem* FindKind(int sid) {
    // The fold asks the models from left to right, and once one has the sid, the others are no
    // longer asked. If the second of the 15 models in `Kind` has it, 13 are skipped. The result is
    // null if none has it.
    const UnitAdminItem* kind = nullptr;
    ((kind = kind ? kind : Data().GetDataByModel<TModels>(sid)), ...);
    return kind;
}

Json Kind(const Words& words) {
    UnitData unit(Number(words, 0));
    const UnitAdminItem* kind =
        FindKind<BuildingDataModel, FieldDataModel, GoldenDataModel, LivingDataModel, DecoresDataModel,
                 StoreHouseDataModel, CityHallDataModel, BridgeDataModel, OrderHouseDataModel, SwapHouseDataModel,
                 PortDataModel, ZoneDataModel, MissionHouseDataModel, BookerHouseDataModel, ResourceDataModel>(
            unit.SId());
    const AdminUnitController admin(unit, kind);
    // "top" stands for the kind's highest level. Any other second word must be a number, and
    // leaving it out throws.
    unit.SetLevel(words.size() > 1 && words[1] == "top" ? kind->LevelsCount() : Number(words, 1));
    // Offset 0 is the level itself and 1 the one after it. A level that doesn't exist becomes null
    // in the answer.
    const auto level = [&](int offset) {
        const UnitLevelItem* item = admin.Level(offset);
        return item ? ParseJson(ToJson(*item)) : Json();
    };
    const Json answer = {{"title", PointerHelper::LoadLocale(kind->Title)},
                         {"levels", kind->LevelsCount()},
                         {"isFoundation", admin.IsFoundation()},
                         {"isCanUpgrade", admin.IsCanUpgrade()},
                         {"level", level(0)},
                         {"next", level(1)}};
    return PartOf(answer, words, 2);
}

void PaintMap(const Words& words) {
    const WorldStructureDataItem* world = ContentManager::LoadedBundles<WorldReceiver>()[Number(words, 0)];
    if (!world) throw std::runtime_error("there is no such world");
    if (!PaintWorld(*world, words.at(1))) throw std::runtime_error("cannot write " + words[1]);
}

}  // namespace

void AddDesignOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("design", Record);
    operations.AddQuestion("kind", Kind);
    operations.AddAction("map", PaintMap);
}
