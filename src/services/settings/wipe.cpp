#include "services/settings/wipe.h"

#include "engine/app/application.h"
#include "engine/store/store.h"
#include "foundation/lifecycle/play_state.h"
#include "save/save_system.h"
#include "server/identity/authentification_manager.h"
#include "server/requests/web_request_service.h"

void WipeUser() {
    WWWPostData request("user", "wipe");
    const std::string identityKey = PlayerInfoData().GetSaveKey();
    const std::string identity = Store::Get().GetText(identityKey);

    SaveSystem::ReplaceAll({});
    PlayState::Get().SetSaveGone();
    Store::Get().DeleteAll();
    Store::Get().SetText("IsUserWipe", "");

    bool isWiped = false;
    request.IsNeedCheckVersion = false;
    request.OnComplete = [&isWiped](const JsonText&) { isWiped = true; };
    WebRequestService::SendWebRequestInEditor(request);
    // Keeps the player's identity if the server has not answered: the next start asks it again to delete the city, and
    // has to say whose.
    if (!isWiped && !identity.empty()) Store::Get().SetText(identityKey, identity);
    Application::Get().Quit();
}
