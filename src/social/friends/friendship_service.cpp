/*
 * Exchanges the four friendship messages with other players and applies their effects. One table
 * gives each action two handlers: one for when the server has taken the player's own message, one
 * for when the same message comes from somebody else. What the player sends goes through `Send`,
 * which changes the friend data only after the server's answer. What others send ends in
 * `ProcessMessageData`; a push gets there by way of a fetch of the sender's profile. Waiting work
 * checks that the account is still the same before it applies anything.
 */
#include "social/friends/friendship_service.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/locale/locale_manager.h"
#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/scene/scene_navigator.h"
#include "server/time/unix_time.h"
#include "social/social_data_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/social/social_window.h"

/// One of the four kinds of messages between players.
struct FriendshipService::Kind {
    struct Push {
        const char *Type, *ContentsKey, *HeadingsKey;
        SocialWindow::Tab Tab;  // the tab that shows a message which came during the start
    };
    std::string_view Action;
    void (FriendshipService::*OnSent)(const std::string& receiver);
    void (PlayerProfilesService::*OnCome)(const std::string& sender);
    // Empty for "decline" and "delete": these go out without a push text, and open no window when
    // they come in.
    std::optional<Push> Announcement = {};
};

auto FriendshipService::KindOf(std::string_view action) -> const Kind* {
    using F = FriendshipService;
    using P = PlayerProfilesService;
    using Tab = SocialWindow::Tab;
    // Static, because callers keep the pointer after the call: `Send` stores it in a callback that
    // runs when the server answers.
    static constexpr Kind kinds[] = {
        {"invite", &F::OnInviteReceived, &P::ReceiveFriendInviteRequest,
         Kind::Push{"add_friends", "flash:1594224213", "flash:1594224177", Tab::FriendsRequest}},
        {"accept", &F::OnAcceptReceived, &P::ReceiveFriendAcceptRequest,
         Kind::Push{"accept_friend", "flash:1594225035", "flash:1594224994", Tab::FriendsAll}},
        {"decline", &F::OnDeclineReceived, &P::ReceiveFriendDeclineRequest},
        {"delete", &F::OnDeleteReceived, &P::DeleteFriend},
    };
    const auto kind = std::ranges::find(kinds, action, &Kind::Action);
    return kind == std::end(kinds) ? nullptr : kind;
}

// ---- what the player sends

void FriendshipService::InviteRequest(const std::string& id, Callback onComplete, Callback onTimeout) {
    // Sends no second request: each of a player's cards on the screen can still offer to invite them.
    if (_profilesService.IsSentInviteFriend(id)) return onComplete ? onComplete() : void();
    Send("invite", id, std::move(onComplete), std::move(onTimeout));
}

void FriendshipService::AcceptRequest(const std::string& id, Callback onComplete, Callback onTimeout) {
    if (!_profilesService.IsQxFriend(id)) Send("accept", id, std::move(onComplete), std::move(onTimeout));
}

void FriendshipService::DeclineRequest(const std::string& id, Callback onComplete, Callback onTimeout) {
    if (std::ranges::count(_save.ReceivedFriendsRequestIds, id) > 0)
        Send("decline", id, std::move(onComplete), std::move(onTimeout));
}

void FriendshipService::DeleteRequest(const std::string& id, Callback onComplete, Callback onTimeout) {
    Send("delete", id, std::move(onComplete), std::move(onTimeout));
}

