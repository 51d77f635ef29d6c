/*
 * Checks the line a log call produces: the color, the class and method of the writer, then the
 * text. A handler collects the lines in order.
 */
#include "foundation/logging/debug_logger.h"

#include <gtest/gtest.h>

#include <vector>

#include "engine/core/log.h"

namespace {

struct PickUpManager {
    virtual ~PickUpManager() = default;
    void OnTap(int) { DebugLogger::Error(this, "no unit there", LogColor::Snow, LogPriority::All); }
};
// OnTap is inherited, yet the line names this class: the type comes from the object, not from
// where the method is written.
struct TutorialPickUp : PickUpManager {};

TEST(DebugLogger, TellsWhoWroteTheLine) {
    std::vector<std::string> lines;
    Log log([&](Log::Level, std::string_view line) { lines.emplace_back(line); });
    TutorialPickUp manager;
    manager.OnTap(1);
    // A null writer leaves the class blank, and the braces are plain text, not a placeholder.
    DebugLogger::Warning(nullptr, "{} stays", LogColor::Aquamarine, LogPriority::All);
    DebugLogger::Warning(nullptr, "quiet in release builds");

    ASSERT_EQ(lines.size(), DebugLogger::IsDebugBuildNow() ? 3u : 2u);
    EXPECT_EQ(lines[0], "<color=#FFFAFA>[(anonymous namespace)::TutorialPickUp OnTap]:no unit there</color>");
    EXPECT_EQ(lines[1], "<color=#7FFFD4FF>[ TestBody]:{} stays</color>");
    EXPECT_STREQ(DebugLogger::GetColor(LogColor::None), "#9932CCFF");
    EXPECT_STREQ(DebugLogger::GetColor(LogColor::Thistle), "#D8BFD8FF");
}

}  // namespace
