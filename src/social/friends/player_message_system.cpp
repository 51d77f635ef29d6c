#include "social/friends/player_message_system.h"

#include <nlohmann/json.hpp>

#include "engine/core/text/strings.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/scene/scene_navigator.h"
#include "server/identity/authentification_manager.h"
#include "server/requests/web_request_service.h"
#include "social/friends/social_request.h"
#include "social/links/url_query.h"
#include "social/social_data_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/social/social_window.h"

std::string MessageToAnotherPlayerWithPush::ToText() const {
    Json message{{"action", action}, {"data", ""}, {"fID", fID}, {"type", type ? Json(*type) : Json()}};
    if (content) {
        for (const auto& [language, text] : content->contents) message["content"]["contents"][language] = text;
        for (const auto& [language, text] : content->headings) message["content"]["headings"][language] = text;
    }
    return message.dump(-1, ' ', false, Json::error_handler_t::replace);
}

void MessageFromAnotherPlayer::Describe(Fields<MessageFromAnotherPlayer>& f) {
    f("uID", &MessageFromAnotherPlayer::uID);
    f("action", &MessageFromAnotherPlayer::action);
    f("data", &MessageFromAnotherPlayer::data);
    f("id", &MessageFromAnotherPlayer::id);
}

namespace PlayerMessageSystem {
namespace {

/// Shows a friend request that came by a link. Its card needs the sender's profile, which is fetched first.
Routine ShowRequest(std::string id) {
    const SameAccount account;
    PlayerProfilesService::Ids sender{id};
    co_await SocialDataManager::FriendListRequest().UpdateCachedPlayerProfilesRoutine(std::move(sender));
    SocialDataManager::PlayerProfiles().ReceivedInviteCountChanged.Raise();
    // Waits for the end of a tutorial: a link often brings a new player, who could not close the window during one.
    while (TutorialManager::IsTutorialActive() || !PlayState::IsWorldLoaded()) co_await NextFrame();
    if (!account) co_return;
    // When the link comes from a player who is already a friend, the window opens at the list of friends.
    using Tab = SocialWindow::Tab;
    const Tab tab = SocialDataManager::PlayerProfiles().IsQxFriend(id) ? Tab::FriendsAll : Tab::FriendsRequest;
    WindowManager::AddUnique<SocialWindow>(WindowPriority::EndOfQueue, SocialWindow::Params(tab, id));
}

}  // namespace

void SendMessage(const MessageToAnotherPlayerWithPush& message, std::function<void()> onComplete,
                 std::function<void()> onTimeout) {
    WWWPostData request = SocialRequest("firebase", "send", message.ToText(), onTimeout);
    request.OnException = [onTimeout = std::move(onTimeout)](std::exception_ptr) {
        TellRefusal("flash:1585910789");
        if (onTimeout) onTimeout();  // otherwise the card's button would wait for ever
    };
    request.OnComplete = [onComplete = std::move(onComplete)](const JsonText&) {
        if (onComplete) onComplete();
    };
    WebRequestService::SendWebRequestAsync(std::move(request));
}

void ReceiveMessage(const Data& data) {
    if (!data.contains("action") || !data.contains("uID") || !data.contains("data")) return;
    if (!PlayState::IsWorldLoaded()) return;  // the next poll brings the message
    SocialDataManager::Friendship().ReceiveMessages({data.at("uID"), data.at("action"), data.at("data")});
}

void LinkReceive(const std::string& address) {
    const std::string message = UrlQuery::ValueOf(address, "message");
    const std::vector<std::string_view> parts = Split(message, "_");
    if (parts.size() < 2 || parts[0] != "invite" || parts[1].empty()) return;
    const Data data{{"uID", std::string(parts[1])}};
    PlayState::WhenWorldLoaded([data] { AddNewRequestByLink(data); });
}

void AddNewRequestByLink(const Data& data) {
    const std::string& id = data.at("uID");
    if (id == AuthentificationManager::ServerId()) return;
    SocialDataManager::PlayerProfiles().ReceiveFriendInviteRequest(id);
    SceneNavigator::StartCoroutine(ShowRequest(id));
}

}  // namespace PlayerMessageSystem
