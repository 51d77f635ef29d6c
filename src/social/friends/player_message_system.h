#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/fields.h"
#include "engine/core/ordered_map.h"

/// What the receiver's phone shows of a message, by the codes of languages.
struct PushNotificationContent {
    OrderedMap<std::string, std::string> contents, headings;
};

struct MessageToAnotherPlayerWithPush {
    std::string action;
    std::string fID;                  // the receiver
    std::optional<std::string> type;  // of the push
    std::optional<PushNotificationContent> content;

    /// As the game server wants it.
    std::string ToText() const;
};

struct MessageFromAnotherPlayer {
    std::string uID;  // the sender
    std::string action, data;
    std::string id{};  // of the message; only a poll brings it
    static void Describe(Fields<MessageFromAnotherPlayer>& f);
};

/// The way of messages between players: out through the game server, in by a push or an invite link.
namespace PlayerMessageSystem {
using Data = std::map<std::string, std::string>;

/// See `FriendshipService` for the callbacks.
void SendMessage(const MessageToAnotherPlayerWithPush& message, std::function<void()> onComplete,
                 std::function<void()> onTimeout);
/// The data of any push. Those without "action", "uID" and "data" are not from a player.
void ReceiveMessage(const Data& data);

/// An address with "message=invite_ID" becomes that player's request, as soon as the world is loaded.
void LinkReceive(const std::string& address);
void AddNewRequestByLink(const Data& data);
}  // namespace PlayerMessageSystem
