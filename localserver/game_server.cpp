#include "localserver/game_server.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "localserver/save_exchange.h"

namespace {

std::string Quoted(const std::string& text) {
    return Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
}

std::string Whole(int error, std::int64_t time, const std::string& data) {
    constexpr int Day = 86400;
    return fmt::format(R"({{"error":{},"Time":{},"Midnight":{},"__took":0.0,"data":{}}})", error, time,
                       time / Day * Day, data);
}

/// From the device's id, by which players were once known. Whoever has been given a copy of his save got his id with
/// it: a device that asks for him is a new installation, and the player has to choose.
std::string MigrateId(GameServer& server, const GameRequest& request) {
    const auto player = server.Players().FindByIdentity(request.uID);
    return fmt::format(R"({{"x":{}}})", Quoted(player && server.Players().Copies(*player).empty() ? *player : "0"));
}

// ---- other players

struct FriendQuery {
    struct RequestedIds {
        std::vector<std::string> ServerId;
        static void Describe(Fields<RequestedIds>& f) { f("ServerId", &RequestedIds::ServerId); }
    } Ids;
    OrderedMap<std::string, int> WorldData, UserData;  // the keys of the records that are wanted
    static void Describe(Fields<FriendQuery>& f) {
        f("Ids", &FriendQuery::Ids);
        f("WorldData", &FriendQuery::WorldData, RowsOrObject);
        f("UserData", &FriendQuery::UserData, RowsOrObject);
    }
};

/// A list of buildings comes with the buildings.
bool IsWanted(const OrderedMap<std::string, int>& keys, const std::string& record) {
    for (const auto& [key, ignored] : keys)
        if (record == key || record.starts_with(key + "_")) return true;
    return false;
}

/// The id of a player's device is for nobody else.
std::string ForOthers(const Players::Record& record) {
    static const Json::json_pointer deviceId("/Profile/Common/DeviceId");
    if (record.Key != "UserManager_User") return record.Json;
    Json account = Json::parse(record.Json, nullptr, false);
    if (account.contains(deviceId)) account[deviceId] = "";
    return account.dump();
}

std::string FriendList(GameServer& server, const GameRequest& request) {
    FriendQuery query;
    FromJson(request.data, query);
    const std::pair<const char*, const OrderedMap<std::string, int>*> groups[] = {{"UserData", &query.UserData},
                                                                                  {"WorldData", &query.WorldData}};
    JsonWriter answer;
    answer.BeginObject();
    bool isEmpty = true;
    for (const std::string& player : query.Ids.ServerId) {
        const auto records = server.Players().Records(player);
        if (records.empty()) continue;
        isEmpty = false;
        answer.Key(player);
        answer.BeginObject();
        for (const auto& [group, keys] : groups) {
            if (keys->IsEmpty()) continue;
            answer.Key(group);
            answer.BeginObject();
            for (const auto& record : records) {
                if (!IsWanted(*keys, record.Key)) continue;
                answer.Key(record.Key);
                answer.Part({player == request.uID ? record.Json : ForOthers(record)});
            }
            answer.EndObject();
        }
        answer.EndObject();
    }
    answer.EndObject();
    return isEmpty ? "[]" : answer.Take();
}

}  // namespace

GameServer::GameServer(const std::filesystem::path& players) : _players(players) {
    On("version/get", [](GameServer& server, const GameRequest&) {
        return fmt::format(R"({{"version":{}}})", Quoted(server.RequiredVersion));
    });
    On("user/time", [](GameServer&, const GameRequest&) { return std::string("null"); });
    On("user/migrateId", MigrateId);
    On("friend/list", FriendList);
    On("abtest/selectGroup", [](GameServer& server, const GameRequest& request) {
        return server.Design.SelectGroups(request.uID, request.data);
    });
    AddSaveExchange(*this);
}

std::string GameServer::Refuse(int code, const std::string& details) const {
    return Whole(code, Time, Quoted(details));
}

std::string GameServer::Answer(const GameRequest& request) {
    try {
        const auto handler = _handlers.find(request.Name());
        if (handler != _handlers.end()) return Whole(0, Time, handler->second(*this, request));
        const auto controller = _handlers.lower_bound(request.ctr + "/");
        const bool isKnown = controller != _handlers.end() && controller->first.starts_with(request.ctr + "/");
        return Refuse(int(isKnown ? Refusal::UndefinedAction : Refusal::UndefinedController));
    } catch (const RefusedRequest& e) {
        return Refuse(int(e.Code), e.what());
    } catch (const JsonError& e) {
        return Refuse(int(Refusal::UnreadableJson), e.what());
    }
}
