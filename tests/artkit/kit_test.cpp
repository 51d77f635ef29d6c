#include "artkit/kit/kit.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "artkit/kit/description.h"
#include "artkit/kit/geometry.h"

using namespace artkit;

TEST(Kit, StandsOnTheMiddleOfItsFootprint) {
    // A bare pavement shows exactly its cells; whatever its place and shape, the pivot is their middle.
    for (auto [width, depth, density] : {std::tuple{2, 2, 128.0}, {6, 4, 128.0}, {1, 3, 64.0}}) {
        const Json size = {width, depth};
        const Picture picture = Trimmed(DrawDescription(
            Expanded({}, {{"footprint", size}, {"parts", {{{"draw", "paving"}, {"size", size}}}}}), density));
        EXPECT_EQ(picture.Footprint, (std::array{width, depth}));
        EXPECT_NEAR(picture.PivotX, picture.Width / 2.0, 1);
        EXPECT_NEAR(picture.PivotY, picture.Height / 2.0, 1);
        EXPECT_NEAR(picture.Width, (width + depth) * CellRight * density / PaperPerUnit, 9);  // with a little overlap
    }
}

TEST(Kit, DrawsWhatStandsInFrontLast) {
    enum { Lamp, Fence, Roof, House, Tree };
    const std::vector<std::size_t> order = BackToFront({{{4, 1, 0}, {4.2, 1.2, 3}},        // the lamp to the right,
                                                        {{0, 3.5, 0}, {3, 3.6, 1}},        // the fence to the left,
                                                        {{-0.2, -0.2, 2}, {3.2, 3.2, 4}},  // the roof on
                                                        {{0, 0, 0}, {3, 3, 2}},            // the house, and
                                                        {{-2, 0, 0}, {-1, 1, 5}}});        // a tree behind it
    auto turn = [&](std::size_t part) { return std::find(order.begin(), order.end(), part) - order.begin(); };
    for (auto [back, front] :
         {std::pair{House, Roof}, {House, Fence}, {House, Lamp}, {Roof, Lamp}, {Tree, House}, {Tree, Roof}}) {
        EXPECT_LT(turn(back), turn(front)) << back << " hides " << front;
    }
    // Parts that run into each other stay as written.
    const Room room{{0, 0, 0}, {3, 3, 2}};
    EXPECT_EQ(BackToFront({room, room, room}), (std::vector<std::size_t>{0, 1, 2}));
}

TEST(Kit, WritesOutWhatDescriptionsUse) {
    const Library library = {{"_box", Json::parse(R"({"with": {"tint": "#111111", "more": [], "top": null},
            "footprint": [2, 2], "parts": [{"draw": "box", "at": [1, 0], "colour": "$tint", "top": "$top"}, "$more"]})")},
                             {"_ring", Json::parse(R"({"use": "_ring"})")}};
    const Json description = Json::parse(R"({"use": "_box", "tint": "#ff0000", "footprint": [4, 2],
        "more": [{"draw": "ball", "repeat": [2, 0.5, 0, 1]}], "parts": [{"use": "_box", "at": [0, 5]}]})");
    EXPECT_EQ(Expanded(library, description), Json::parse(R"({"footprint": [4, 2], "parts": [
        {"draw": "box", "at": [1.0, 0.0, 0.0], "colour": "#ff0000"},
        {"draw": "ball", "at": [0.0, 0.0, 0.0]}, {"draw": "ball", "at": [0.5, 0.0, 1.0]},
        {"draw": "box", "at": [1.0, 5.0, 0.0], "colour": "#111111"}]})"));
    for (const char* wrong : {R"({"use": "_bax"})", R"({"use": "_box", "tnit": "#ff0000"})", R"({"use": "_ring"})",
                              R"({"parts": [{"draw": "box", "colour": "$tint"}]})", R"([])"}) {
        EXPECT_THROW(DrawDescription(Expanded(library, Json::parse(wrong)), 64), std::runtime_error) << wrong;
    }
}

TEST(Kit, ScattersTheSameWoodEveryTime) {
    const Json wood = Json::parse(R"({"parts": [{"draw": "ball", "at": [10, 20], "scatter": [5, 4, 2, 7]}]})");
    const Json parts = Expanded({}, wood)["parts"];
    ASSERT_EQ(parts.size(), 5u);
    EXPECT_EQ(parts, Expanded({}, wood)["parts"]);
    EXPECT_NE(parts[0]["at"], parts[1]["at"]);
    for (const Json& part : parts) {
        const auto at = part["at"].get<std::array<double, 3>>();
        EXPECT_TRUE(at[0] >= 10 && at[0] <= 14 && at[1] >= 20 && at[1] <= 22) << part;
    }
}
