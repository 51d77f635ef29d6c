/*
 * Makes the friends window's components known and adds text commands that open and drive the
 * window from outside. One command reads the player's card, another opens the window on a tab, and
 * the last two act on a window that is already open. Those two go through OpenSocialWindow, which
 * throws if there is none.
 */
#include "ui/social/social_window_start.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/social/cards/social_friends_filter_panel.h"
#include "ui/social/friends/friends_panel.h"
#include "ui/social/friends/social_friends_all.h"
#include "ui/social/friends/social_friends_facebook_reward.h"
#include "ui/social/friends/social_friends_request_panel.h"
#include "ui/social/friends/social_friends_search_panel.h"
#include "ui/social/friends/sync_messages_indicator.h"
#include "ui/social/profile/custom_profile_element_tip.h"
#include "ui/social/profile/player_profile_edit_panel.h"
#include "ui/social/profile/player_profile_panel.h"
#include "ui/social/profile/player_profile_statistics_panel.h"
#include "ui/social/profile/profile_element_picker.h"
#include "ui/social/profile/social_profile_edit_name.h"
#include "ui/social/profile_look.h"
#include "ui/social/social_window.h"
#include "ui/social/tabs/tab_panel.h"

namespace {

SocialWindow& OpenSocialWindow() {
    // Tested first because the next line dereferences what Get returns.
    if (!WindowManager::IsWindowOpen<SocialWindow>()) throw std::runtime_error("the friends window is not open");
    return *WindowManager::Get<SocialWindow>();
}

void RegisterSocialComponents(ComponentTypes& types) {
    types.Register<SocialWindow, TabPanel, TabItemToggle, ProfileLook>();
    types.Register<SocialFriendsItem, SocialFriendItemVisibleButtons, SocialFriendItemHiddenButtons>();
    types.Register<SocialFriendsItemScroll, SocialFriendsItemScrollContentEmpty, SocialFriendsFilterPanel>();
    types.Register<SocialFriendsSearchItemByFilter, SocialFriendsSearchItemByServer, SyncMessagesIndicator>();
    types.Register<FriendsPanel, SocialFriendsAll, SocialFriendsFacebookReward>();
    types.Register<SocialFriendsRequestPanel, SocialFriendsSearchPanel>();
    types.Register<PlayerProfilePanel, PlayerProfileStatisticsPanel, SocialPlayerProfileStatisticsItem>();
    types.Register<PlayerProfileEditPanel, SocialProfileEditName>();
    types.Register<ProfileElementPicker, ProfileElementItem, CustomProfileElementTip>();
}

}  // namespace

void StartSocialWindow() {
    // Comes before the commands are added, so the component types are registered by the time a
    // command can open the window.
    RegisterSocialComponents(ComponentTypes::Get());

    Operations& operations = Operations::Get();
    operations.AddQuestion("my-card", [] {
        // Read inside the lambda, so each answer has the profile as it is when the question is
        // asked, not as it was at the start.
        const PlayerProfile& me = UserManager::MyProfile().Data();
        return Json{{"name", me.Common.Name},
                    {"avatar", me.View.AvatarId},
                    {"frame", me.View.FrameId},
                    {"banner", me.View.BannerId}};
    });
    // TAB is the number of a `SocialTab`, the tab on which the window opens.
    operations.AddAction("open-friends TAB [PLAYER]", [](const Words& words) {
        // The number is cast without a range check and follows the order of the enum from 0:
        // "open-friends 2" opens the friend requests and "open-friends 7" the choice of avatars.
        // Without a second word the player is "", which means nobody; it is not the missing value
        // that stands for a tap on a tab.
        SocialWindow::Params params(SocialTab(words.Int(0)), words.Has(1) ? words.Text(1) : "");
        WindowManager::AddUnique<SocialWindow>(WindowPriority::High, std::move(params));
    });
    // Shares the player's profile as the button "share" would, which no player's card shows.
    operations.AddAction("share-profile", [] {
        OpenSocialWindow().GetObject().GetBelow<SocialFriendItemHiddenButtons>(true)->ShareProfile();
    });
    // STEP is a step of the friends window's tutorial: blocks taps as that step does, until the right thing is tapped.
    operations.AddAction("social-step STEP", [](const Words& words) {
        // The number becomes a tutorial state by a plain cast. The callback only resets the
        // blocker and leaves the tutorial's timeline alone, so the next step needs a command of
        // its own.
        OpenSocialWindow().SetTutorialState(
            {TutorialSocialState(words.Int(0)), [] { UISystem::UiRaycastBlocker().Reset(); }});
    });
}
