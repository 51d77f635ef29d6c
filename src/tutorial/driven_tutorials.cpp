/*
 * Decides which tutorials a run plays: a map editor run gets none, another run on a screen gets
 * all, and one off screen gets the choice that `Set` last wrote to the store.
 */
#include "tutorial/driven_tutorials.h"

#include "engine/app/application.h"
#include "engine/store/store.h"
#include "server/configuration/app_config_root.h"

namespace {
constexpr const char* WantedTutorialsKey = "WantedTutorials_Device";
}

DrivenTutorials::Wanted DrivenTutorials::Get() {
    if (AppConfigRoot::Get().IsMapEditorEnabled()) return Wanted::None;
    if (!Application::Get().Settings().IsOffScreen) return Wanted::All;
    const std::string wanted = Store::Get().GetText(WantedTutorialsKey);
    // Text other than these two gives `None`.
    return wanted == "all" ? Wanted::All : wanted == "small" ? Wanted::Small : Wanted::None;
}

void DrivenTutorials::Set(Wanted wanted) {
    Store::Get().SetText(WantedTutorialsKey, wanted == Wanted::All ? "all" : wanted == Wanted::Small ? "small" : "");
}
