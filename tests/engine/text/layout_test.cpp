#include <gtest/gtest.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <glm/common.hpp>

#include "engine/app/drawing_surface.h"
#include "engine/assets/files.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/render/renderer.h"
#include "engine/render/text/markup.h"
#include "engine/render/text/text_renderer.h"
#include "engine/scene/scene.h"
#include "support/temporary_folder.h"

namespace {
constexpr Int2 ScreenSize{256, 128};

/// A folder of content with nothing in it but a font.
struct FontFolder : TemporaryFolder {
    FontFolder() {
        std::filesystem::create_directories(Path() / "fonts");
        files.AddFolder(Path());
    }
    /// The font that content is built with, from where this machine keeps it.
    void Fill() const {
        std::string found(1000, '\0');
        FILE* answer = popen("fc-match -f '%{file}' Cantarell:weight=205", "r");
        found.resize(answer ? std::fread(found.data(), 1, found.size(), answer) : 0);
        if (answer) pclose(answer);
        std::filesystem::copy_file(found, Path() / "fonts/main.otf");
    }
    Files files;
};

/// As many letters as the layout shows; outlines count as well.
std::size_t LettersOf(const TextLayout& layout, int firstCharacters = -1) {
    DrawList list;
    layout.Draw(list, {}, {}, firstCharacters);
    return list.Vertices().size() / 4;
}

class TextLayoutTest : public testing::Test {
protected:
    /// The device and the font's letters take a while, so all tests share them.
    struct Stage {
        Stage() {
            folder.Fill();
            fonts = std::make_unique<Fonts>();
        }
        FontFolder folder;
        Clock clock;
        DrawingSurface window{DrawingSurface::Kind::OffScreen, "texts", ScreenSize};
        Renderer renderer{ScreenSize};
        Atlases atlases;
        std::unique_ptr<Fonts> fonts;
    };
    static inline std::unique_ptr<Stage> stage;
    static void SetUpTestSuite() { stage = std::make_unique<Stage>(); }
    static void TearDownTestSuite() { stage.reset(); }

    std::shared_ptr<const TextLayout> Layout(std::string_view text, Vec2 box = {0, 0}) {
        return stage->fonts->Layout(text, style, box);
    }
    float WidthOf(std::string_view text) { return Layout(text)->Size().x; }
    /// A text of ASCII letters with a stroke where its lines break.
    std::string LinesOf(std::string_view text, float width) {
        const auto layout = Layout(text, {width, 0});
        std::string lines;
        for (int i = 0; i <= layout->CharacterCount(); ++i) {
            if (i > 0 && layout->CaretAt(i).y < layout->CaretAt(i - 1).y) lines += '|';
            if (i < layout->CharacterCount()) lines += text[std::size_t(i)];
        }
        return lines;
    }
    std::vector<std::uint32_t> ColorsOf(std::string_view text) {
        DrawList list;
        Layout(text)->Draw(list, {});
        std::vector<std::uint32_t> colors;
        for (std::size_t i = 0; i < list.Vertices().size(); i += 4) colors.push_back(list.Vertices()[i].Color);
        return colors;
    }

    std::vector<std::string> logged;
    Log log{[this](Log::Level, std::string_view line) { logged.emplace_back(line); }};
    TextStyle style;
};
}  // namespace

TEST_F(TextLayoutTest, BreaksLinesWhereReadersExpectIt) {
    struct Case {
        const char *text, *room, *lines;
    };
    const Case cases[] = {
        {"one two three", "one two", "one two |three"},
        {"one  two", "two", "one  |two"},
        {"one\ntwo\n", "one two", "one\n|two\n|"},
        {"a well-known baker", "a well-k", "a well-|known |baker"},
        {"so vas-y now", "so vas-", "so |vas-y |now"},
        {"walk to a town", "walk to a", "walk to |a town"},
        {"go a mountain", "mountain", "go a |mountain"},
        {"cost 24 350 now", "cost 24", "cost |24 350 |now"},
        {"are you ready ?", "are you ready", "are you |ready ?"},
        {"minus -5", "minus -", "minus |-5"},
        {"abcdefgh", "abcd", "abcd|efgh"},
        {"ab", "", "a|b"},
    };
    for (const Case& c : cases) EXPECT_EQ(LinesOf(c.text, std::max(WidthOf(c.room), 1.0f)), c.lines);
    // A box as large as the text needs holds it, whatever rounding does.
    for (std::string_view text : {"Old Mill Bakery", "1 240 / 2 000"}) {
        const Vec2 size = Layout(text)->Size();
        EXPECT_EQ(Layout(text, size)->LineCount(), 1);
    }
    const float room = WidthOf("what is that in");
    EXPECT_EQ(LinesOf("what is that in it", room), "what is |that in it") << "centred lines share their words";
    style.Align = HorizontalAlign::Left;
    EXPECT_EQ(LinesOf("what is that in it", room), "what is that in |it");
}