void FriendshipService::Send(std::string_view action, const std::string& id, Callback onComplete, Callback onTimeout) {
    // Send no message again that is still on its way: on a slow network, the player may see a new card for the same
    // friend, and press its button too. Both buttons get the one answer.
    std::weak_ptr<Senders>& sent = _onTheirWay[fmt::format("{} {}", action, id)];
    // The key joins action and receiver, such as "invite 42". The pointer locks only while the
    // request's callbacks still hold the list; after that the entry has expired, and the same
    // message can go out again.
    if (const auto senders = sent.lock()) return senders->push_back({std::move(onComplete), std::move(onTimeout)});

    // Not checked for null, so each action passed to `Send` must have its row in the table of
    // `KindOf`.
    const Kind* kind = KindOf(action);
    MessageToAnotherPlayerWithPush message{std::string(action), id, {}, {}};
    if (const auto& push = kind->Announcement) {
        const PlayerProfile* receiver = _profilesService.GetById(id);
        // The text is written in the receiver's language, which only their profile tells. Without
        // it nothing is sent, and neither callback runs.
        if (!receiver) return;
        const SystemLanguage language = receiver->Common.Language;
        message.type = push->Type;
        message.content = {{}, LocaleManager::PackLocalizedStrings(language, push->HeadingsKey)};
        // The placeholder for the player's name is "%d", although it is text: with the name Ann,
        // "%d says hello" becomes "Ann says hello".
        for (const auto& [code, text] : LocaleManager::PackLocalizedStrings(language, push->ContentsKey))
            message.content->contents[code] = Replace(text, "%d", UserManager::MyProfile().Name());
    }
    const auto senders = std::make_shared<Senders>(1, Sender{std::move(onComplete), std::move(onTimeout)});
    // Empties the shared list before it calls anybody, so no callback runs twice, and one that
    // sends again cannot disturb the loop.
    const auto tell = [senders](Callback Sender::*callback) {
        for (const Sender& sender : std::exchange(*senders, {}))
            if (sender.*callback) (sender.*callback)();
    };
    // The answer may come after a change of account; then neither the save nor the buttons hear of
    // it. Otherwise the effect comes first, so that `OnComplete` already sees the new state.
    const auto onSent = [this, kind, id, tell, account = SameAccount()] {
        if (!account) return;
        (this->*kind->OnSent)(id);
        tell(&Sender::OnComplete);
    };
    sent = senders;
    // The last callback runs after a refusal too, because `SendMessage` also calls it from
    // `OnException`.
    PlayerMessageSystem::SendMessage(message, onSent, [tell] { tell(&Sender::OnTimeout); });
}

void FriendshipService::OnInviteReceived(const std::string& id) {
    // Expires a day from now: a request sent at second 1,000,000 lasts until 1,086,400.
    const SentFriendsRequest request{id, UnixTime::NowTime() + UnixTime::TwentyFourHoursInSeconds};
    if (_profilesService.IsSentInviteFriend(id)) return;
    if (!_profilesService.IsQxFriend(id)) {  // otherwise the friend's answer was faster than the server's
        _save.SentFriendsRequestIds.push_back(request);
        _save.SetDirty();
        // The timer must get the same id and time as the saved record, since it later erases by
        // comparing both.
        _sentRequestAutoCancel.SetTimerForFriendRequest(request);
    }
    EventListener::OnDataUpdate(SocialEventData(EventType::InviteFriendshipRequest, id));
}

void FriendshipService::OnAcceptReceived(const std::string& id) {
    // Handle the player's own acceptance like one from the other player: both have made a friend, whoever asked first.
    _profilesService.ReceiveFriendAcceptRequest(id);
    // The new friend may have no stored profile yet; this fetches it without making the caller
    // wait.
    _requestService.UpdateCachedPlayerProfiles({id});
    EventListener::OnDataUpdate(SocialEventData(EventType::AcceptFriendRequest, id));
}

void FriendshipService::OnDeclineReceived(const std::string& id) {
    std::erase(_save.ReceivedFriendsRequestIds, id);
    _save.SetDirty();
    EventListener::OnDataUpdate(EventData(EventType::DeclineFriendRequest));
}

void FriendshipService::OnDeleteReceived(const std::string& id) {
    _profilesService.DeleteFriend(id);
}

// ---- what others send

void FriendshipService::ReceiveMessages(const MessageFromAnotherPlayer& data) {
    if (PlayState::IsWorldLoaded()) SceneNavigator::StartCoroutine(ProcessWithProfile(data));
}

// Takes the message by value: the routine goes on after the caller's reference may have ended.
Routine FriendshipService::ProcessWithProfile(MessageFromAnotherPlayer data) {
    const SameAccount account;
    FriendListRequestService::Ids sender{data.uID};
    co_await _requestService.UpdateCachedPlayerProfilesRoutine(std::move(sender));
    if (account) ProcessMessageData(data);
}

void FriendshipService::ProcessMessageData(const MessageFromAnotherPlayer& data) {
    const Kind* kind = KindOf(data.action);
    if (!kind || data.uID.empty()) return Log::Warning("a friend's message is not understood: {:.40}", data.action);
    (_profilesService.*kind->OnCome)(data.uID);
    // Only a message handled before the world is loaded opens the window: "invite" at the
    // requests, "accept" at the friends.
    if (kind->Announcement && !PlayState::IsWorldLoaded() &&
        MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement::FriendButton, false))
        WindowManagerHelper::OpenFriendWindow(SocialWindow::Params(kind->Announcement->Tab, data.uID));
}
