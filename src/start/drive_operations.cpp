/*
 * Gives test scripts a condition, questions and actions with which they watch and steer loads,
 * records and the language. Questions build their JSON when asked. The actions that start a load
 * do not wait for its end, so a script has to wait for `loaded` before it relies on the outcome.
 */
#include "start/drive_operations.h"

#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/locale/locale_manager.h"
#include "engine/app/operations.h"
#include "engine/store/store.h"
#include "foundation/scene/scene_navigator.h"
#include "save/save_system.h"
#include "start/entry_point.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"

namespace {

/// Returns the texts of the stored records by their keys: all, or those that a test script names.
Json Records(const Words& words) {
    Json records = Json::object();
    // Without a first word, takes every key in the store. A key named twice still gives one entry.
    for (const std::string& key : words.Has(0) ? words.All() : Store::Get().Keys())
        records[key] = SaveSystem::ReadText(key);
    return records;
}

/// Counts how often the end of a load, or of a return from a pause, is announced, for test scripts to check.
void Count(std::shared_ptr<int> announcements) {
    // Subscribes again from within the callback, since a subscription serves one announcement
    // only. The shared pointer keeps the number alive from one subscription to the next.
    EntryPoint::OnWorldLoaded().Subscribe([announcements] {
        ++*announcements;
        Count(announcements);
    });
}

}  // namespace

void AddDriveOperations() {
    Operations& operations = Operations::Get();
    operations.AddCondition(
        "loaded", [] { return EntryPoint::IsWorldLoaded() && !WindowManager::IsWindowOpen<LoadingV2Window>(); });
    operations.AddQuestion("managers", [] { return Json{{"managers", EntryPoint::ManagerNames()}}; });
    operations.AddQuestion("records [KEY...]", Records);
    auto announcements = std::make_shared<int>(0);
    Count(announcements);
    operations.AddQuestion("after-load", [announcements] { return Json{{"announced", *announcements}}; });
    operations.AddQuestion("language", [] { return Json{{"language", NameOf(LocaleManager::CurrentLanguage())}}; });

    // `LoadManager` clears the name before it throws, so one command makes one load fail.
    operations.AddAction("fail-load MANAGER",
                         [](const Words& words) { PlayState::Get().FailingManager = words.Text(0); });
    operations.AddAction("new-save", [] {
        if (!EntryPoint::IsWorldLoaded()) throw std::runtime_error("a load is under way");
        SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave());
    });
    // A world without a map, or a load under way, ends the journey without an exception here.
    operations.AddAction("travel WORLD", [](const Words& words) {
        SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(words.Enum<WorldName>(0)));
    });
    operations.AddAction("language NAME", [](const Words& words) {
        LocaleManager::SetCurrentLanguage(words.Enum<SystemLanguage>(0));
        LocaleManager::UpdateLangState();
    });
}
