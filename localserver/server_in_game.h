#pragma once
#include "engine/core/ref.h"
#include "localserver/local_server.h"
#include "localserver/server_clock.h"

class Application;

/// The local server as `./play` runs it: inside of the game's process, with its players in the installation's folder
/// and the application's time. Drives disturb it with these steps:
///
///     server offline              # also: error 4, status 500, body TEXT, drop, repeat
///     server error 4 user/sync    # only this request; 'next' at the end: only the next one
///     server online               # everything is well again
///     server delay 5              # seconds that each answer takes; 'forever' loses them
///     server version 4.0.0        # what the game has to have at least
///     server verdict 3            # what it makes of the next save, see `SaveRequestState`
///     server ban 2                # of the account from now on: 1 not, 2 in part, 3 in full
///     server changed {...}        # told with the next answer to a save
///     server present StockManager_Brannock 3 500    # is put into the city at the player's next start, which tells
///                                                   # him; buildings go into UnitsManager_Brannock
///     server message 2000003 invite [TO]            # waits for that player, or for the newest one
///     server crowd 200            # so many more made-up players, from 2000100
///     server gift 5 10            # ten bucks, pushed to the player's devices; they wait for his next start, too
///     server hold 703             # another device has that unit in the constructor; also: compositions, marks
///     server internet off         # with 'offline': nothing at all answers
///     network none                # the device has no network; also: carrier, local
///     get requests                # what the server was asked; get downloads: files of the content server
///     get saves                   # only what was about the player's save
class ServerInGame : public Watched {
public:
    /// `players`: the folder where they are kept, when several installations share them. `sources`: what the
    /// developers' tools may change.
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
