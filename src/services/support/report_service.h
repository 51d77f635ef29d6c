#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/core/ordered_map.h"

/// What support or the developers get to see of a problem.
struct BugReport {
    std::string Email, UserDescription;
    std::vector<std::string> ConsoleLog;
    OrderedMap<std::string, std::string> SystemInformation;
    std::string ScreenshotData;  // a PNG file
};

/// Makes bug reports and sends them to the game server, for the support form and the debug console.
namespace ReportService {

/// Returns the last lines of the log, the oldest first.
std::vector<std::string> ConsoleLog();
/// Describes the device and the build, without anything that tells who the player is.
OrderedMap<std::string, std::string> SystemInformation();
/// Returns a screenshot as a PNG file, made smaller for large screens. Draws the screen anew, so call it at the end of
/// a frame.
std::string TakeScreenshot();

using CompleteCallback = std::function<void(bool isSucceed, const std::string& errorMessage)>;
/// Sends a report to the server, even without a player's id, and from versions of the game that are too old to play.
/// `onProgress` gets 0 at the start, and 1 when the report has arrived.
void Send(const BugReport& report, CompleteCallback onComplete, std::function<void(float)> onProgress);

}  // namespace ReportService
