#include "gamedata/bundles/bundle_packer.h"

#include <nlohmann/json.hpp>

#include "engine/assets/fixture.h"
#include "gamedata/bundles/bundle_groups.h"
#include "gamedata/bundles/bundle_lists.h"

namespace {

TEST(BundleGroups, TheFirstRowThatFitsDecides) {
    BundleGroupDataModel groups;
    FromJson(R"({"_data": [{"RegularString": "anim", "DownloadBehavior": "ByUpdate", "UnpackBehavior": "Delayed"},
                           {"RegularString": "^wv"}]})",
             groups);
    EXPECT_EQ(groups.FirstFor("wv_(ANIM)"), &groups.Data[0]);
    EXPECT_EQ(groups.FirstFor("WV_1"), &groups.Data[1]);
    EXPECT_FALSE(groups.FirstFor("1_wv"));
    groups.Data[1].RegularString = "wv";
    EXPECT_TRUE(groups.FirstFor("1_wv"));

    for (const char* first : {"0_(anim)", "1_(anim)", "wv_(anim)"}) EXPECT_TRUE(IsInFirstSet(groups, first)) << first;
    for (const char* later : {"2_(anim)", "10_(anim)"}) EXPECT_FALSE(IsInFirstSet(groups, later)) << later;
    for (const auto& [name, world] : {std::pair{"1_(bs,ic)_units", "1"}, {"_2_x", "2"}, {"gd", "gd"}, {"_", ""}})
        EXPECT_EQ(WorldTokenOf(name), world);
}