TEST_F(TextLayoutTest, StaysWithinItsBox) {
    const std::string_view text = "a long text with many words";
    const float line = style.Size * style.LineSpacing;
    const Vec2 box{WidthOf("a long text"), 2 * line};
    EXPECT_EQ(Layout(text, box)->LineCount(), 2) << "as many as fit";
    EXPECT_EQ(Layout(text, {box.x, 1})->LineCount(), 1) << "one at least";
    style.MaxLines = 1;
    const auto cut = Layout(text, box);
    EXPECT_LE(cut->Size().x, box.x);
    EXPECT_GT(cut->Size().x, box.x / 2);
    EXPECT_EQ(LettersOf(*cut), LettersOf(*Layout("a long te...")));

    style.SmallestSize = 5;
    const auto small = Layout(text, box);
    EXPECT_EQ(LettersOf(*small), LettersOf(*Layout(text))) << "shrinks first";
    EXPECT_LT(small->FontSize(), style.Size / 2);
    EXPECT_GT(small->Size().x, box.x * 0.9f) << "but not more than it must";
    style.SmallestSize = 20;
    EXPECT_EQ(Layout(text, box)->FontSize(), 20);
    EXPECT_LT(LettersOf(*Layout(text, box)), LettersOf(*small));
}

TEST_F(TextLayoutTest, ReadsTags) {
    const std::uint32_t white = 0xffffffff, red = 0xff0000ff, blue = 0xffff0000;
    using Colors = std::vector<std::uint32_t>;
    EXPECT_EQ(ColorsOf("a<color=#f00>b<color=\"#00f\">c</color>d</color>e"), (Colors{white, red, blue, red, white}));
    EXPECT_EQ(ColorsOf("<color=#f00><b>a</color>b</b></i>"), (Colors{red, white})) << "closed in any order";
    EXPECT_EQ(ColorsOf("<u>a</u><s>b</s>").size(), 4u) << "lines are letters too";
    EXPECT_EQ(LettersOf(*Layout("m<sup>2</sup>")), 2u);
    for (const char* text : {"<x>", "<color=none>", "<size=-1>", "<", "1<2", "<b", "<b=1>", "</x>"})
        EXPECT_EQ(LettersOf(*Layout(text)), std::string(text).size()) << text;
    EXPECT_EQ(LettersOf(*Layout(Fonts::WithoutTags("<b>a</b>"))), 8u);

    EXPECT_NEAR(WidthOf("<size=48>a</size>"), WidthOf("a") * 2, 0.01f);
    EXPECT_NEAR(WidthOf("<size=50%>a</size>b"), WidthOf("a") / 2 + WidthOf("b"), 0.01f);
    EXPECT_EQ(Layout("a<br>b")->LineCount(), 2);
    EXPECT_GT(WidthOf("a<sprite=white>b"), WidthOf("ab") + style.Size);
    MarkedText digit;
    digit.Read(R"(<sprite="Numbers" index=7>)", true);
    EXPECT_EQ(digit.Pictures.at(0).Sprite, "Numbers_7");

    style.IsRich = false;
    EXPECT_EQ(LettersOf(*Layout("<b>")), 3u);
}

TEST_F(TextLayoutTest, PutsAllOutlinesUnderAllLetters) {
    style.Edge = {0, 0, 0};
    style.EdgeWidth = 3;
    EXPECT_EQ(ColorsOf("abc"), (std::vector<std::uint32_t>{0xff000000, 0xff000000, 0xff000000, ~0u, ~0u, ~0u}));
    for (int shown = 0; shown <= 4; ++shown)
        EXPECT_EQ(LettersOf(*Layout("a bc"), shown), std::size_t(shown < 2 ? 2 * shown : 2 * shown - 2));
}

TEST_F(TextLayoutTest, FindsCaretsAndCharacters) {
    style.IsRich = false;
    for (HorizontalAlign align : {HorizontalAlign::Left, HorizontalAlign::Right}) {
        style.Align = align;
        const std::string_view text = "Ёж, ab\n\ncd ";
        const auto layout = Layout(text, {300, 200});
        ASSERT_EQ(layout->CharacterCount(), 11);
        for (int i = 0; i <= 11; ++i) EXPECT_EQ(layout->CharacterAt(layout->CaretAt(i) + Vec2(1, 10)), i);
        EXPECT_EQ(layout->CharacterAt({-50, 500}), 0);
    }
    EXPECT_EQ(Layout("", {100, 50})->CaretAt(3).x, 100) << "an empty field has its caret where letters will be";
}

