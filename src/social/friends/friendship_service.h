#pragma once
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/routine.h"
#include "social/friends/player_message_system.h"

class FriendListRequestService;
class PlayerProfilesService;
class SentRequestAutoCancel;
class SocialDataUserSave;

/// Makes and ends friendships by four messages between two players. What the player sends counts once the server has
/// it: then `onComplete` runs. Without an answer the no-internet notice opens and `onTimeout` runs. Neither runs when
/// the server refuses, or there is nothing to send. Both may be empty, and may run after their window has closed. A
/// message sent again while it is still on its way gets the answer to the first one.
class FriendshipService : public Watched {
public:
    using Callback = std::function<void()>;

    FriendshipService(SocialDataUserSave& save, PlayerProfilesService& profiles, FriendListRequestService& requests,
                      SentRequestAutoCancel& autoCancel)
        : _save(save), _profilesService(profiles), _requestService(requests), _sentRequestAutoCancel(autoCancel) {}

    /// Sends a friend request to a player whose profile is known, unless they have already been sent one.
    void InviteRequest(const std::string& id, Callback onComplete = {}, Callback onTimeout = {});
    /// Accepts a player's friend request, unless they are a friend already. Their profile must be known.
    void AcceptRequest(const std::string& id, Callback onComplete = {}, Callback onTimeout = {});
    /// Declines a player's friend request, if there is one.
    void DeclineRequest(const std::string& id, Callback onComplete = {}, Callback onTimeout = {});
    void DeleteRequest(const std::string& id, Callback onComplete = {}, Callback onTimeout = {});

    /// Handles another player's message about a friendship, which the server has pushed. During a load the message is
    /// dropped: the next poll brings it.
    void ReceiveMessages(const MessageFromAnotherPlayer& data);
    void ProcessMessageData(const MessageFromAnotherPlayer& data);

private:
    struct Kind;
    /// The kind of friendship message that an action such as "invite" names; null for an unknown action.
    static const Kind* KindOf(std::string_view action);

    struct Sender {
        Callback OnComplete, OnTimeout;
    };
    using Senders = std::vector<Sender>;

    void Send(std::string_view action, const std::string& id, Callback onComplete, Callback onTimeout);
    Routine ProcessWithProfile(MessageFromAnotherPlayer data);

    // Called when the server has received this player's message about a friendship, such as a friend request.
    void OnInviteReceived(const std::string& id);
    void OnAcceptReceived(const std::string& id);
    void OnDeclineReceived(const std::string& id);
    void OnDeleteReceived(const std::string& id);

    SocialDataUserSave& _save;
    PlayerProfilesService& _profilesService;
    FriendListRequestService& _requestService;
    SentRequestAutoCancel& _sentRequestAutoCancel;
    std::map<std::string, std::weak_ptr<Senders>> _onTheirWay;  // by action and receiver; the requests own them
};
