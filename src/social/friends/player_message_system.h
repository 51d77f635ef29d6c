#pragma once
#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/fields.h"
#include "engine/core/ordered_map.h"

/// The text and heading of a message on the receiver's phone, each by the code of its language.
struct PushNotificationContent {
    OrderedMap<std::string, std::string> contents, headings;
};

struct MessageToAnotherPlayerWithPush {
    std::string action;
    std::string fID;                  // the receiver's id
    std::optional<std::string> type;  // of the push
    std::optional<PushNotificationContent> content;

    /// The message as the game server expects it.
    std::string ToText() const;
};

struct MessageFromAnotherPlayer {
    std::string uID;  // the sender's id
    std::string action, data;
    std::string id{};  // of the message; only a poll brings it
    static void Describe(Fields<MessageFromAnotherPlayer>& f);
};

/// Carries messages between players: out through the game server, in by a push or an invite link.
namespace PlayerMessageSystem {
using Data = std::map<std::string, std::string>;

/// Sends a message to another player. `FriendshipService` says when the callbacks run.
void SendMessage(const MessageToAnotherPlayerWithPush& message, std::function<void()> onComplete,
                 std::function<void()> onTimeout);
/// Handles the data of any push. A push without "action", "uID" and "data" is not from a player, and is ignored.
void ReceiveMessage(const Data& data);

/// Turns an address with "message=invite_ID" into a friend request from the player with that id, as soon as the world
/// is loaded.
void LinkReceive(const std::string& address);
void AddNewRequestByLink(const Data& data);
}  // namespace PlayerMessageSystem
