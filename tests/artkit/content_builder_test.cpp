#include "artkit/content_builder.h"

#include <gtest/gtest.h>

#include <map>

#include "artkit/png_file.h"
#include "artkit/source_file.h"
#include "support/temporary_folder.h"

using namespace artkit;
namespace fs = std::filesystem;

namespace {

class ContentBuilderTest : public testing::Test {
protected:
    ContentBuilderTest() {
        Write("pictures/town/atlas.json", R"({"density": 64, "kind": "world"})");
        Write("pictures/town/houses.json", R"({
            // a comment
            "_hut": {"with": {"roof": "#ef6a4f"}, "footprint": [2, 2], "parts": [
                {"draw": "house", "at": [0.2, 0.2], "size": [1.6, 1.6, 1], "roof": {"colour": "$roof"}}]},
            "hut": {"use": "_hut"},
            "walker": {"with": {"step": 0}, "frames": 2, "parts": [{"draw": "person", "step": "$step"}]}
        })");
        Write("pictures/window/atlas.json", R"({"density": 2, "sprites": {"panel": {"border": [3, 4, 3, 4]}}})");
        Write("pictures/window/panel.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="12" height="10">
            <rect x="1" y="1" width="10" height="8" fill="#ff8000"/></svg>)");
        Write("animations/people.json", R"({"name": "people", "clips": [
            {"name": "walk", "frameSeconds": 0.1, "loop": true, "frames": ["walker_0", "walker_1"]}]})");
        Write("texts/en.json", "{\n  // greeting\n  \"hello\": \"see http://x\"\n}\n");
        Write("shaders/sprite.frag", "void main() {} // stays\n");
    }

    void Write(const std::string& place, const std::string& text) { WriteFile(_folder / "content" / place, text); }
    BuildReport Build(const std::string& out = "out") { return BuildContent(_folder / "content", _folder / out, "1"); }
    std::string Built(const std::string& place) { return ReadFile(_folder / "out" / place); }
    Json Sprite(const std::string& atlas, const std::string& name) {
        const Json list = Json::parse(Built("pictures/" + atlas + ".json"));
        for (const Json& sprite : list["sprites"]) {
            if (sprite["name"] == name) return sprite;
        }
        return nullptr;
    }
    std::map<std::string, std::string> Everything(const std::string& out) {
        std::map<std::string, std::string> files;
        for (const auto& entry : fs::recursive_directory_iterator(_folder / out)) {
            if (entry.is_regular_file()) files[entry.path().lexically_relative(_folder / out)] = ReadFile(entry.path());
        }
        return files;
    }

    const TemporaryFolder _folder;
};

}  // namespace

TEST_F(ContentBuilderTest, BuildsTheSameOnceAndOnlyWhatChanged) {
    EXPECT_EQ(Build().Errors, std::vector<std::string>{});
    Build("again");
    EXPECT_EQ(Everything("out"), Everything("again"));
    EXPECT_EQ(Build().Built, 0);

    // Texts lose their comments and nothing else.
    EXPECT_EQ(Json::parse(Built("texts/en.json")), Json({{"hello", "see http://x"}}));
    EXPECT_EQ(Built("shaders/sprite.frag"), "void main() {} // stays\n");

    // A part that only one atlas uses concerns that atlas alone; what has no source any more goes.
    const std::string window = Built("pictures/window_0.png"), town = Built("pictures/town_0.png");
    Write("pictures/town/more.json", R"({"hut_blue": {"use": "_hut", "roof": "#5b86d6"}})");
    fs::remove(_folder / "content/shaders/sprite.frag");
    EXPECT_EQ(Build().Built, 1);
    EXPECT_NE(Built("pictures/town_0.png"), town);
    EXPECT_EQ(Built("pictures/window_0.png"), window);
    EXPECT_FALSE(fs::exists(_folder / "out/shaders/sprite.frag"));
}

TEST_F(ContentBuilderTest, SaysWhereASpriteLiesAndHowItStands) {
    Build();
    const Json panel = Sprite("window", "panel"), hut = Sprite("town", "hut");
    EXPECT_EQ(panel["border"], Json({6, 8, 6, 8}));
    EXPECT_EQ(panel["rect"][2], 24);  // interface pieces keep their empty edge
    EXPECT_EQ(hut["footprint"], Json({2, 2}));
    EXPECT_FALSE(Sprite("town", "walker_1").is_null());
    EXPECT_TRUE(Sprite("town", "_hut").is_null());

    // The outline holds the house and leaves its soft shadow, which falls to the right, outside.
    const auto rect = hut["rect"].get<std::array<int, 4>>();
    int right = 0;
    for (const Json& corner : hut["outline"]) right = std::max(right, corner[0].get<int>());
    EXPECT_LE(hut["outline"].size(), 24u);
    EXPECT_GT(right, rect[2] / 2);
    EXPECT_LT(right, rect[2]);

    // Transparent pixels beside a drawing have its colour, so that filtering draws no dark rim.
    const Picture page = DecodePng(_folder / "out/pictures/window_0.png");
    const int x = panel["rect"][0], y = panel["rect"][1];
    EXPECT_EQ(page.At(x + 1, y + 8), (Pixel{255, 128, 0, 0}));
    EXPECT_EQ(page.At(x - 1, y + 8), (Pixel{255, 128, 0, 0}));
    EXPECT_EQ(page.At(x + 2, y + 8), (Pixel{255, 128, 0, 255}));
}

TEST_F(ContentBuilderTest, CutsWhatIsLargerThanAPageAndDrawsOthersAgain) {
    Write("pictures/ground/atlas.json", R"({"density": 64, "kind": "world", "sprites": {"meadow": {"cut": 100}}})");
    Write("pictures/ground/meadow.json", R"({"meadow": {"parts": [{"draw": "box", "size": [8, 8, 0.1]}]}})");
    Write("pictures/icons/atlas.json", R"({"density": 16, "kind": "world", "again": {"House": "hut"},
        "under": {"draw": "paving", "size": [2, 2]}})");
    EXPECT_EQ(Build().Errors, std::vector<std::string>{});

    // All pieces have one place; put there, they cover the meadow edge to edge.
    const Json list = Json::parse(Built("pictures/ground.json"));
    ASSERT_GT(list["sprites"].size(), 2u);
    double left = 1e9, right = -1e9;
    for (const Json& piece : list["sprites"]) {
        EXPECT_LE(piece["rect"][2], 100);
        left = std::min(left, -piece["pivot"][0].get<double>());
        right = std::max(right, piece["rect"][2].get<double>() - piece["pivot"][0].get<double>());
    }
    EXPECT_NEAR(right - left, 16 * 0.2295 * 64, 12);

    const Json large = Sprite("town", "hut"), small = Sprite("icons", "House");
    EXPECT_LT(small["rect"][3].get<int>() * 3, large["rect"][3].get<int>());
}

