#include "localserver/game_server.h"

#include <fmt/format.h>

#include <nlohmann/json.hpp>

#include "localserver/friend_requests.h"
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

/// Finds a player's id by their device's, by which players were once known. Answers "0" when the server has already
/// given out the player's save with the id: a device that still asks is a new installation, where the player has to
/// choose between two cities.
std::string MigrateId(GameServer& server, const GameRequest& request) {
    const auto player = server.Players().FindByIdentity(request.uID);
    return fmt::format(R"({{"x":{}}})", Quoted(player && server.Players().Copies(*player).empty() ? *player : "0"));
}

}  // namespace

GameServer::GameServer(const std::filesystem::path& players) : _players(players) {
    On("version/get", [](GameServer& server, const GameRequest&) {
        return fmt::format(R"({{"version":{}}})", Quoted(server.RequiredVersion));
    });
    On("user/time", [](GameServer&, const GameRequest&) { return std::string("null"); });
    On("user/migrateId", MigrateId);
    On("abtest/selectGroup", [](GameServer& server, const GameRequest& request) {
        return server.Design.SelectGroups(request.uID, request.data);
    });
    AddSaveExchange(*this);
    AddFriendRequests(*this);
    AddSupportRequests(*this);
}

std::string GameServer::Refuse(int code, const std::string& details) const {
    return Whole(code, Time, Quoted(details));
}

std::string GameServer::Answer(const GameRequest& request, const Handlers& handlers) {
    try {
        const auto handler = handlers.find(request.Name());
        if (handler != handlers.end()) return Whole(0, Time, handler->second(*this, request));
        const auto controller = handlers.lower_bound(request.ctr + "/");
        const bool isKnown = controller != handlers.end() && controller->first.starts_with(request.ctr + "/");
        return Refuse(int(isKnown ? Refusal::UndefinedAction : Refusal::UndefinedController));
    } catch (const RefusedRequest& e) {
        return Refuse(int(e.Code), e.what());
    } catch (const JsonError& e) {
        return Refuse(int(Refusal::UnreadableJson), e.what());
    }
}
