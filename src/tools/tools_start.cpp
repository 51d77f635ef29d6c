/*
 * Registers the developers' tools and the operations through which scripts read design data, paint
 * a world and use the console. Each handler takes its arguments by position from the words after
 * the operation's name. Questions return JSON, which Record and Kind narrow down with PartOf, and
 * a request that names something unknown ends in an exception. StartTools also starts the map
 * editor and the units constructor.
 */
#include "tools/tools_start.h"

#include <nlohmann/json.hpp>

#include "content/containers/world_lists.h"
#include "content/content_manager.h"
#include "engine/app/operations.h"
#include "engine/console/debug_console.h"
#include "engine/scene/scene.h"
#include "foundation/lookups/texts.h"
#include "gamedata/game_data.h"
#include "tools/debug/debug_option_list.h"
#include "tools/debug_window_opener.h"
#include "tools/diagnostics/hot_key_test.h"
#include "tools/diagnostics/small_tests.h"
#include "tools/map_editor/map_editor_start.h"
#include "tools/units_constructor/units_constructor_start.h"
#include "tools/world_painter.h"
#include "units/admin_unit_controller.h"
#include "units/unit_kinds.h"

namespace {

const GameData& Data() {
    return ContentManager::LoadedBundles<GameData>();
}

/// Returns the part of an answer that a test script names by its words from `place` on, each a member's name or a
/// position in a list.
Json PartOf(const Json& answer, const Words& words, std::size_t place) {
    // Each call uses up one word and goes one level deeper. For "kind 300 top level Capacity", the
    // search starts at word 2, takes the member "level", then its "Capacity", and returns that
    // when the words run out. A wrong name or position throws, because at() checks it.
    if (!words.Has(place)) return answer;
    return PartOf(answer.is_array() ? answer.at(std::size_t(words.Int(place))) : answer.at(words.Text(place)), words,
                  place + 1);
}

// Walks through objects and lists to their strings, and keeps those that exist as text keys. A key
// that occurs several times gets one entry, since the texts are stored under it.
void CollectTexts(const Json& value, Json& texts) {
    if (value.is_structured())
        for (const Json& part : value) CollectTexts(part, texts);
    else if (value.is_string() && PointerHelper::IsExistLocale(value.get_ref<const std::string&>()))
        texts[value.get<std::string>()] = PointerHelper::LoadLocale(value.get<std::string>());
}

Json Record(const Words& words) {
    const DesignModel* model = Data().FindModel(words.Text(0));
    if (!model) throw std::runtime_error("there is no model " + words.Text(0));
    // Without a second word the id is the default one. A number and a text make different kinds of
    // id, so the word's form decides which is looked up.
    const ItemId id = !words.Has(1) ? ItemId() : words.IsNumber(1) ? ItemId(words.Int(1)) : ItemId(words.Text(1));
    Json answer = {{"record", ParseJson(model->ItemText(id))}, {"texts", Json::object()}};
    // Both members were created above, so indexing adds nothing to the answer, and the reference
    // to the record stays valid while the texts are filled in.
    CollectTexts(answer["record"], answer["texts"]);
    return PartOf(answer, words, 2);
}

Json Kind(const Words& words) {
    UnitData unit(words.Int(0));
    const UnitAdminItem* kind = UnitKind::AdminDataOf(unit.SId());
    if (!kind) throw std::runtime_error("there is no such kind");
    const AdminUnitController admin(unit, kind);
    // "top" stands for the highest level: for a kind with 5 levels it sets 5.
    unit.SetLevel(words.Text(1) == "top" ? kind->LevelsCount() : words.Int(1));
    const auto level = [&](int offset) {
        const UnitLevelItem* item = admin.Level(offset);
        // A level that does not exist becomes null instead of an error. Asking for a member of
        // that null still throws in PartOf.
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

// An unknown world and a file that cannot be written are reported as separate errors.
void PaintMap(const Words& words) {
    const WorldStructureDataItem* world = ContentManager::LoadedBundles<WorldReceiver>()[words.Int(0)];
    if (!world) throw std::runtime_error("there is no such world");
    if (!PaintWorld(*world, words.Text(1))) throw std::runtime_error("cannot write " + words.Text(1));
}

// The console is looked up at each call and not kept, so the operations can be registered before
// it exists.
DebugConsole& Console() {
    if (auto* console = Scene::Get().FindComponent<DebugConsole>()) return *console;
    throw std::runtime_error("there is no console");
}

void SetOption(const Words& words) {
    const ConsoleOption* option = Console().Options.Find(words.Text(0));
    if (!option) throw std::invalid_argument("the console has no such option");
    // The rest of the line is passed as one value, so a value may contain spaces.
    Console().Apply(*option, words.Rest(1));
}

Json OptionsOf(const Words& words) {
    Json values = Json::object();
    // The category is likewise compared with the whole rest of the line. An option without a Read
    // function is still listed, with null as its value.
    for (const ConsoleOption& option : Console().Options.All())
        if (option.Category == words.Rest()) values[option.Name] = option.Read ? Json(option.Read()) : Json();
    return values;
}

}  // namespace

void StartTools() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<DebugOptionList, Test::HotKeyTest>();
    types.Register<MobileUtilsScript, DOTHelperTest, InstancePrefabsByKey>();
    StartMapEditor();
    Operations& operations = Operations::Get();
    operations.AddQuestion("design MODEL [ID] [MEMBER...]", Record);
    operations.AddQuestion("kind SID LEVEL|top [MEMBER...]", Kind);
    operations.AddAction("map WORLD FILE", PaintMap);
    operations.AddAction("debug-window VALUE", [](const Words& words) { DebugWindowOpener::OpenWindow(words.Int(0)); });
    operations.AddAction("option NAME [VALUE...]", SetOption);
    operations.AddQuestion("options [CATEGORY...]", OptionsOf);
    StartUnitsConstructor();
}
