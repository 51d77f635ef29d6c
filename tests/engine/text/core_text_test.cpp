#include <gtest/gtest.h>

#include "engine/core/codec.h"
#include "engine/core/log.h"
#include "engine/core/text/host_name.h"
#include "engine/core/text/numbers.h"
#include "engine/core/text/pattern.h"
#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"

using namespace std::string_view_literals;

TEST(Utf8, CutsAndCountsWholeCharacters) {
    const std::string_view text = "aЖ€😀z";  // 1, 2, 3, 4 and 1 bytes; 1, 1, 1, 2 and 1 units
    EXPECT_EQ(CharacterCount(text), 5);
    EXPECT_EQ(Utf16Length(text), 6);
    EXPECT_EQ(FirstCharacters(text, 3), "aЖ€");
    EXPECT_EQ(FirstCharacters(text, 9), text);
    EXPECT_EQ(Utf16Part(text, 1, 2), "Ж€");
    EXPECT_EQ(Utf16Part(text, 2, 2), "€") << "half of a pair is left out";
    EXPECT_EQ(Utf16Part(text, 3, 3), "😀z");
    EXPECT_EQ(Utf16Part(text, 6, 3), "");
}

TEST(Utf8, TellsBrokenBytesFromCharacters) {
    // overlong, a lone half of a pair, beyond the last character, cut off, a stray byte
    for (std::string_view broken : {"\xc0\xaf"sv, "\xed\xa0\x80"sv, "\xf4\x90\x80\x80"sv, "ab\xe2\x82"sv, "\x80"sv}) {
        EXPECT_FALSE(IsUtf8(broken));
        EXPECT_TRUE(IsUtf8(CleanUtf8(broken)));
    }
    EXPECT_EQ(CleanUtf8("a\xffЖ"), "a\uFFFDЖ");
}

TEST(Utf8, BringsAnyRowOfUnitsBack) {
    const std::u16string units = {u'a', 0xd83d, 0xde00, 0xdc00, 0xd800, 0, u'Ж'};
    const std::string text = FromUtf16(units);
    EXPECT_EQ(ToUtf16(text), units);
    EXPECT_EQ(Utf16Length(text), 7);
}

TEST(Strings, ChangeCaseOfAllLanguagesOfTheGame) {
    EXPECT_EQ(ToUpper("łąka żółć œuf ÿ ёж їжак größe 5÷"), "ŁĄKA ŻÓŁĆ ŒUF Ÿ ЁЖ ЇЖАК GRÖßE 5÷");
    EXPECT_EQ(ToLower("ŁĄKA ŻÓŁĆ ŒUF Ÿ ЁЖ ЇЖАК 5×"), "łąka żółć œuf ÿ ёж їжак 5×");
    EXPECT_TRUE(EqualIgnoringCase("Ёлка", "ёЛКА"));
    EXPECT_FALSE(EqualIgnoringCase("Ёлка", "ёлк"));
}

TEST(Strings, SplitReplaceAndTrim) {
    EXPECT_EQ(Split("a;;b;", ";"), (std::vector<std::string_view>{"a", "", "b", ""}));
    EXPECT_EQ(Split("", ";"), std::vector<std::string_view>{""});
    EXPECT_EQ(Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Replace("{0} of {1}", "{1}", "{0}"), "{0} of {0}");
    EXPECT_EQ(Trim("\t a b \r\n"), "a b");
    EXPECT_EQ(Trim(" \n"), "");
}

TEST(Numbers, ReadAsTheyShould) {
    EXPECT_EQ(GroupedNumber(-1234567), "-1 234 567");
    EXPECT_EQ(GroupedNumber(999), "999");
    EXPECT_EQ(GroupedNumber(INT64_MIN, "."), "-9.223.372.036.854.775.808");

    EXPECT_EQ(FixedNumber(2.675, 2), "2.68");
    EXPECT_EQ(FixedNumber(2.5, 0), "3");
    EXPECT_EQ(FixedNumber(-0.001, 2, ','), "0,00");
    EXPECT_EQ(FixedNumber(1234.5, 1, ','), "1234,5");

    const std::pair<float, const char*> general[] = {
        {1e7f, "1E+07"},     {1234567, "1234567"},      {0.1f, "0.1"}, {1 / 3.0f, "0.3333333"}, {-0.0f, "0"},
        {0.00001f, "1E-05"}, {16777216, "1.677722E+07"}};
    for (const auto& [value, text] : general) EXPECT_EQ(GeneralNumber(value), text);

    EXPECT_EQ(ParseNumber(" 1,5 ", ','), 1.5);
    EXPECT_EQ(ParseNumber("+1e3"), 1000);
    for (const char* wrong : {"", "1.5x", "1,5", "+-1", "nan", "1e999"}) EXPECT_FALSE(ParseNumber(wrong)) << wrong;
    EXPECT_FALSE(ParseNumber("1.5", ','));

    EXPECT_EQ(ElapsedTime(3 * 3600 + 4 * 60 + 5.25), "03:04:05.2500000");
    EXPECT_EQ(ElapsedTime(59.99999999), "00:01:00.0000000");
}

