/*
 * Turns the saved texts of a friend's world into unit records. Read first takes the list of keys,
 * then looks up one record for each key. Without a readable list there is nothing to show, so it
 * returns no units and starts the trip home; a fault in a single record costs only that unit.
 */
#include "units/save/friend_units.h"

#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "social/visit_friend_service.h"
#include "ui/framework/dialog/title_description_dialog_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/save/units_manager_save_service.h"

namespace {

/// Takes the player home from a friend whose city cannot be read, once the load has ended and the player has read why.
Routine GoHome() {
    using Dialog = TitleDescriptionDialogWindow;
    co_await Until(PlayState::IsWorldLoaded);
    WindowManagerHelper::OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1593704861"), {});
    // Waits for the dialog to open first: before that, the next condition would already hold, and
    // the player would leave without having read the message.
    co_await WindowManager::WaitForWindowOpen<Dialog>();
    co_await Until([] { return !WindowManager::IsWindowOpen<Dialog>(); });
    co_await VisitFriendService::ReturnHome();
}

}  // namespace

std::vector<UnitData> FriendUnits::Read(const SaveTexts& save) {
    const std::string collection = UnitsManagerSaveService::SaveCollectionKey();
    std::vector<std::string> keys;
    try {
        FromJson(save.Get(collection).Text, keys);
    } catch (const JsonError& e) {
        Log::Error("the friend's units cannot be read: {}", e.what());
        SceneNavigator::StartCoroutine(GoHome());
        return {};
    }
    std::vector<UnitData> units;
    for (const std::string& key : keys) {
        // Records lie under the collection's key, an underscore and their own key: key 12 gives a
        // name that ends in "_WorldUnit_12".
        const std::string fullKey = collection + "_" + key;
        const JsonText* record = save.Find(fullKey);
        if (!record) {
            Log::Error("Not found friend save key {}", fullKey);
            continue;
        }
        // Catches inside the loop, so that the units after a damaged one are still read.
        try {
            units.push_back(UnitData::Read(key, record->Text));
        } catch (const JsonError& e) {
            Log::Error("{} cannot be read: {}", fullKey, e.what());
        }
    }
    return units;
}
