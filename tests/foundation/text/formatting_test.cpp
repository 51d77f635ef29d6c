#include <gtest/gtest.h>

#include "foundation/text/object_extensions.h"
#include "foundation/text/string_extension.h"

namespace {
using namespace ObjectExtensions;
using namespace StringExtension;

template <class Argument>
struct Case {
    Argument argument;
    int option;
    const char* text;
};

TEST(Formatting, ShortNumbersNeverPromiseMoreThanThereIs) {
    const Case<std::int64_t> cases[] = {
        {9999, 4, "9 999"}, {10000, 4, "10K"},  {12345, 4, "12.3K"},   {999999, 4, "999.9K"},
        {1050000, 4, "1M"}, {1090000, 4, "1M"}, {1100000, 4, "1.1M"},  {2147483647, 4, "2.1B"},
        {5000, 4, "5 000"}, {5000, 3, "5K"},    {-12345, 4, "-12.3K"}, {-100000, 4, "-100K"},
        {-500, 3, "-500"},  {0, 4, "0"},        {-1005, 5, "-1 005"},  {1234567890123456, 4, "1 234 567 890 123 456"}};
    for (const auto& c : cases) EXPECT_EQ(Abbreviate(c.argument, c.option), c.text) << c.argument;
    EXPECT_EQ(ToStringWithThousandSeparator(1200000), "1 200 000");
}

TEST(Formatting, TimesKeepTheirWidth) {
    const Case<std::int64_t> cases[] = {
        {3900, 0, "1h 5m "}, {45000, 0, "12h30m"}, {93784, 0, "1d 2h 3m "}, {907200, 0, "10d12h"}, {0, 0, ""},
        {0, 1, "0s "},       {59, 2, "0m 59s"},    {0, 4, "0d 0h 0m "},     {8640000, 0, "100d"},  {-5, 0, ""}};
    for (const auto& c : cases) EXPECT_EQ(ToStringWithShortFormat(c.argument, c.option), c.text) << c.argument;
}

TEST(Formatting, SizesTakeTheNextUnitFromAThousandOn) {
    const Case<std::int64_t> cases[] = {{1536, 1, "1.5 KB"},        {1023, 3, "0.999 KB"}, {1048000, 3, "0.999 MB"},
                                        {0, 0, "0 bytes"},          {999, 0, "999 bytes"}, {-1536, 1, "-1.500 KB"},
                                        {INT64_MIN, 0, "-8.000 EB"}};
    for (const auto& c : cases) EXPECT_EQ(SizeSuffix(c.argument, c.option), c.text) << c.argument;
    EXPECT_THROW(SizeSuffix(1, -1), std::out_of_range);
}

TEST(Formatting, TextsAreCutBetweenCharacters) {
    EXPECT_EQ(Ellipsis("Привет, мэр", 8), "Приве...");
    EXPECT_EQ(Ellipsis("Привет", 6), "Привет");
    EXPECT_EQ(Ellipsis("house", 2), "...");
    EXPECT_EQ(CutTo("Świat", 6), "Świ...");
    EXPECT_EQ(CutTo("Świat", 8), "Świat");
    EXPECT_EQ(CutTo("Świat", 1), "Ś...");
    EXPECT_EQ(CutTo("", 1), "");
}

TEST(Formatting, WordsAgreeWithTheirNumber) {
    const std::string days = "[%d день|%d дня|%d дней]";
    for (int number : {1, 21, 101}) EXPECT_EQ(DeclensionOfWord(days, number), std::to_string(number) + " день");
    for (int number : {2, 24, 122}) EXPECT_EQ(DeclensionOfWord(days, number), std::to_string(number) + " дня");
    for (int number : {0, 5, 11, 12, 14, 111, 112, -1})
        EXPECT_EQ(DeclensionOfWord(days, number), std::to_string(number) + " дней");
    for (const char* plain : {"%d days", "[a|b]", "[a||b]", "[a|b|c] left", ""})
        EXPECT_EQ(DeclensionOfWord(plain, 1), plain);
}

TEST(Formatting, KnowsMailAddresses) {
    for (const char* valid :
         {"mayor@brannock.example", "a@b.co", "first.last+city@sub.example-one.org", "\"john doe\"@x.example",
          "me@[127.0.0.1]", "Mayor@BRANNOCK.Example", "ich@bücher.example"})
        EXPECT_TRUE(IsValidEmail(valid)) << valid;
    for (const char* invalid :
         {"", "   ", "mayor", "@x.example", "a..b@x.example", ".a@x.example", "a.@x.example", "a@x", "a@-x.example",
          "a@x.e", "a b@x.example", "a@x..example", "a@x.example\n", "a@b@x.example"})
        EXPECT_FALSE(IsValidEmail(invalid)) << invalid;
    EXPECT_FALSE(IsValidEmail(std::string(100000, 'a')));
}

TEST(Formatting, AddressesJoinWithOneSlash) {
    EXPECT_EQ(Append("http://x.example/a//", {"/Data", "DataSize.zip"}), "http://x.example/a/Data/DataSize.zip");
    EXPECT_EQ(Append("http://x.example", {"//"}), "http://x.example/");
}

}  // namespace
