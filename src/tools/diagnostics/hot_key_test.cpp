/*
 * Runs small experiments, some from keys that `OnUpdate` checks and others from methods called by
 * hand. The key actions are static and work through the game's managers, so they need the game's
 * data but no fields of the component. The methods called by hand share some state: `_instance`
 * for the component created last, `units` for records that `AddUnit` collects until `SaveUnits`
 * writes them, and `enab` for the outlines.
 */
#include "tools/diagnostics/hot_key_test.h"

#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "content/addressables/addressable_manager.h"
#include "economy/account/user_manager.h"
#include "engine/app/application.h"
#include "engine/input/input.h"
#include "engine/store/store.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "interaction/effects/outline_renderer.h"
#include "progression/quest_manager.h"
#include "progression/quests/quest_windows.h"
#include "save/save_system.h"
#include "server/requests/content_operations.h"
#include "start/entry_point.h"
#include "ui/facilities/orders/order_table_window.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/framework/ui_helper.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/stories/smart_invader_window.h"
#include "units/units_manager.h"

namespace Test {

void HotKeyTest::Describe(Fields<HotKeyTest>& f) {
    f.Base<Component>();
    f("minQuestValue", &HotKeyTest::minQuestValue);
    f("CanvasMain", &HotKeyTest::CanvasMain);
    f("CanvasCompsite", &HotKeyTest::CanvasCompsite);
    f("Top", &HotKeyTest::Top);
    f("uT", &HotKeyTest::uT);
    f("wT", &HotKeyTest::wT);
    f.Method("thrLong", &HotKeyTest::thrLong);
    f.Method("CanvasmainEn", &HotKeyTest::CanvasmainEn);
    f.Method("CanvasCompEn", &HotKeyTest::CanvasCompEn);
    f.Method("CanvasTopEn", &HotKeyTest::CanvasTopEn);
}

void HotKeyTest::OnUpdate() {
    // Recomputed with each update, because the object may move in the world or the view may
    // change. Nothing happens until both ends are set.
    if (uT && wT) uT->SetAnchoredPosition(UiHelper::WorldPositionToUiPosition(wT->WorldPosition()));
    // The keys are checked independently, so several pressed together all run, in the order below.
    const auto isPressed = [](char letter) { return Input::Get().WasPressed(Key(letter)); };
    if (isPressed('r')) TimeLookUps();
    if (isPressed('t')) ShowDialog();
    if (isPressed('i')) ReadStoredUnits();
    if (isPressed('v')) ShowStory();
    // Handed to `SceneNavigator`, and the routine uses no member, so it doesn't depend on this
    // component.
    if (isPressed('x')) SceneNavigator::StartCoroutine(MoveCameraOnCar());
    if (isPressed('b')) UserManager::RateUs().CheckAndShow();
}

// ---- the keys

void HotKeyTest::TimeLookUps() {
    const Stopwatch watch;
    for (int i = 0; i < 100; ++i) PointerHelper::LoadSprite("spr");
    // The total in milliseconds for all 100 look-ups: a logged 5 means 0.05 for each.
    Log::Info("{}", watch.Seconds() * 1000);
}

void HotKeyTest::ShowDialog() {
    QuestManager::Collection().GetById(1583);
    // A quest made up on the spot, in which only the dialog is set, so the player's own quests
    // aren't involved.
    QuestDataItem quest;
    quest.DialogId = 17;
    QuestWindows::ShowDialog(quest);
}

void HotKeyTest::ReadStoredUnits() {
    const std::string key = UnitsManager::GetSaveCollectionUnitsKey();
    std::vector<std::string> records;
    // The text under `key` is a JSON array of ids, and each unit has its own entry under the key
    // and its id: for the id "7", the key followed by "_7". The ids must be strings, or `get`
    // throws.
    for (const Json& id : ParseJson(SaveSystem::ReadText(key)))
        records.push_back(SaveSystem::ReadText(fmt::format("{}_{}", key, id.get<std::string>())));
}

void HotKeyTest::ShowStory() {
    const CarsCitizenData* data = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!data) throw std::runtime_error("the stories are not there yet");
    SmartInvaderWindow::Params params;
    // The story and its teller must come from the same entry of `SmartInvaders`. `at` throws if
    // there is no entry or the entry has no story.
    params.Story = data->SmartInvaders.at(0).History.at(0);
    params.TellerSid = data->SmartInvaders.at(0).Sid;
    WindowManager::AddQueue<SmartInvaderWindow>(WindowPriority::High, std::move(params));
}