class BundlePackerTest : public AssetTest {
protected:
    BundlePackerTest() {
        Write("files/bundles.json", R"json({"Data": {"gd_all": ["models/*"], "languages": ["texts/*"]},
            "Art": {"1_(anim)": ["animations/1_*"], "0_(ic)": ["pictures/*(IC)*"], "2_(wr)": ["worlds/2_*"],
                    "wv": ["templates/*(wv).json"], "1_(none)": ["nothing/*"]}, "Application": ["texts/*"]})json");
        Write("files/RuntimeModels/BundleGroupsMain.json", R"json({"_data": [
            {"RegularString": "^(gd_|languages|wv)", "DownloadBehavior": "AtStartUp"},
            {"RegularString": "\\((anim|ic|wr)\\)", "DownloadBehavior": "ByUpdate"}]})json");
        Write("files/models/Prices.json", R"({"title": "first"})");
        Write("files/texts/en.json", "{}");
        Write("files/pictures/0_food_(IC).json",
              R"json({"pages": ["0_food_(IC)_0.png"], "sprites": [{"name": "bread"}]})json");
        Write("files/pictures/0_food_(IC)_0.png", "a picture");
        Write("files/pictures/interface.json", "{}");
        Write("files/animations/1_all_Cars_van.json", R"({"clips": [{"name": "van_walk"}]})");
        Write("files/worlds/2_(WR)_WorldStructureModel.WorldStructureModel.json", "{}");
        Write("files/templates/1_(wv).json", "{}");
        Write("files/build.json", "the builder's own");
        assets.Register<BundlesResources>();
    }
    PackReport Pack(const char* out = "out") { return PackBundles(folder / "files", folder / out, "tool"); }
    std::string Read(const std::string& file) { return files.Read(file).value_or("nothing"); }
    bool IsThere(const std::string& file) { return std::filesystem::exists(folder / "out" / file); }
};

TEST_F(BundlePackerTest, SharesOutWhatWasBuilt) {
    PackReport report = Pack();
    EXPECT_EQ(report.Errors, std::vector<std::string>());
    EXPECT_EQ(report.Built, 6);
    for (const char* file :
         {"AssetBundles/Data/Data", "AssetBundles/Art/ArtSize", "AssetBundles/Art/0_(ic)", "texts/en.json",
          "bundles/Art/2_(wr).zip", "bundles/Art/Art.zip", "pictures/interface.json"})
        EXPECT_TRUE(IsThere(file)) << file;
    for (const char* file : {"AssetBundles/Art/2_(wr)", "bundles/Art/1_(none).zip", "models/Prices.json", "build.json"})
        EXPECT_FALSE(IsThere(file)) << file;

    // What the game reads of it.
    const BundleFile manifestFile(folder / "out/AssetBundles/Art/Art");
    BundleManifest manifest;
    FromJson(manifestFile.Read(*manifestFile.Find(BundleManifest::FileName)), manifest);
    const std::string* hash = manifest.Hashes.Find("0_(ic)");
    ASSERT_TRUE(hash);
    const BundleFile icons(folder / "out/bundles/Art/0_(ic).zip");
    EXPECT_EQ(icons.Hash(), *hash);
    EXPECT_EQ(icons.Find("pictures/0_food_(IC).json")->Kind, "SpriteAtlas");
    EXPECT_EQ(icons.Find("pictures/0_food_(IC)_0.png")->Kind, "");
    BundleNameSizeData sizes;
    FromJson(Read("out/AssetBundles/Art/ArtSize"), sizes);
    ASSERT_TRUE(sizes.Find("0_(ic)"));
    EXPECT_EQ(sizes.Find("0_(ic)")->BytesSize,
              std::int64_t(std::filesystem::file_size(folder / "out/bundles/Art/0_(ic).zip")));

    Bundle& data = assets.Open("gd_all", std::make_shared<BundleFile>(folder / "out/AssetBundles/Data/gd_all"));
    const auto* resources = data.Load<BundlesResources>("BundlesResources");
    ASSERT_TRUE(resources);
    const Pattern any("");
    for (const auto& [resource, bundle] : {std::pair{"bread", "0_(ic)"},
                                           {"van_walk", "1_(anim)"},
                                           {"wv_(1)", "wv"},
                                           {"2_(WR)_WorldStructureModel", "2_(wr)"}}) {
        const std::string* found = resources->GetBundleNameByResource(resource, any);
        EXPECT_EQ(found ? *found : "", bundle) << resource;
    }
    EXPECT_FALSE(resources->BundlesContainsResource("bread", Pattern("anim")));
}

TEST_F(BundlePackerTest, PacksAgainOnlyWhatChanged) {
    Pack();
    EXPECT_EQ(Pack().Built, 0);
    Pack("other");
    for (const char* file : {"Data/gd_all.zip", "Data/Data.zip", "Art/Art.zip", "Art/0_(ic).zip"})
        EXPECT_EQ(Read(std::string("out/bundles/") + file), Read(std::string("other/bundles/") + file)) << file;

    Write("files/models/Prices.json", R"({"title": "second one"})");
    Write("files/pictures/interface.json", "changed");
    std::filesystem::remove(folder / "files/worlds/2_(WR)_WorldStructureModel.WorldStructureModel.json");
    std::filesystem::remove(folder / "files/texts/en.json");
    EXPECT_EQ(Pack().Built, 1);
    EXPECT_EQ(Read("out/pictures/interface.json"), "changed");
    for (const char* gone : {"bundles/Art/2_(wr).zip", "texts/en.json", "AssetBundles/Data/languages"})
        EXPECT_FALSE(IsThere(gone)) << gone;

    Write("files/pictures/0_food_(IC).json", "[");
    const PackReport report = Pack();
    ASSERT_EQ(report.Errors.size(), 1u);
    EXPECT_TRUE(report.Errors[0].starts_with("bundle 0_(ic): ")) << report.Errors[0];
}

TEST_F(BundlePackerTest, TheUnitsConstructorHasItsOwnManifestAndPlayersGetNothingMore) {
    Write("files/RuntimeModels/BundleGroupsUnitsConstructor.json",
          R"json({"_data": [{"RegularString": "^gd_"}, {"RegularString": "\\((anim|ic)\\)"}]})json");
    Write("files/animations/1_all_Cars_van.json",
          R"({"clips": [{"name": "van_walk", "frames": ["van_0", "van_1"]}, {"name": "still"}]})");
    Write("files/pictures/parts_(SA).json", R"({"sprites": [{"name": "chimney"}]})");
    ASSERT_EQ(Pack().Errors, std::vector<std::string>());
    for (const char* bundle : {"1_(anim)", "0_(ic)"})
        EXPECT_TRUE(
            std::filesystem::equivalent(folder / "out/bundles/Art" / (bundle + std::string(".zip")),
                                        folder / "out/bundles/UnitsConstructor" / (bundle + std::string(".zip"))))
            << bundle;
    EXPECT_FALSE(IsThere("bundles/UnitsConstructor/2_(wr).zip"));
    EXPECT_FALSE(IsThere("AssetBundles/UnitsConstructor"));
    EXPECT_FALSE(IsThere("bundles/Data/gd_constructor.zip"));
    BundleNameSizeData sizes;
    FromJson(Read("out/bundles/UnitsConstructor/UnitsConstructorSize.zip"), sizes);
    EXPECT_EQ(sizes.NameSizes.size(), 4u);

    const BundleFile table(folder / "out/bundles/UnitsConstructor/gd_constructor.zip");
    EXPECT_EQ(table.Read(*table.Find("AnimationSpriteDataModel.json")),
              R"({"Data":[{"AnimationName":"van_walk","Sprite":"van_0","IsStatic":false},)"
              R"({"AnimationName":"chimney","Sprite":"chimney","IsStatic":true}]})");
    EXPECT_EQ(Pack().Built, 0);
}

}  // namespace
