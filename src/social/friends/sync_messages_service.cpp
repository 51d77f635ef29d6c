/*
 * Polls the server for friendship messages and hands the new ones to `FriendshipService`. `Sync`
 * sends the request, and its answer goes to `Apply`, which compares the message ids with those in
 * the save.
 */
#include "social/friends/sync_messages_service.h"

#include <algorithm>

#include "engine/core/log.h"
#include "foundation/lifecycle/same_city.h"
#include "foundation/scene/scene_navigator.h"
#include "server/requests/web_request_service.h"
#include "social/friends/friendship_service.h"
#include "social/friends/social_data_user_save.h"
#include "social/friends/social_request.h"

namespace {
struct SyncMessagesResponse {
    std::vector<MessageFromAnotherPlayer> Messages;
    static void Describe(Fields<SyncMessagesResponse>& f) { f("Messages", &SyncMessagesResponse::Messages); }
};
}  // namespace

Routine SyncMessagesService::Sync(std::function<void()> onComplete, std::function<void()> onTimeout) {
    WWWPostData request = SocialRequest("firebase", "getMessages", "", std::move(onTimeout));
    request.OnComplete = [this, onComplete, account = SameAccount()](const JsonText& data) {
        if (!account) return;  // the messages are for the former account
        Apply(data.Text);
        if (onComplete) onComplete();
    };
    const RoutineHandle poll = SceneNavigator::StartCoroutine(WebRequestService::SendWebRequest(std::move(request)));
    co_await poll;
}

void SyncMessagesService::Apply(const std::string& answer) {
    SyncMessagesResponse response;
    try {
        // "[]" is a bare list, not the object described above, so it is not parsed and counts as
        // no messages.
        if (answer != "[]") FromJson(answer, response);
    } catch (const JsonError& e) {
        Log::Error("the friends' messages cannot be read: {}", e.what());
        // Leaves the remembered ids as they were; `onComplete` still runs.
        return;
    }
    // Only the ids of the latest answer are kept. With a and b remembered and b and c in the
    // answer, c alone is applied, and b and c are remembered.
    const std::vector<std::string> heard = std::exchange(_save.HeardMessages, {});
    for (const MessageFromAnotherPlayer& message : response.Messages) {
        if (!message.id.empty()) _save.HeardMessages.push_back(message.id);
        // A message without an id cannot be recognized again, so it is applied whenever it comes.
        if (message.id.empty() || !std::ranges::count(heard, message.id))
            _friendshipService.ProcessMessageData(message);
    }
    if (_save.HeardMessages != heard) _save.SetDirty();
}
