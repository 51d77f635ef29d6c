#include "social/social_start.h"

#include "engine/app/operations.h"
#include "foundation/scene/scene_navigator.h"
#include "social/facebook_manager.h"
#include "social/guest_friend_window.h"
#include "social/social_data_manager.h"

void StartSocial() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<GuestFriendWindow>();

    Operations& operations = Operations::Get();
    operations.AddAction("visit-mayor", [] { SocialDataManager::VisitFriend()->VisitMayor(); });
    operations.AddAction("sign-in", [] { FacebookManager::LoginCompleted().Raise(); });
    operations.AddAction("go-home", [] { SceneNavigator::StartCoroutine(VisitFriendService::ReturnHome()); });
}
