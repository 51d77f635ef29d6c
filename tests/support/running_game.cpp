/*
 * Runs the whole game against a server in the same process, and tells when the city can be played
 * and how much memory is in use.
 */
#include "support/running_game.h"

#include <unistd.h>

#include <fstream>

#include "engine/render/renderer.h"
#include "server/configuration/tool_choice.h"
#include "start/entry_point.h"
#include "start/start_game.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/loading/loading_v2_window.h"

Application::Options RunningGame::OptionsFor(const std::filesystem::path& data) {
    // The content path is relative, so the process has to run from the folder that holds `build`.
    return {.Title = "", .Version = "16.0.0", .Content = "build/content", .Data = data};
}

bool RunningGame::IsPlaying() {
    return EntryPoint::IsWorldLoaded() && !WindowManager::IsWindowOpen<LoadingV2Window>();
}

double RunningGame::Megabytes() {
    Renderer::Get().Frame();
    Renderer::Get().ReadPixels();  // waits for the device
    double all = 0, resident = 0;
    // The second field is resident memory in pages: 5120 pages of 4096 bytes make 20 megabytes.
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * double(getpagesize()) / (1 << 20);
}

RunningGame::RunningGame(Application::Options options, const std::filesystem::path& players)
    : _application(std::move(options)) {
    // The server needs the finished application, and the addresses need the server, so `StartGame`
    // comes last.
    _server.emplace(_application, players, ToolChoice::Sources());
    _address.RootUrl = Server().Url();
    _address.ConnectivityCheckUrl = Server().ConnectivityCheckUrl();
    StartGame(_application);
}
