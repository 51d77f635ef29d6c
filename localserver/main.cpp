// The local server as a program of its own, for several games on this machine that share their players.
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <thread>

#include "localserver/local_server.h"
#include "localserver/server_clock.h"

namespace {

constexpr const char* Help = R"(local_server [OPTIONS]   answers the game until it is stopped
  --port NUMBER            8080 unless told otherwise
  --data DIR               where the players are kept; here unless told otherwise
  --content DIR            what build_content has made
  --source DIR             the content folder of which it was made, for the developers' tools
  --clock real|games       games: its time follows the stepped clocks of the drives that play with it
)";

// Of this type because a signal handler may set it while the loop in `main` reads it.
volatile std::sig_atomic_t isStopped = false;

}  // namespace

int main(int count, char** words) {
    LocalServer::Options options;
    options.Port = 8080;
    options.Data = ".";
    std::filesystem::path content = "content";
    // Options come in pairs of name and value. A name at the very end gets an empty value, and an
    // unknown name prints the help and ends the program, with 0 if the printing worked.
    for (int i = 1; i < count; i += 2) {
        const std::string name = words[i], value = i + 1 < count ? words[i + 1] : "";
        if (name == "--port")
            options.Port = std::atoi(value.c_str());
        else if (name == "--data")
            options.Data = value;
        else if (name == "--content")
            content = value;
        else if (name == "--source")
            options.Sources = value;
        else if (name == "--clock")
            options.FollowsGames = value == "games";
        else
            return std::fputs(Help, stdout) < 0;
    }
    try {
        options.Bundles = content / "bundles";
        options.ReadConfiguration(content);
        // Must come before the clock below, whose file lies in this folder.
        std::filesystem::create_directories(options.Data);
        LocalServer server(options);
        std::printf("%s\n", server.Url().c_str());
        // Output to a pipe is buffered, so without this a program that waits for the address might
        // not see it.
        std::fflush(stdout);
        // The handler only sets the flag. The loop notices it after its sleep of a tenth of a
        // second, and the server and the clock are then destroyed in the ordinary way.
        for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { isStopped = true; });
        ServerClock clock(options.Data / "server_clock");
        while (!isStopped) {
            if (!options.FollowsGames) server.SetTime(clock.At(std::time(nullptr)));
            std::this_thread::sleep_for(std::chrono::milliseconds(100));
        }
        return 0;
    } catch (const std::exception& e) {
        std::fprintf(stderr, "%s\n", e.what());
        return 1;
    }
}
