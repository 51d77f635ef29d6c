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
#include "tools/design_operations.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"

namespace {

template <class T>
T Parse(const Operations::Words& words) {
    for (const auto& [name, value] : NamesOf<T>())
        if (words.size() == 1 && words.front() == name) return value;
    throw std::runtime_error("expected a name");
}

/// All records by their keys in the clear, or the one that was asked for.
Json Records(const Operations::Words& words) {
    Json records = Json::object();
    for (const std::string& key : words.empty() ? Store::Get().Keys() : words) records[key] = SaveSystem::ReadText(key);
    return records;
}

/// How often the end of a load, or of a return from a pause, was announced.
void Count(std::shared_ptr<int> announcements) {
    EntryPoint::OnWorldLoaded().Subscribe([announcements] {
        ++*announcements;
        Count(announcements);
    });
}

}  // namespace

void AddDriveOperations() {
    AddDesignOperations();
    Operations& operations = Operations::Get();
    operations.AddCondition(
        "loaded", [] { return EntryPoint::IsWorldLoaded() && !WindowManager::IsWindowOpen<LoadingV2Window>(); });
    operations.AddQuestion("managers", [] { return Json{{"managers", EntryPoint::ManagerNames()}}; });
    operations.AddQuestion("records", Records);
    auto announcements = std::make_shared<int>(0);
    Count(announcements);
    operations.AddQuestion("after-load", [announcements] { return Json{{"announced", *announcements}}; });
    operations.AddQuestion("language", [] { return Json{{"language", NameOf(LocaleManager::CurrentLanguage())}}; });

    operations.AddAction("fail-load", [](const auto& words) { PlayState::Get().FailingManager = words.at(0); });
    operations.AddAction("new-save",
                         [](const auto&) { SceneNavigator::StartCoroutine(EntryPoint::ReloadWithNewSave()); });
    operations.AddAction("travel", [](const auto& words) {
        SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(Parse<WorldName>(words)));
    });
    operations.AddAction("language", [](const auto& words) {
        LocaleManager::SetCurrentLanguage(Parse<SystemLanguage>(words));
        LocaleManager::UpdateLangState();
    });
}
