#include "localserver/friend_requests.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/core/text/strings.h"
#include "localserver/game_server.h"

namespace {

constexpr const char* AccountKey = "UserManager_User";

// ---- finding players

struct FriendQuery {
    struct RequestedIds {
        std::vector<std::string> ServerId, FbProfileId;
        std::string Name;
        static void Describe(Fields<RequestedIds>& f) {
            f("ServerId", &RequestedIds::ServerId);
            f("FbProfileId", &RequestedIds::FbProfileId);
            f("Name", &RequestedIds::Name);
        }
    } Ids;
    struct Options {
        int MinLevel = 0, MaxUserCountToReceive = 1;
        static void Describe(Fields<Options>& f) {
            f("MinLevel", &Options::MinLevel);
            f("MaxUserCountToReceive", &Options::MaxUserCountToReceive);
        }
    } Params;
    OrderedMap<std::string, int> WorldData, UserData;  // the keys of the records that are wanted

    bool WantsProposals() const { return Ids.ServerId.empty() && Ids.FbProfileId.empty() && Ids.Name.empty(); }
    static void Describe(Fields<FriendQuery>& f) {
        f("Ids", &FriendQuery::Ids);
        f("Params", &FriendQuery::Params);
        f("WorldData", &FriendQuery::WorldData, RowsOrObject);
        f("UserData", &FriendQuery::UserData, RowsOrObject);
    }
};

/// What others may know of a player: the profile with the player's id, but not the device's. Null without a profile.
Json PublicProfile(GameServer& server, const std::string& player) {
    Json profile;
    if (server.MadeUp.Has(player))
        profile = Json::parse(MadeUpPlayers::Profile(player));
    else if (Json account = Json::parse(server.Players().Read(player, AccountKey), nullptr, false); account.is_object())
        profile = account["Profile"];
    if (!profile.contains("Common") || !profile["Common"].is_object()) return nullptr;
    profile["Id"] = player;
    profile["Common"].erase("DeviceId");
    return profile;
}

bool Matches(const FriendQuery& query, const Json& profile) {
    if (profile.is_null()) return false;
    const Json &common = profile["Common"], level = common.value("Level", Json());
    if (query.WantsProposals()) return level.is_number() && level >= query.Params.MinLevel;
    const auto text = [&](const char* key) {
        return common.contains(key) && common[key].is_string() ? common[key].get<std::string>() : std::string();
    };
    if (!query.Ids.Name.empty() && ToLower(text("Name")).find(ToLower(query.Ids.Name)) != std::string::npos)
        return true;
    return !text("FacebookId").empty() && std::ranges::count(query.Ids.FbProfileId, text("FacebookId")) > 0;
}

/// Finds the players whom a query means: those named by id, then real players, then made-up ones. The asking player is
/// found only by id.
std::vector<std::string> FindPlayers(GameServer& server, const FriendQuery& query, const std::string& asker) {
    constexpr int Most = 1000;
    const auto most = std::size_t(std::clamp(query.Params.MaxUserCountToReceive, 0, Most));
    std::vector<std::string> all = server.Players().WithRecords(), found;
    std::ranges::copy(server.MadeUp.Ids(), std::back_inserter(all));
    const auto hasRoomFor = [&](const std::string& id) {
        return found.size() < most && !std::ranges::count(found, id);
    };
    for (const std::string& id : query.Ids.ServerId)
        if (hasRoomFor(id) && std::ranges::count(all, id)) found.push_back(id);
    for (const std::string& id : all)
        if (hasRoomFor(id) && id != asker && Matches(query, PublicProfile(server, id))) found.push_back(id);
    return found;
}

/// Whether a query for players also asks for this record of a building. Queries name lists of buildings, and get the
/// records of the listed buildings with them.
bool IsWantedBuilding(const FriendQuery& query, const std::string& record) {
    for (const auto& [key, ignored] : query.WorldData)
        if (key.starts_with("UnitsManager_") && key.ends_with("_WorldUnit") &&
            (record == key || record.starts_with(key + "_")))
            return true;
    return false;
}

void WritePlayer(JsonWriter& answer, GameServer& server, const FriendQuery& query, const std::string& player) {
    answer.Key(player);
    answer.BeginObject();
    if (query.UserData.Contains(std::string(AccountKey) + ".Profile")) {
        answer.Key("UserData");
        answer.Tree({{AccountKey, {{"Profile", PublicProfile(server, player)}}}});
    }
    if (!query.WorldData.IsEmpty()) {
        answer.Key("WorldData");
        answer.BeginObject();
        for (const auto& record :
             server.MadeUp.Has(player) ? server.MadeUp.Town(player) : server.Players().Records(player)) {
            if (!IsWantedBuilding(query, record.Key)) continue;
            answer.Key(record.Key);
            answer.Part({record.Json});
        }
        answer.EndObject();
    }
    answer.EndObject();
}

std::string FriendList(GameServer& server, const GameRequest& request) {
    FriendQuery query;
    FromJson(request.data, query);
    const std::vector<std::string> players = FindPlayers(server, query, request.uID);
    if (players.empty()) return "[]";
    JsonWriter answer;
    answer.BeginObject();
    for (const std::string& player : players) WritePlayer(answer, server, query, player);
    answer.EndObject();
    return answer.Take();
}

// ---- messages

struct SentMessage {
    /// The notification on the receiver's phone, in English and perhaps in the receiver's own language.
    struct Words {
        using Texts = OrderedMap<std::string, std::string>;
        Texts contents, headings;

