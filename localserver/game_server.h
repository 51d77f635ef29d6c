#pragma once
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "localserver/design_rules.h"
#include "localserver/envelope.h"
#include "localserver/made_up_players.h"
#include "localserver/players.h"
#include "localserver/pushes.h"
#include "localserver/support_requests.h"

/// The rules of the game server: what it answers to each request. Parts of the game that ask for more add their own:
///
///     server.On("harbour/ships", [](GameServer& server, const GameRequest& request) { return std::string("[]"); });
class GameServer {
public:
    explicit GameServer(const std::filesystem::path& players);

    /// Returns the data that answers a request, as JSON. Throws `RefusedRequest` to refuse.
    using Handler = std::function<std::string(GameServer&, const GameRequest&)>;
    using Handlers = std::map<std::string, Handler>;
    void On(const std::string& name, Handler handler) { _handlers[name] = std::move(handler); }

    /// Returns the whole answer to a request: the handler's data with the error code and the server's time.
    std::string Answer(const GameRequest& request) { return Answer(request, _handlers); }
    /// Answers a request with the handlers of another server of the same form, such as the units constructor's.
    std::string Answer(const GameRequest& request, const Handlers& handlers);
    std::string Refuse(int code, const std::string& details = {}) const;

    ::Players& Players() { return _players; }
    ::Pushes& Pushes() { return _pushes; }

    std::int64_t Time = 0;                  // the server's "now", in Unix time
    std::string RequiredVersion = "0.0.0";  // the least that a game needs: its content, application and protocol
    DesignRules Design;
    MadeUpPlayers MadeUp;
    std::vector<PromoCode> PromoCodes;
    std::filesystem::path ReportsFolder;

    /// What test scripts make the server answer to the next save, whatever it would decide itself.
    struct SaveSwitches {
        std::optional<int> Verdict;
        int BanStatus = 1;    // told with every answer to a save: 1 is no ban, 2 a ban in part, 3 in full
        std::string Changed;  // JSON: what else the server says that it has changed in the save
        /// Presents for the next player who starts the game. Each names the record of the save that it goes into: the
        /// stock's for materials, the units' for buildings.
        std::vector<Players::Gift> Presents;
    } Saves;

private:
    ::Players _players;
    ::Pushes _pushes{_players, Time};
    Handlers _handlers;
};
