#pragma once
#include "engine/core/ref.h"
#include "localserver/local_server.h"
#include "localserver/server_clock.h"

class Application;

/// The local server as `./play` runs it: inside of the game's process, with its players in the installation's folder
/// and the application's time. Test scripts disturb it with these steps:
///
///     server offline              # takes no requests; also: error 4, status 500, body TEXT, drop, repeat
///     server error 4 user/sync    # only for this request; with 'next' at the end only for the next one
///     server online               # ends all these troubles
///     server delay 5              # seconds that each answer takes; 'forever' loses the answers
///     server version 4.0.0        # the oldest version of the game that the server accepts
///     server verdict 3            # what the server decides about the next save, see `SaveRequestState`
///     server ban 2                # bans the account from now on: 1 not, 2 in part, 3 in full
///     server changed {...}        # what the next answer to a save says that the server has changed
///     server present StockManager_Brannock 3 500    # puts materials into the city at the player's next start, and
///                                                   # tells the player; buildings go into UnitsManager_Brannock
///     server message 2000003 invite [TO]            # sends a message to that player, or to the newest one
///     server crowd 200            # adds so many made-up players, with ids from 2000100
///     server gift 5 10            # pushes ten bucks to the player's devices; they also wait for the next start
///     server hold 703             # lets another device hold that unit in the constructor; also: compositions, marks
///     server internet off         # with 'server offline': nothing at all answers
///     network none                # the device has no network; also: carrier, local
///     get requests                # what the server was asked; get downloads: files of the content server
///     get saves                   # only the requests about the player's save
class ServerInGame : public Watched {
public:
    /// `players` is the folder of players that several installations share, and `sources` the content that developers'
    /// tools may change.
    explicit ServerInGame(Application& application, const std::filesystem::path& players = {},
                          const std::filesystem::path& sources = {});

    LocalServer& Server() { return _server; }

private:
    void AddQuestions();
    void AddCommands();
    void KeepTime();

    LocalServer _server;
    ServerClock _clock;
    double _timeAtStart;
};
