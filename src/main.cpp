/*
 * Describes the program's options and its start, then gives control to `Launch`. The options write
 * into local variables, and the start function reads them to choose the server's address before it
 * starts the game.
 */
#include <optional>

#include "engine/app/launch.h"
#include "localserver/server_in_game.h"
#include "server/configuration/development_server.h"
#include "server/configuration/tool_choice.h"
#include "social/social_start.h"
#include "start/start_game.h"

int main(int count, char** words) {
    // The server, its address and the choice of tools outlive the game, which sends its last save while it ends.
    std::optional<ServerInGame> server;
    DevelopmentServer address;
    ToolChoice tools;

    // Local variables are destroyed in reverse order, so the program goes first, and the server
    // and tools it refers to go after it.
    Program program;
    program.Title = "Brannock Bay";
    program.Version = "16.0.0";
    program.DemoDrive = "do tutorials all ; wait 0.2 ; shot loading.png ; wait loaded ; wait 2 ; shot town.png";
    std::string url, link;
    program.Options = {
        {"--server", "URL", "plays with that local_server instead of one of its own", &url},
        {"--open-link", "URL", "starts as if the player had tapped that link", &link},
        {"--shipped", "", "plays as builds for players do, without developers' tools", &tools.IsShipped},
        {"--map-editor", "", "edits a world, in an installation that ends with the run", &tools.IsMapEditor,
         Program::Temporary},
        {"--constructor", "", "puts buildings together in the units constructor", &tools.IsConstructor, "constructor"},
        {"--add", "TEMPLATE", "places that template in the start scene, as for a test", &tools.Added},
        {"--source", "DIR", "builds and edits that copy of the project's content folder", &tools.Source}};
    // The captures are references, so this sees the values that the options have received by the
    // time it runs.
    program.Start = [&](Application& application) {
        // With `--server` the given URL is taken as it is and `server` stays empty. Otherwise a
        // server is created here and supplies its own URL.
        address.RootUrl = url.empty() ? server.emplace(application, "", ToolChoice::Sources()).Server().Url() : url;
        address.ConnectivityCheckUrl = address.RootUrl + LocalServer::ConnectivityCheckPath;
        StartGame(application);
        if (!link.empty()) OpenLinkInGame(link);
    };
    return Launch(program, count, words);
}
