/*
 * Loads assets from loose files, from bundles and on background work, and checks how long they
 * live and what is refused. Small components run the routines, since results arrive in a routine
 * when a Frame passes. An AssetHandle keeps its asset alive, whereas a Ref only watches and
 * reports IsLost once the asset is gone. BundleTest writes a real bundle with BundleWriter and
 * opens it again, and the last two tests damage or forge such a file and expect a BundleError.
 */
#include <zlib.h>

#include "fixture.h"

namespace {

// Its routines leave their results in Said and Held. Destroying the object that carries it also
// gives up the handle in Held.
class Worker : public Component {
public:
    std::string Said;
    AssetHandle<Prices> Held;

    Routine Work(int milliseconds, std::string name) {
        // Copies its values, because it runs on another thread and must not depend on the routine,
        // which may be stopped meanwhile.
        auto work = [milliseconds, name] {
            std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
            if (name == "broken") throw std::runtime_error("it broke");
            return name;
        };
        try {
            // An exception thrown by the work comes out of this co_await, back in the routine,
            // where it can be caught as usual.
            Said += co_await Background::Run(work) + " ";
        } catch (const std::exception& error) {
            Said += std::string(error.what()) + " ";
        }
    }
    Routine HoldPrices(std::string path) { Held = co_await Assets::Hold<Prices>(path); }
};

using BackgroundTest = AssetTest;

TEST_F(BackgroundTest, ResultsComeInTheOrderOfTheCalls) {
    Worker& worker = scene->Create("worker").Add<Worker>();
    Worker& stopped = scene->Create("stopped").Add<Worker>();
    worker.Start(worker.Work(30, "slow"));
    worker.Start(worker.Work(0, "broken"));
    stopped.Start(stopped.Work(0, "never"));
    worker.Start(worker.Work(0, "fast"));
    // The work may already be running, but its result must not reach the routine any more.
    stopped.StopAll();
    // Even finished work waits for a frame. One Frame then brings the three results in the order
    // of the calls, although slow sleeps 30 ms and the others do not.
    EXPECT_EQ(worker.Said, "");
    Frame();
    EXPECT_EQ(worker.Said, "slow it broke fast ");
    EXPECT_EQ(stopped.Said, "");
}

TEST_F(AssetTest, FindsFilesInFoldersAndBundles) {
    Write("GameData/Prices.json", R"({"title": "shop", "costs": {"bread": 3, "milk": 4}})");
    Write("GameData/north.Route.json", R"({"length": 12})");
    Write("GameData/readme.txt", "not an asset");
    Write("GameData/broken.Route.json", R"({"length": "far"})");

    auto* prices = Assets::Load<Prices>("GameData/Prices");
    ASSERT_TRUE(prices);
    // The costs of 3 and 4 added up.
    EXPECT_EQ(prices->Total, 7);
    EXPECT_EQ(prices->AssetName(), "Prices");
    // A second load gives the same object, not a copy; asking for it as another type gives null.
    EXPECT_EQ(Assets::Load<Prices>("GameData/Prices"), prices);
    EXPECT_EQ(Assets::Load<Route>("GameData/Prices"), nullptr);
    EXPECT_EQ(Assets::Load<Route>("GameData/none"), nullptr);
    // This path leads back to a file that exists, so null shows that leaving the folder by ../ is
    // refused.
    EXPECT_EQ(Assets::Load<Prices>("../" + folder.Path().filename().string() + "/GameData/Prices"), nullptr);
    // Drops what the failed loads above may have logged, since the first entry is looked at below.
    logged.clear();
    const auto all = Assets::LoadFolder("GameData");
    // The text file is passed over and the broken route is logged with its path and field, which
    // leaves two.
    ASSERT_EQ(all.size(), 2u);
    EXPECT_EQ(all[0], prices);
    EXPECT_EQ(all[1]->AssetName(), "north");
    EXPECT_EQ(Assets::LoadFolder<Route>("GameData").size(), 1u);
    ASSERT_FALSE(logged.empty());
    EXPECT_NE(logged[0].find("GameData/broken.Route.json: length"), std::string::npos) << logged[0];

    Write("labels.json", R"({"UI_ByName": ["icons\\coin", "icons\\bread"]})");
    EXPECT_EQ(Assets::Labelled("UI_ByName"), (std::vector<std::string>{"icons\\coin", "icons\\bread"}));
    EXPECT_TRUE(Assets::Labelled("unknown").empty());
}

TEST_F(AssetTest, AreFreedWithTheirLastHandle) {
    Write("ui/Prices.json", R"({"title": "held"})");
    Worker& first = scene->Create("first").Add<Worker>();
    Worker& second = scene->Create("second").Add<Worker>();
    first.Start(first.HoldPrices("ui/Prices"));
    second.Start(second.HoldPrices("ui/Prices"));
    Frame();
    ASSERT_TRUE(first.Held);
    // A Ref does not keep the asset, so it can tell when the last handle has gone.
    const Ref<Prices> prices = first.Held.Get();
    EXPECT_EQ(second.Held.Get(), prices.Get());
    first.Held.Release();
    // The second worker still holds the asset after the first has let go.
    EXPECT_EQ(prices->Title, "held");
    second.GetObject().Destroy();
    // The object, its component and the last handle go with this frame.
    Frame();
    EXPECT_TRUE(prices.IsLost());
    first.Start(first.HoldPrices("ui/none"));
    Frame();
    EXPECT_FALSE(first.Held);
}

// Collects the names of a bundle's assets once they are loaded. The routine takes a Ref, because
// the bundle may be unloaded while it waits and a plain reference would then dangle.
class Unpacker : public Component {
public:
    std::vector<std::string> Names;
    Routine Unpack(Ref<Bundle> bundle) {
        const Bundle::AssetList list = co_await bundle->LoadAllInFrames();
        for (const auto& asset : list) Names.push_back(asset->AssetName());
    }
};

// Writes one bundle for its tests: two good assets, one whose JSON breaks off, an empty file and a
// long one that packs well. The hash from Save is kept to compare with what a reader finds.
class BundleTest : public AssetTest {
protected:
    BundleTest() {
        BundleWriter writer;
        writer.Add("GameData/Prices.json", R"({"title": "from the bundle", "costs": {"bread": 3}})");
        writer.Add("notes.txt", std::string(100'000, 'n'));
        writer.Add("GameData/1_(WR)_north.Route.json", R"({"length": 5})");
        writer.Add("GameData/broken.Route.json", R"({"length": )");
        writer.Add("empty", "");
        hash = writer.Save(path);
    }
    Bundle& Open() { return assets.Open("0_(gd)", std::make_shared<const BundleFile>(path)); }

    std::filesystem::path path = folder / "bundle";
    std::string hash;
};

TEST_F(BundleTest, GivesItsAssetsAndFilesUntilItIsUnloaded) {
    // A loose file of the same name is hidden while the bundle is open and appears again after
    // Unload.
    Write("notes.txt", "older");
    Ref<Bundle> bundle = &Open();
    EXPECT_EQ(bundle->Hash(), hash);
    // 100,000 equal letters shrink to almost nothing, so the small file shows that the parts are
    // compressed.
    EXPECT_LT(std::filesystem::file_size(path), 2000u);
    EXPECT_EQ(files.Read("notes.txt")->size(), 100'000u);
    EXPECT_EQ(files.Read("empty"), "");
    // The listing counts the broken route too; only loading it fails.
    EXPECT_EQ(files.List("GameData").size(), 3u);

    const Ref<Prices> prices = bundle->Load<Prices>("Prices");
    EXPECT_EQ(prices->Total, 3);
    EXPECT_FALSE(bundle->Load<Route>("Prices"));
    const Bundle::AssetList list = bundle->LoadAll();
    ASSERT_EQ(list.size(), 2u);
    // The order is that in which the writer added them; by the alphabet 1_(WR)_north would come
    // first.
    EXPECT_EQ(list[0], prices);
    EXPECT_EQ(list[1]->AssetName(), "1_(WR)_north");
    ASSERT_EQ(logged.size(), 1u);
    EXPECT_NE(logged[0].find("0_(gd)/GameData/broken.Route.json"), std::string::npos);

    // With::NoAssets closes the bundle but leaves what was loaded from it, so prices can still be
    // read.
    bundle->Unload(Bundle::With::NoAssets);
    EXPECT_TRUE(bundle.IsLost());
    EXPECT_EQ(prices->Title, "from the bundle");
    EXPECT_EQ(files.Read("notes.txt"), "older");

    bundle = &Open();
    const Ref<Prices> again = bundle->Load<Prices>("Prices");
    bundle->Unload(Bundle::With::Assets);
    EXPECT_TRUE(again.IsLost());
    // The second opening made an asset of its own, and With::Assets frees that one while the asset
    // of the first opening lives on.
    EXPECT_TRUE(prices);
}

TEST_F(BundleTest, LoadsOverSeveralFrames) {
    Unpacker& unpacker = scene->Create("unpacker").Add<Unpacker>();
    unpacker.Start(unpacker.Unpack(&Open()));
    EXPECT_TRUE(unpacker.Names.empty());
    Frame();
    EXPECT_EQ(unpacker.Names, (std::vector<std::string>{"Prices", "1_(WR)_north"}));

    Bundle& gone = Open();
    unpacker.Start(unpacker.Unpack(&gone));
    // The bundle goes while the routine still waits for it, so no name may be added to the two
    // from before.
    gone.Unload(Bundle::With::Assets);
    Frame();
    EXPECT_EQ(unpacker.Names.size(), 2u);
}

TEST_F(BundleTest, RefusesWhatIsBroken) {
    const std::string good = *files.Read("bundle");
    const auto open = [&](const std::string& bytes) {
        Write("broken", bytes);
        const BundleFile file(folder / "broken");
        // Opening alone is not the whole test: Check has to run as well before the hash is
        // compared.
        file.Check();
        return file.Hash();
    };
    EXPECT_EQ(open(good), hash);
    EXPECT_THROW(open(""), BundleError);
    // One byte too few and one too many are both refused, so the size of the file must agree
    // exactly with its contents.
    EXPECT_THROW(open(good.substr(0, good.size() - 1)), BundleError);
    EXPECT_THROW(open(good + "x"), BundleError);
    // A single changed byte shows, at the latest in the hash.
    for (std::size_t i = 0; i < good.size(); i += 3) {
        std::string bytes = good;
        // Turns over one bit. As i grows by 3, the bit moves through 0, 3, 6, 1 and so on until
        // each of the eight has had its turn.
        bytes[i] = char(bytes[i] ^ (1 << (i % 8)));
        try {
            EXPECT_NE(open(bytes), hash) << "byte " << i;
        } catch (const BundleError&) {
        }
    }
    BundleWriter writer;
    EXPECT_THROW(writer.Add("../../etc/passwd", "x"), BundleError);
    EXPECT_THROW(writer.Add("/etc/passwd", "x"), BundleError);
    writer.Add("twice", "x");
    // The writer accepts the second part of the same name; it is the reader that refuses it.
    writer.Add("twice", "y");
    writer.Save(folder / "twice");
    EXPECT_THROW(BundleFile(folder / "twice"), BundleError);
}

/// A bundle whose list says what a hostile server might let it say.
TEST_F(BundleTest, RefusesListsThatLie) {
    const auto open = [&](const std::string& parts) {
        const std::string list = R"({"parts":[)" + parts + "]}";
        // compressBound gives the largest size the result may need; compress then sets size to the
        // real one, and the string is cut to it.
        std::string packed(compressBound(list.size()), '\0');
        uLongf size = packed.size();
        compress(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(list.data()),
                 list.size());
        packed.resize(size);
        // The head is built by hand: the mark, then the packed and the plain size of the list,
        // each as four bytes with the lowest first. Behind the list stand ten bytes of content,
        // which the sizes in the cases refer to.
        std::string head = "bundle1\n";
        for (const std::size_t number : {packed.size(), list.size()})
            for (int shift = 0; shift < 32; shift += 8) head += char(number >> shift);
        Write("lie", head + packed + "0123456789");
        BundleFile(folder / "lie").Check();
    };
    // Ten bytes are there, so 11 reach outside and 9 leave one over. The negative pair adds up to
    // 10, so a look at the sum would not be enough: each size has to be checked by itself. In the
    // digest case the sizes are right and the digest is not. The last list holds a number where an
    // object is expected.
    for (
        const char* parts : {
            R"({"name":"../../x","size":10,"packed":10,"digest":""})",
            R"({"name":"a/../../x","size":10,"packed":10,"digest":""})",
            R"({"name":"huge","size":9000000000000000000,"packed":10,"digest":""})",
            R"({"name":"bomb","size":500000000,"packed":10,"digest":""})",
            R"({"name":"negative","size":-10,"packed":-10,"digest":""},{"name":"b","size":20,"packed":20,"digest":""})",
            R"({"name":"outside","size":11,"packed":11,"digest":""})",
            R"({"name":"less","size":9,"packed":9,"digest":""})",
            R"({"name":"digest","size":10,"packed":10,"digest":"00"})",
            R"(7)",
        })
        EXPECT_THROW(open(parts), BundleError) << parts;
}
}  // namespace
