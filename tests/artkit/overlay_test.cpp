/*
 * Merges a content folder and an overlay folder into a third one and compares the outcome file by
 * file. JSON is merged member by member, the picture is carried over as it is, and neither the
 * README nor a leftover of an earlier merge may show up.
 */
#include "artkit/overlay.h"

#include <gtest/gtest.h>

#include "support/temporary_folder.h"

using namespace artkit;

TEST(OverlayTest, ChangesOnlyWhatItNames) {
    const TemporaryFolder folder;
    const auto write = [&](const std::string& place, const std::string& text) { WriteFile(folder / place, text); };
    write("content/design/lands.json", R"({
        // a comment
        "lands": [{"_id": 2, "stock": []}, {"_id": 1, "Title": "Bay", "stock": [{"Key": 3, "Value": 500}, {"Key": 4}]}],
        "zeal": {"b": [1, 2], "a": 1, "c": {"d": 4}}})");
    write("content/pictures/hut.svg", "<svg/>");
    write("overlay/README.md", "for people");
    write("overlay/texts/en.json", R"({"hello": "Hi"})");
    // "1" picks the land whose _id is 1, though it stands second in its list; "3" and "4" pick
    // stock entries by Key. An object changes an entry, null removes it, and 9, which matches
    // none, is appended.
    write("overlay/design/lands.json", R"({
        "lands": {"1": {"stock": {"3": {"Value": 800}, "4": null, "9": {"Key": 9, "Value": 12}}}},
        "zeal": {"b": 3, "a": null, "c": {"e": 5}}})");
    write("merged/old.json", "{}");

    MergeSources(folder / "content", folder / "overlay", folder / "merged");

    // ordered_json keeps the order of members, so this checks their order too.
    EXPECT_EQ(nlohmann::ordered_json::parse(ReadFile(folder / "merged/design/lands.json")).dump(),
              R"({"lands":[{"_id":2,"stock":[]},{"_id":1,"Title":"Bay","stock":[{"Key":3,"Value":800},)"
              R"({"Key":9,"Value":12}]}],"zeal":{"b":3,"c":{"d":4,"e":5}}})");
    EXPECT_EQ(ReadFile(folder / "merged/texts/en.json"), "{\n \"hello\": \"Hi\"\n}\n");
    EXPECT_EQ(ReadFile(folder / "merged/pictures/hut.svg"), "<svg/>");
    EXPECT_FALSE(exists(folder / "merged/old.json") || exists(folder / "merged/README.md"));
}