        static std::string ForReceiver(const Texts& texts) {
            for (const auto& [language, text] : texts)
                if (language != "en") return text;
            return texts.IsEmpty() ? "" : texts.begin()->second;
        }
        static void Describe(Fields<Words>& f) {
            f("contents", &Words::contents, RowsOrObject);
            f("headings", &Words::headings, RowsOrObject);
        }
    } content;
    std::string action, data, fID;

    static void Describe(Fields<SentMessage>& f) {
        f("action", &SentMessage::action);
        f("data", &SentMessage::data);
        f("fID", &SentMessage::fID);
        f("content", &SentMessage::content, IgnoreNull);
    }
};

bool IsAnswer(const Players::Message& message) {
    return message.Action == "accept" || message.Action == "decline" || message.Action == "delete";
}

/// The record with the friends in a player's save; null when there is none.
Json SocialRecord(GameServer& server, const std::string& player) {
    return Json::parse(server.Players().Read(player, "SocialDataManager_User"), nullptr, false);
}

constexpr const char *Friends = "FriendsIds", *Askers = "ReceivedFriendsRequestIds";

bool IsListed(const Json& social, const char* list, const std::string& player) {
    return social.is_object() && social.contains(list) && std::ranges::count(social[list], Json(player)) > 0;
}
/// Whether a player's record names the other player as a friend, or as one who has asked to be.
bool Knows(const Json& social, const std::string& player) {
    return IsListed(social, Friends, player) || IsListed(social, Askers, player);
}

/// Whether the receiver gets this message now. An "accept" has to come from somebody whom the receiver has asked, or
/// who may have opened an invite link: the receiver's save tells whether one was ever shared. Older saves do not tell,
/// and count as if one was.
bool IsWelcome(GameServer& server, const Players::Message& message, const std::string& receiver) {
    if (message.Action != "accept" || server.MadeUp.Has(receiver) || server.MadeUp.Has(message.Sender)) return true;
    if (server.Players().HasAsked(receiver, message.Sender)) return true;
    const Json social = SocialRecord(server, receiver);
    return !social.is_object() || social.value("HasSharedLink", Json()) != false;
}

constexpr const char* OwnAnswer = "own";  // the data of a message that repeats a player's own answer

/// Keeps a player's answer to a friend request until their save agrees with it. If the phone dies before it sends that
/// save, the player's next device gets the answer, as a message from the friend.
void RememberAnswer(GameServer& server, const Players::Message& message, const std::string& receiver) {
    if (!IsAnswer(message)) return;
    const bool isAccepted = message.Action == "accept";
    if (isAccepted) server.Players().SetAsked(message.Sender, receiver, true);
    server.Players().AddMessage(message.Sender, {receiver, isAccepted ? "accept" : "delete", OwnAnswer}, server.Time);
}
bool IsSettled(const Json& social, const Players::Message& message) {
    if (message.Data != OwnAnswer || !social.is_object()) return message.Data == OwnAnswer;
    return message.Action == "accept" ? IsListed(social, Friends, message.Sender) : !Knows(social, message.Sender);
}

std::string SendToPlayer(GameServer& server, const GameRequest& request) {
    SentMessage sent;
    FromJson(request.data, sent);
    const bool isReceiver =
        sent.fID != request.uID && (server.Players().Exists(sent.fID) || server.MadeUp.Has(sent.fID));
    const bool isParting = sent.action == "decline" || sent.action == "delete";
    if (!server.Players().Exists(request.uID) || (!isReceiver && !isParting))
        throw RefusedRequest(Refusal::UndefinedUser);
    if (!isReceiver) return "[]";  // the receiver has left the game, and nobody need wait for them
    const Players::Message message{request.uID, sent.action, sent.data};
    Players::Change change(server.Players());
    if (IsWelcome(server, message, sent.fID))
        PostMessage(server, sent.fID, message,
                    {SentMessage::Words::ForReceiver(sent.content.headings),
                     SentMessage::Words::ForReceiver(sent.content.contents)});
    else
        server.Players().AddMessage(sent.fID, message, server.Time);
    RememberAnswer(server, message, sent.fID);
    change.Keep();
    return "[]";
}

std::string HandOutMessages(GameServer& server, const GameRequest& request) {
    const Json social = SocialRecord(server, request.uID);
    const Json heard = social.is_object() ? social.value("HeardMessages", Json::array()) : Json::array();
    Players::Change change(server.Players());
    Json messages = Json::array();
    for (const Players::Message& message : server.Players().Messages(request.uID)) {
        if (!IsWelcome(server, message, request.uID)) continue;
        if (IsSettled(social, message) || std::ranges::count(heard, Json(message.Id)) > 0) {
            server.Players().DropMessage(message.Id);
            continue;
        }
        messages.push_back(
            {{"uID", message.Sender}, {"action", message.Action}, {"data", message.Data}, {"id", message.Id}});
    }
    change.Keep();
    return Json{{"Messages", std::move(messages)}}.dump();
}

}  // namespace