TEST(HostName, TurnsIntoAscii) {
    EXPECT_EQ(AsciiHostName("Town.Example"), "town.example");
    EXPECT_EQ(AsciiHostName("Bäckerei-Größe.МЕЛЬНИЦА-2"), "xn--bckerei-gre-46a9cvq.xn---2-6kctprfk6ftc");
    EXPECT_EQ(AsciiHostName("хлеб字麵包店"), "xn--90ahr3b1668eepkpqfz03m");
    for (const std::string& wrong : {std::string("a..b"), std::string(), std::string(64, 'a'), std::string("\xff.de")})
        EXPECT_FALSE(AsciiHostName(wrong)) << wrong;
}

class PatternTest : public testing::Test {
protected:
    std::vector<std::string> logged;
    Log log{[this](Log::Level, std::string_view line) { logged.emplace_back(line); }};
};

TEST_F(PatternTest, FindsGroupsAndReplaces) {
    const Pattern pattern("(?<name>\\w+)(?:=(\\d+))?(?=;)", Pattern::Case::Ignored);
    const PatternMatch match = pattern.Search("x, Ёж=12; b;");
    ASSERT_TRUE(match);
    EXPECT_EQ(match.Groups, (std::vector<std::string_view>{"Ёж=12", "Ёж", "12"}));
    const PatternMatch next = pattern.Search("x, Ёж=12; b;", 10);
    EXPECT_EQ(next.Groups, (std::vector<std::string_view>{"b", "b", ""}));
    EXPECT_EQ(pattern.Replace("a=1; b;", "<${name}:$2$$>"), "<a:1$>; <b:$>;");
    EXPECT_EQ(Pattern("").Replace(std::string(90, 'a'), "--")->size(), 90 + 91 * 2);

    EXPECT_TRUE(Pattern("ёж|ёжик", Pattern::Case::Ignored).Matches("ЁЖИК")) << "the whole text decides";
    EXPECT_FALSE(Pattern("ёж").Matches("ёжик"));
}

TEST_F(PatternTest, WhatIsTypedIsAPatternOrMeansItself) {
    const auto finds = [](std::string_view typed, std::string_view text) {
        return bool(Pattern::Typed(typed).Search(text));
    };
    EXPECT_TRUE(finds("smoke.*3", "Thick Smoke 3"));
    EXPECT_TRUE(finds("barn (O", "Old Barn (old)"));
    EXPECT_FALSE(finds("(", "Old Barn"));
    EXPECT_TRUE(finds("", "anything"));
}

TEST_F(PatternTest, AnswersFailedForWhatIsBrokenOrRunsAway) {
    const Pattern broken("(a");
    EXPECT_FALSE(broken.IsValid());
    EXPECT_EQ(broken.Search("a").Result, PatternMatch::End::Failed);
    EXPECT_FALSE(broken.Replace("a", ""));

    const Pattern runaway("^(a+)+$");
    const std::string text = std::string(60, 'a') + "b";
    EXPECT_EQ(runaway.Search(text).Result, PatternMatch::End::Failed);
    EXPECT_FALSE(runaway.Replace(text, ""));
    EXPECT_TRUE(runaway.Search("aaa")) << "the next text may be fine";
    EXPECT_EQ(logged.size(), 2u) << "each pattern complains once";
}

TEST(Codec, DigestsAndBase64MatchKnownAnswers) {
    EXPECT_EQ(Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
    const std::pair<std::string_view, std::string_view> rows[] = {
        {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"\xff\0\xfe?"sv, "/wD+Pw=="}};
    for (const auto& [data, text] : rows) {
        EXPECT_EQ(ToBase64(data), text);
        EXPECT_EQ(FromBase64(text), data);
    }
    EXPECT_EQ(FromBase64("Zm9v\r\nZg"), "foof");
    for (const char* wrong : {"Z", "Zg==Zg==", "Zm 9v", "Zm-v"}) EXPECT_FALSE(FromBase64(wrong)) << wrong;
}

TEST(Codec, DeflatesBothWaysWithinBounds) {
    std::string data(100'000, 'x');
    for (std::size_t i = 0; i < data.size(); i += 7) data[i] = char(i * i);
    const std::string packed = Deflate(data);
    EXPECT_LT(packed.size(), data.size() / 2);
    EXPECT_EQ(Inflate(packed, data.size()), data);
    EXPECT_FALSE(Inflate(packed, data.size() - 1));
    EXPECT_FALSE(Inflate(packed.substr(0, packed.size() / 2), data.size()));
    EXPECT_FALSE(Inflate("\xff\xff nothing", 1000));
    EXPECT_EQ(Inflate(Deflate(""), 0), "");
}
