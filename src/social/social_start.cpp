/*
 * Puts friends, visits, accounts and links under the control of text commands. Questions collect
 * facts from the managers as JSON. Actions either call a manager, as the game would, or set how a
 * simulated service will answer, so that a script can fix the outcome before it triggers the
 * request. The handlers look up their managers when a command runs, not when it is registered, so
 * `StartSocial` can run before there is a `SocialDataManager`, but the friend commands cannot.
 */
#include "social/social_start.h"

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "engine/device/device.h"
#include "foundation/scene/scene_navigator.h"
#include "server/configuration/app_config_root.h"
#include "social/facebook_manager.h"
#include "social/game_service_provider_manager.h"
#include "social/simulated/account_sheet.h"
#include "social/simulated/simulated_cloud.h"
#include "social/simulated/simulated_game_service.h"
#include "social/simulated/simulated_share_sheet.h"
#include "social/simulated/simulated_social_network.h"
#include "social/social_data_manager.h"
#include "units/activities/guest_activity.h"
#include "units/units_manager.h"

namespace {

// ---- friends

Json IdsOf(const PlayerProfilesService::Profiles& profiles) {
    // Starts as an array because a default `Json` is null: an empty list has to come out as [] for
    // the scripts.
    Json ids = Json::array();
    for (const PlayerProfile* profile : profiles) ids.push_back(profile->Id);
    return ids;
}

// The help counters run in opposite directions: `here` is what is left for the friend in `host`,
// `today` what is left for all friends together, and `week` what has been spent. Two helping
// actions on a fresh day, with 5 for the friend and 60 for the day, leave `here` at 3 and `today`
// at 58, and raise `week` by 2.
Json FriendFacts() {
    const SocialDataUserSave& save = SocialDataManager::Save();
    PlayerProfilesService& profiles = SocialDataManager::PlayerProfiles();
    // The pointer is null only before the manager exists, and the two lines above need the manager
    // already.
    const VisitFriendService& visit = *SocialDataManager::VisitFriend();
    Json sent = Json::array();
    for (const SentFriendsRequest& request : save.SentFriendsRequestIds) sent.push_back(request.Id);
    return {{"me", AuthentificationManager::ServerId()},
            {"friends", save.FriendsIds},
            {"received", save.ReceivedFriendsRequestIds},
            {"sent", sent},
            {"proposed", IdsOf(profiles.PlayerProfileByRandom())},
            {"found", IdsOf(profiles.PlayerProfileBySearch())},
            {"network", IdsOf(profiles.PlayerProfilesByFbFriends())},
            {"host", visit.PlayerId()},
            {"here", visit.Guest().AvailableGuestActionsCount},
            {"today", save.GuestActionPerDay},
            {"week", save.SpentGuestActionPerWeek},
            {"rewards", save.FriendGuestRewardGiftCounter}};
}

// The four tests exclude each other, so at most one message goes out; any other action word sends
// nothing.
void SendFriendMessage(const Words& words) {
    FriendshipService& friendship = SocialDataManager::Friendship();
    const std::string &action = words.Text(0), &id = words.Text(1);
    if (action == "invite") friendship.InviteRequest(id);
    if (action == "accept") friendship.AcceptRequest(id);
    if (action == "decline") friendship.DeclineRequest(id);
    if (action == "delete") friendship.DeleteRequest(id);
}

// The profiles are fetched only after the sync has ended, so that the fetch can include players
// whom the new messages have brought in.
Routine PollFriends() {
    co_await SocialDataManager::SyncMessages().Sync();
    co_await SocialDataManager::FriendListRequest().UpdateMissingProfiles();
}

// The earlier hits are dropped before the request begins; otherwise `found` would go on listing
// them while the new search is under way. The text is taken by value because the routine can
// outlive the command that started it.
Routine SearchPlayers(std::string text) {
    SocialDataManager::PlayerProfiles().CleanUpSearchedPlayers();
    co_await SocialDataManager::FriendListRequest().SearchPlayersRoutine(std::move(text));
}

void AddFriendOperations(Operations& operations) {
    operations.AddQuestion("friends", FriendFacts);
    operations.AddQuestion("other-player ID", [](const Words& words) {
        const PlayerProfile* profile = SocialDataManager::PlayerProfiles().GetById(words.Text(0));
        // An unknown id gives an object with an empty `Id` instead of null, so a script can test
        // the same field in both cases.
        return profile ? ParseJson(ToJson(*profile)) : Json::object({{"Id", ""}});
    });
    operations.AddAction("friend invite|accept|decline|delete ID", SendFriendMessage);
    operations.AddAction("friend-push ACTION ID", [](const Words& words) {
        PlayerMessageSystem::ReceiveMessage({{"action", words.Text(0)}, {"uID", words.Text(1)}, {"data", ""}});
    });
    // The command returns without waiting for the routine. A script that asks for `friends` right
    // afterwards may still get the old lists.
    operations.AddAction("poll-friends", [] { SceneNavigator::StartCoroutine(PollFriends()); });
    operations.AddAction("search-players TEXT...",
                         [](const Words& words) { SceneNavigator::StartCoroutine(SearchPlayers(words.Rest())); });
    operations.AddAction("rename NAME...", [](const Words& words) { UserManager::MyProfile().SetName(words.Rest()); });
}

// ---- visits

/// Taps as many of the buildings that ask for help as the command says.
void HelpFriend(const Words& words) {
    // `left` counts down with each tap, and the loop passes over the remaining units once it is 0.
    // A count of 0 taps nothing and succeeds.
    int left = words.Int(0);
    for (UnitBase* unit : UnitsManager::GetMany.All())
        if (left > 0 && unit->GuestActivity && unit->GuestActivity->IsValid()) unit->MouseUp(), --left;
    // The taps already made are not taken back: if 3 buildings ask for help and the command says
    // 5, those 3 are tapped, and then the command fails with 2 left.
    if (left > 0) throw std::runtime_error("not so many buildings ask for help");
}

void AddVisitOperations(Operations& operations) {
    operations.AddAction("visit ID",
                         [](const Words& words) { SocialDataManager::FriendListRequest().StartVisit(words.Text(0)); });
    operations.AddAction("visit-mayor", [] {
        // `GoToFriend` is a routine and has to be started here, unlike `StartVisit` above, which
        // is a plain call.
        SceneNavigator::StartCoroutine(SocialDataManager::FriendListRequest().GoToFriend(SocialDataManager::MayorId));
    });
    operations.AddAction("help-friend COUNT", HelpFriend);
    operations.AddAction("go-home", [] { SceneNavigator::StartCoroutine(VisitFriendService::ReturnHome()); });
}

// ---- accounts and links

void Steer(SimulatedLogin& login, const Words& words) {
    // Only prepares the answer; nobody is signed in until a log-in is requested, for instance by
    // `sign-in`.
    login.Mode = words.Enum<SimulatedAnswer>(0);
    // Without a number the choice goes back to account 1, even if an earlier command has set
    // another.
    login.AccountOnSuccess = words.Has(1) ? words.Int(1) : 1;
}

// The ids are those that the game itself holds, not the account numbers in the simulated `Login`
// objects, so a script can check what a sign-in has changed in the game.
Json AccountFacts() {
    return {{"network", AuthentificationManager::FbProfileId()},
            {"service", AuthentificationManager::GsProfileId()},
            {"centre", AuthentificationManager::GameCenterProfileId()},
            {"rewarded", FacebookManager::IsConnectRewardReceived()},
            {"achievements", SimulatedGameService::Instance().Unlocked()}};
}

void AddAccountOperations(Operations& operations) {
    operations.AddQuestion("accounts", AccountFacts);
    operations.AddAction("social-network ask|succeed|cancel|fail|silent [ACCOUNT]",
                         [](const Words& words) { Steer(SimulatedSocialNetwork::Instance().Login, words); });
    operations.AddAction("game-service ask|succeed|cancel|fail|silent [ACCOUNT]",
                         [](const Words& words) { Steer(SimulatedGameService::Instance().Login, words); });
    operations.AddAction("sign-in social-network|game-service", [](const Words& words) {
        // Any word other than `game-service` takes the second branch, here and in `sign-out`.
        words.Text(0) == "game-service" ? GameServiceProviderManager::SignIn() : FacebookManager::ActivateFacebook();
    });
    operations.AddAction("sign-out social-network|game-service", [](const Words& words) {
        words.Text(0) == "game-service" ? GameServiceProviderManager::SignOut() : FacebookManager::LogOut();
    });
    operations.AddAction("show-achievements", GameServiceProviderManager::ShowAchievements);
    operations.AddAction("network-switches on|off", [](const Words& words) {
        // One word sets both switches; anything but `on` turns both off.
        FacebookManager::SetSwitches({.Avatars = words.Text(0) == "on", .Friends = words.Text(0) == "on"});
    });
    operations.AddAction("platform android|ios", [](const Words& words) {
        using AppStore = AppConfigRoot::AppStore;
        // Changes the store that the configuration reports while the game runs; any word but `ios`
        // selects Android.
        AppConfigRoot::Get().CurrentAppStore = words.Text(0) == "ios" ? AppStore::Apple : AppStore::Android;
    });
}

void AddLinkOperations(Operations& operations) {
    operations.AddAction("share-invite", [] {
        // The sheet opens from the callback, once there is a link. If link creation never calls
        // back, nothing is shared and the clipboard keeps its text.
        DynamicLinkService::Get().CreateAndSaveInviteLink(
            [](const std::string& link) { SocialPlatform::ShareSheet().Share(link, {}); });
    });
    // Reads the clipboard because that is where the simulated sheet puts the text. In the modes
    // cancel, fail and silent it writes nothing, so the answer may stem from an earlier share.
    operations.AddQuestion("shared", [] { return Json{{"text", Device::Get().Clipboard()}}; });
    operations.AddAction("open-link ADDRESS", [](const Words& words) { OpenLinkInGame(words.Text(0)); });
    operations.AddAction("short-links succeed|fail|silent", [](const Words& words) {
        SimulatedCloud::Instance().ShortLinks = words.Enum<SimulatedAnswer>(0);
    });
    operations.AddAction("share-sheet ask|succeed|cancel|fail|silent", [](const Words& words) {
        SimulatedShareSheet::Instance().Mode = words.Enum<SimulatedAnswer>(0);
    });
}

}  // namespace

void StartSocial() {
    ComponentTypes::Get().Register<AccountSheet>();
    // The returned reference is dropped: the call is made so that the cloud is there from the
    // start. `OpenLinkInGame` later hands its links to the same instance.
    SimulatedCloud::Instance();

    Operations& operations = Operations::Get();
    AddFriendOperations(operations);
    AddVisitOperations(operations);
    AddAccountOperations(operations);
    AddLinkOperations(operations);
}

void OpenLinkInGame(const std::string& address) {
    SimulatedCloud::Instance().OpenLink(address);
}