TEST_F(TextLayoutTest, SharesWhatIsTheSameAndKeepsWhatIsShown) {
    const auto first = Layout("Town");
    EXPECT_EQ(first, Layout("Town"));
    EXPECT_NE(first, Layout("Town", {500, 0}));
    const Vec2 size = first->Size();
    for (int i = 0; i < 5000; ++i) Layout(std::to_string(i));
    EXPECT_EQ(first->Size(), size);
    EXPECT_EQ(LettersOf(*first), 4u);
}

TEST_F(TextLayoutTest, ShowsABoxForMissingLettersAndSaysSoOnce) {
    EXPECT_EQ(LettersOf(*Layout("字")), 1u);
    Layout("字 again");
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find("字 (U+5B57)"), std::string::npos);
    // Broken bytes and control signs do no harm.
    Layout("a\xff\t\r\x01");
}

TEST_F(TextLayoutTest, DrawsFillOutlineAndNothingBeyond) {
    style.Size = 100;
    style.Edge = {1, 0, 0};
    style.EdgeWidth = 12;
    const Vec2 screen(ScreenSize);
    DrawList list;
    list.Sprite(stage->atlases.White(), Rect{{0, 0}, screen}, {}, Color(0, 0, 1));
    Layout("I", screen)->Draw(list, {});
    stage->renderer.Draw(list, {{2 / screen.x, 0}, {0, 2 / screen.y}, {-1, -1}});
    const auto pixels = stage->renderer.ReadPixels();
    std::string row;  // through the middle, one letter for each run of a colour
    for (int x = 0; x < ScreenSize.x; ++x) {
        const std::uint8_t* p = &pixels[std::size_t(ScreenSize.y / 2 * ScreenSize.x + x) * 4];
        const char c = p[1] > 250 ? 'W' : p[0] > 250 && p[1] < 5 ? 'R' : p[2] > 250 && p[0] < 5 ? 'B' : '-';
        if (c != '-') row += c;
    }
    const auto count = [&](char c) { return std::count(row.begin(), row.end(), c); };
    EXPECT_NEAR(double(count('R')), 24, 3);
    EXPECT_NEAR(double(count('W')), 20, 5);
    EXPECT_EQ(row.find("WB"), std::string::npos);
    row.erase(std::unique(row.begin(), row.end()), row.end());
    EXPECT_EQ(row, "BRWRB");
}

TEST_F(TextLayoutTest, StandsInTheWorld) {
    ComponentTypes types;
    Routines routines;
    Scene scene;
    auto& text = scene.Create("sign").Add<TextRenderer>();
    FromJson(R"({"text": "Harbour", "size": 2, "align": "left", "vertical": "bottom", "maxLines": 1})", text);
    text.GetObject().SetPosition({10, 20});
    text.GetObject().SetScale(3);
    const auto drawnMiddle = [&] {
        DrawList list;
        text.Draw(list);
        Rect drawn{list.Vertices()[0].Position, list.Vertices()[0].Position};
        for (const Vertex& v : list.Vertices())
            drawn = {glm::min(drawn.Min, v.Position), glm::max(drawn.Max, v.Position)};
        EXPECT_TRUE(text.Bounds().Contains(drawn.Min) && text.Bounds().Contains(drawn.Max));
        return drawn.Center();
    };
    const float width = text.Layout().Size().x;
    EXPECT_NEAR(drawnMiddle().x, 10 + width * 1.5f, 0.5f);
    text.Align = HorizontalAlign::Center;
    EXPECT_NEAR(drawnMiddle().x, 10, 0.5f);
    text.Text = "H";
    EXPECT_LT(text.Layout().Size().x, width / 3);
}

TEST(Fonts, GoOnWithoutAFont) {
    std::vector<std::string> logged;
    Log log{[&](Log::Level, std::string_view line) { logged.emplace_back(line); }};
    const FontFolder folder;
    for (bool isBroken : {false, true}) {
        if (isBroken) folder.Write("fonts/main.otf", "no font");
        Fonts fonts;
        EXPECT_EQ(logged.size(), 1u);
        EXPECT_EQ(LettersOf(*fonts.Layout("Town", {}, {0, 0})), 0u);
        EXPECT_EQ(fonts.Layout("Town", {}, {0, 0})->CaretAt(2), Vec2(0, 0));
        logged.clear();
    }
}