TEST_F(ContentBuilderTest, TellsMistakesWithTheirPlaceAndGoesOn) {
    Write("pictures/icons/atlas.json", R"({"density": 16, "kind": "world", "again": {"House": "hut"}})");
    Build();
    const std::string town = Built("pictures/town_0.png"), icons = Built("pictures/icons_0.png");
    struct Case {
        const char *File, *Text, *Message;
    };
    for (const Case& c : std::vector<Case>{
             {"texts/de.json", "{\n  \"a\": 1,\n  \"b\" 2\n}", "de.json:3:7: "},
             {"pictures/town/bad.json", "{\n\n  \"x\": }", "bad.json:3:8: "},
             {"pictures/town/bad.json", "{\n  \"x\": {\"parts\": [{\"draw\": \"castle\"}]}}",
              "bad.json:2:3: x: the kit cannot draw 'castle'"},
             {"pictures/town/bad.json", "{ \"x\": {\"parts\": [{\"draw\": \"box\", \"colr\": 1}]}}",
              "bad.json:1:3: x: box knows no 'colr'"},
             {"pictures/town/bad.json", "{ \"x\": {\"use\": \"_hat\"}}",
              "bad.json:1:3: x: there is no description \"_hat\""},
             {"pictures/window/hut.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\"/>",
              "hut: there is another picture of this name"},
             {"pictures/window/bad.svg", "<svg", "bad.svg:1:1: bad: "},
             {"animations/bad.json",
              "{\"clips\": [{\"name\": \"w\", \"frameSeconds\": 1,\n \"frames\": [\"walker_9\"]}]}",
              "bad.json:2:13: there is no sprite \"walker_9\""},
             {"fonts/fonts.json", "{\"main\": \"No Such Face\"}",
              "fonts.json:1:2: the font 'No Such Face' is not installed"}}) {
        Write(c.File, c.Text);
        Write("texts/fr.json", Json(c.Message).dump());
        const BuildReport report = Build();
        ASSERT_EQ(report.Errors.size(), 1u) << c.Message;
        EXPECT_NE(report.Errors[0].find(c.Message), std::string::npos) << report.Errors[0];
        EXPECT_EQ(Json::parse(Built("texts/fr.json")), Json(c.Message));  // the rest was built
        EXPECT_EQ(Built("pictures/town_0.png"), town);                    // and good pictures stayed
        fs::remove(_folder / "content" / c.File);
    }
    EXPECT_EQ(Build().Errors, std::vector<std::string>{});
    Write("pictures/town/atlas.json", "{");
    EXPECT_FALSE(Build().Errors.empty());
    EXPECT_EQ(Built("pictures/town_0.png"), town);
    Write("pictures/town/houses.json", "{");
    EXPECT_FALSE(Build().Errors.empty());
    EXPECT_EQ(Built("pictures/icons_0.png"), icons);  // which draws one of the houses again
}
