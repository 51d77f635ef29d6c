/*
 * Collects the parts of a bug report and posts them to the game server as one JSON text. The
 * collecting functions don't depend on each other; the caller puts their results into a
 * `BugReport` and passes it to `Send`. The result arrives later through callbacks.
 */
#include "services/support/report_service.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "economy/locale/locale_manager.h"
#include "engine/core/codec.h"
#include "engine/core/json.h"
#include "engine/core/log_book.h"
#include "engine/device/device.h"
#include "engine/render/pictures/picture_file.h"
#include "engine/render/renderer.h"
#include "server/configuration/app_config_root.h"
#include "server/requests/web_request_service.h"

std::vector<std::string> ReportService::ConsoleLog() {
    // Indexed by the number of the entry's level, so the order must match that enum, and a further
    // level needs a further mark.
    static constexpr const char* Marks[] = {"", "warning: ", "error: "};
    std::vector<std::string> lines;
    for (const LogBook::Entry& entry : LogBook::Get().Recent()) lines.push_back(Marks[int(entry.Level)] + entry.Text);
    return lines;
}

OrderedMap<std::string, std::string> ReportService::SystemInformation() {
    const Device& device = Device::Get();
    const AppConfigRoot& config = AppConfigRoot::Get();
    const Int2 screen = Renderer::Get().ScreenSize();
    return {{"Model", device.Model()},
            {"System", device.System()},
            {"Graphics", std::string(Renderer::Get().DeviceVersion())},
            {"Screen", fmt::format("{}x{}", screen.x, screen.y)},
            {"Language", std::string(NameOf(LocaleManager::CurrentLanguage()))},
            {"Version", device.AppVersion()},
            {"Build", fmt::format("{}.{}.{}", config.AssetBundleVersion, config.AppVersion, config.ServerVersion)}};
}

std::string ReportService::TakeScreenshot() {
    constexpr int LongestSide = 1280, PixelBytes = 4;  // so that any screen fits into a request
    Renderer& renderer = Renderer::Get();
    renderer.Frame();
    const std::vector<std::uint8_t> screen = renderer.ReadPixels();
    const Int2 full = renderer.ScreenSize();
    // Rounds up, so that the longest side never exceeds the limit. 2400x1080 gives (2400 + 1279) /
    // 1280 = 2 and a picture of 1200x540, while a side of exactly 1280 gives 1 and keeps its size.
    const int step = (std::max(full.x, full.y) + LongestSide - 1) / LongestSide;
    const Int2 size = full / step;
    std::vector<std::uint8_t> pixels;
    pixels.reserve(std::size_t(size.x * size.y * PixelBytes));
    // Takes the first pixel of each block of `step` by `step` instead of an average. With a width
    // of 2400 and step 2, pixel (3, 1) comes from index (2400 + 3) * 2 = 4806, which is (6, 2) on
    // the screen. Rows and columns left over by the division are dropped.
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x)
            std::copy_n(screen.begin() + (y * full.x + x) * step * PixelBytes, PixelBytes, std::back_inserter(pixels));
    return EncodePicture(size, pixels);
}

// Both callbacks must hold a function, since calling an empty `std::function` throws. On failure
// the progress stays at 0, and only `onComplete` tells of it.
void ReportService::Send(const BugReport& report, CompleteCallback onComplete, std::function<void(float)> onProgress) {
    constexpr float UploadTimeout = 60;
    Json system = Json::object();
    for (const auto& [name, value] : report.SystemInformation) system[name] = value;
    const Json data{{"Email", report.Email},
                    {"UserDescription", report.UserDescription},
                    {"ConsoleLog", report.ConsoleLog},
                    {"SystemInformation", system},
                    {"ScreenshotData", ToBase64(report.ScreenshotData)}};
    // The picture is in Base64 because JSON can't hold raw bytes. Typed text and log lines may
    // contain invalid UTF-8, which is replaced here; by default `dump` would throw.
    WWWPostData request("support", "report", data.dump(-1, ' ', false, Json::error_handler_t::replace));
    request.IsNeedCheckVersion = false;
    request.IsConfidential = true;
    request.Timeout = UploadTimeout;
    request.OnComplete = [onComplete, onProgress](const JsonText&) {
        onProgress(1);
        onComplete(true, {});
    };
    request.OnTimeout = [onComplete](const std::string& reason) { onComplete(false, reason); };
    request.OnException = [onComplete](std::exception_ptr) { onComplete(false, "the server has refused the report"); };
    // Comes before the sending, so that 0 is reported ahead of any result.
    onProgress(0);
    WebRequestService::SendWebRequestAsync(std::move(request));
}
