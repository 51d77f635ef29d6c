#include "save/sync/save_start.h"

#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "engine/core/text/strings.h"
#include "engine/store/store.h"
#include "foundation/scene/scene_navigator.h"
#include "save/sync/request_saved_data_manager.h"

namespace {

/// Signs in with an account of a social network, as a test script asks with "login Fb 77".
void Login(const Words& words) {
    const auto social = words.Enum<ShouldSerializeSocial>(0);
    if (social != ShouldSerializeSocial::Fb) throw std::runtime_error("only Fb is known here");
    AuthentificationManager::SetFbProfileId(words.Text(1));
    SceneNavigator::StartCoroutine(RequestSavedDataManager::StartLoginAsSocial(social));
}

/// Changes the stored save for the next start of the game. In a test script, `kill` has to follow at once, or the
/// running game writes its records again.
void ChangeStore(const std::function<void(Store&)>& change) {
    change(Store::Get());
    Store::Get().Flush();
}

}  // namespace

void StartSave() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("player", [] {
        return Json{{"id", AuthentificationManager::ServerId()}, {"name", UserManager::MyProfile().Name()}};
    });
    operations.AddAction("login NETWORK ID", Login);
    operations.AddAction("install-anew", [] { ChangeStore([](Store& store) { store.DeleteAll(); }); });
    operations.AddAction("store-record KEY TEXT", [](const Words& words) {
        // Double quotes are lost when a test script is read, so single ones stand for them.
        const std::string record = Replace(words.Text(1), "'", "\"");
        ChangeStore([&](Store& store) { store.SetText(words.Text(0), record); });
    });
}