void PostMessage(GameServer& server, const std::string& receiver, const Players::Message& message,
                 Pushes::Content push) {
    // Turns a "decline" into a "delete" when its receiver has meanwhile accepted the sender, and would be left with a
    // friend who does not know of it.
    const auto isAcceptance = [&](const Players::Message& waiting) {
        return waiting.Sender == receiver && waiting.Action == "accept" && waiting.Data != OwnAnswer;
    };
    if (message.Action == "decline" && std::ranges::any_of(server.Players().Messages(message.Sender), isAcceptance))
        return PostMessage(server, receiver, {message.Sender, "delete", message.Data}, std::move(push));
    // Drops the friend request that this message answers: the answering player may know it from a push, and their next
    // poll must not bring it again.
    if (IsAnswer(message)) server.Players().DropMessages(message.Sender, receiver);
    if (message.Action == "invite") server.Players().SetAsked(message.Sender, receiver, true);
    if (message.Action == "decline" || message.Action == "delete")
        server.Players().SetAsked(receiver, message.Sender, false);
    if (message.Action == "delete") {
        server.Players().SetAsked(message.Sender, receiver, false);
        server.Players().DropMessages(receiver, message.Sender);  // what the sender has said before counts no more
    }
    if (server.MadeUp.Has(receiver)) {
        if (message.Action == "invite") PostMessage(server, message.Sender, {receiver, "accept", ""});
    } else if (receiver != Players::MayorId) {
        server.Players().AddMessage(receiver, message, server.Time);
        push.UserInfo = {{"uID", message.Sender}, {"action", message.Action}, {"data", message.Data}};
        server.Pushes().Send(receiver, push);
    }
}

void RemovePlayer(GameServer& server, const std::string& player) {
    Players& players = server.Players();
    std::vector<std::string> others = players.WithRecords();
    // Keeps only those players on the list who have to hear of the removal: friends, and those with an open request.
    // The server's own notes of requests count too, since saves may be a minute old.
    std::erase_if(others, [&](const std::string& other) {
        return !players.HasAsked(player, other) && !players.HasAsked(other, player) &&
               !Knows(SocialRecord(server, other), player);
    });
    players.Remove(player);
    for (const std::string& other : others)
        if (other != player) players.AddMessage(other, {player, "delete", ""}, server.Time);
}

void AddFriendRequests(GameServer& server) {
    server.On("friend/list", FriendList);
    server.On("firebase/send", SendToPlayer);
    server.On("firebase/getMessages", HandOutMessages);
}
