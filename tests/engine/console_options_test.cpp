/*
 * Checks options that are bound to variables and are read and written as text. A write goes
 * through to the bound variable, and a refused one throws and leaves it as it was.
 */
#include <gtest/gtest.h>

#include "engine/console/console_options.h"

namespace {

enum class Weather { Sun = 2, Rain = 5 };
inline auto Names(Weather) {
    return EnumNames<Weather>{{"Sun", Weather::Sun}, {"Rain", Weather::Rain}};
}

TEST(ConsoleOptionsTest, ValuesComeAndGoAsWords) {
    bool isOn = false;
    int count = 3;
    float speed = 1.5f;
    Weather weather{};
    ConsoleOptions options;
    options.Add("isOn", isOn);
    options.Add("count", count);
    options.Add("speed", speed);
    options.Add("weather", weather);
    const auto read = [&](const char* name) { return options.Find(name)->Read(); };
    const auto write = [&](const char* name, const char* text) { options.Find(name)->Write(text); };

    // The parts are "off", "3", "1.50" and an empty text; fractions are shown with two digits.
    EXPECT_EQ(read("isOn") + read("count") + read("speed") + read("weather"), "off31.50");  // 0 has no name
    write("isOn", "on");
    write("count", "-12");
    // A decimal comma is taken like a point and comes back as 0.25.
    write("speed", "0,25");
    write("weather", "Rain");
    EXPECT_EQ(read("isOn") + read("count") + read("speed") + read("weather"), "on-120.25Rain");

    // 99999999999 is a number but does not fit an int.
    for (const char* wrong : {"", "x", "1.5", "99999999999", "1 2", "nan"})
        EXPECT_THROW(write("count", wrong), std::invalid_argument) << wrong;
    EXPECT_THROW(write("weather", "Snow"), std::invalid_argument);
    EXPECT_EQ(count, -12);
    EXPECT_THROW(write("isOn", "true"), std::invalid_argument);
    EXPECT_TRUE(isOn);
}

}  // namespace
