#include "tutorial/tutorial_manager.h"

#include "economy/account/user_manager.h"
#include "start/entry_point.h"

namespace {
// TODO: tutorial: the end of the main tutorial does this, and no longer every load.
void UnlockInterface() {
    using enum MainInterfaceElement;
    MainInterfaceService& mainUi = UserManager::MainUi();
    mainUi.Initialize();  // the user's manager hears of the load's end later than this one
    for (const auto element : {NavigationButton, TimeBonus, Offer, Ads, RewardOnTimer})
        mainUi.SetEnabled(element, true);
}
}  // namespace

Routine TutorialManager::Load(GameState) {
    Initialize(this);
    EntryPoint::OnWorldLoaded().Subscribe(this, UnlockInterface);
    co_return;
}