Routine HotKeyTest::MoveCameraOnCar() {
    co_await EntryPoint::ReloadManager<QuestManager>();
}

// ---- what is called by hand

void HotKeyTest::Flip(const Ref<Object>& object) {
    // Goes by the object's own switch, so each canvas changes independently of the other.
    object->SetActive(!object->IsActiveSelf());
}

void HotKeyTest::CanvasTopEn() {
    // One flag serves all objects in `Top`, so they stay in step. It starts as true, so the first
    // call switches the outlines off. Objects without an `OutlineRenderer` are passed over.
    enab = !enab;
    for (const Ref<Object>& object : Top)
        if (auto* outline = object->Get<OutlineRenderer>()) outline->SetEnabled(enab);
}

void HotKeyTest::UpdateSaveFile() {
    const std::string folder = Application::Get().Settings().Data.string() + "/StaticAssets/dataJSON/User/";
    for (const char* name : {"UserSave.json", "TutUserSave.json"})
        WebRequestService::SendFileToServer(folder + name, "app/data/jsonUserData/", std::string("_") + name, "",
                                            false);
}

void HotKeyTest::DeleteFolders() {
    Log::Info("CAUTION!!! Dangerous method for wiping up content on server");
}

void HotKeyTest::AddUnit(const UnitData& data) {
    units.emplace(data.GetSaveKey(), data.ToText());
}

void HotKeyTest::SaveUnits() {
    Json all = Json::object();
    // Parsed so that the record is nested as JSON and not as quoted text. A broken record throws
    // here, before opening the file would empty it.
    for (const auto& [key, record] : units) all[key] = ParseJson(record);
    std::ofstream file(Application::Get().Settings().Data / "SaveMayor.txt");
    // The flush brings out write errors now, while they can still be reported; the stream's
    // destructor would swallow them.
    if (!(file << all.dump() << std::flush)) throw std::runtime_error("SaveMayor.txt cannot be written");
}

void HotKeyTest::OpenTestOrderTable() {
    WindowManager::AddQueue<OrderTableWindow>(WindowPriority::High);
}

// The parameters are taken by value because the routine outlives the call: references could dangle
// once it is suspended. `self` may be empty, as `TestLoad` passes `_instance` without a check.
Routine HotKeyTest::CreateAndWaitUntilCompleted(Ref<HotKeyTest> self, Ref<Image> image, Ref<AssetReference> reference) {
    if (self) self->reff = reference;
    const Sprite* sprite = co_await AddressableManager::LoadSprite(reference, "test");
    // Tested only after the wait, as the image may have gone while the picture was loading.
    if (image) image->SetSprite(sprite);
}

Routine HotKeyTest::TestLoad(Ref<Image> image, Ref<AssetReference> reference) {
    co_await CreateAndWaitUntilCompleted(_instance, image, reference);
}

Routine HotKeyTest::Wait() {
    Log::Info("Start");
    // Suspends the routine, so "End" appears in the log only after the stock window has opened.
    co_await WindowManager::WaitForWindowOpen<StockV3Window>();
    Log::Info("End");
}

void HotKeyTest::OnCompl(const std::string& o) {
    Log::Info("{}", o);
}

void HotKeyTest::CheckAtlasesSize() const {
    D().Test(C());
}

}  // namespace Test
