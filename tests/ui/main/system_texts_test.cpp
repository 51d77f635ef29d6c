/*
 * Checks how a loading tip is split, by the number of characters in each line.
 */
#include <gtest/gtest.h>

#include "engine/core/text/utf8.h"
#include "ui/main/loading/offline_locales_loading.h"

namespace {

TEST(LoadingTips, LongOnesMakeTwoLines) {
    const auto lines = [](const std::string& tip) {
        const std::string text = OfflineLocalesLoading::InTwoLines(tip);
        const std::size_t end = text.find('\n');
        return end == text.npos
                   ? std::vector{CharacterCount(text)}
                   : std::vector{CharacterCount(text.substr(0, end)), CharacterCount(text.substr(end + 1))};
    };
    std::string cyrillic;
    for (int i = 0; i < 14; ++i) cyrillic += "чайки ";
    using Lengths = std::vector<int>;
    EXPECT_EQ(lines(std::string(69, 'a')), (Lengths{69}));
    // The space becomes the line break, so 71 characters make 40 and 30.
    EXPECT_EQ(lines(std::string(40, 'a') + " " + std::string(30, 'b')), (Lengths{40, 30}));
    // 84 characters, spaces included, of which the one at the break is dropped: 47 + 36 = 83.
    EXPECT_EQ(lines(cyrillic), (Lengths{47, 36}));  // counted by letters
    // Without a space the word itself is cut, and no character is lost.
    EXPECT_EQ(lines(std::string(80, 'a')), (Lengths{39, 41}));
}

}  // namespace
