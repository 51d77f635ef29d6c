/*
 * Runs bundle requests against a small HTTP server in the same process and checks what is
 * downloaded, kept and refused. The server answers with the bytes in a shared string that making a
 * bundle replaces, so the bundle made last is the one served. A request runs as a coroutine on a
 * component, and the test polls the network and steps frames until it finishes.
 */
#include "engine/assets/bundle_cache.h"

#include <fstream>

#include "engine/net/http.h"
#include "engine/net/loopback_server.h"
#include "fixture.h"

namespace {

// A routine hands nothing back to its starter, so the answer is left in a field and read once the
// routine has ended.
class Receiver : public Component {
public:
    BundleResult Result;
    Routine Receive(BundleRequest request) { Result = co_await BundleCache::Load(request); }
};

class BundleCacheTest : public AssetTest {
protected:
    /// The result of a request, after as many frames as it takes.
    BundleResult Load(const BundleRequest& request) {
        const RoutineHandle handle = receiver.Start(receiver.Receive(request));
        // Ten frames are the limit, so a request that hangs fails the test instead of blocking it.
        for (int i = 0; i < 10 && handle.IsRunning(); ++i) {
            http.Poll();
            Frame();
        }
        EXPECT_FALSE(handle.IsRunning());
        return receiver.Result;
    }
    std::string MakeBundle(const std::string& title) {
        BundleWriter writer;
        writer.Add("Prices.json", R"({"title": ")" + title + "\"}");
        const std::string hash = writer.Save(folder / title);
        served = *files.Read(title);
        return hash;
    }

    Http http;
    BundleCache cache{folder / "cache"};
    Receiver& receiver = scene->Create("receiver").Add<Receiver>();
    std::string served;
    // The string is read when a request comes in, so changing it after the server has started is
    // enough to change the answer. It is declared before the server and therefore outlives it.
    LoopbackServer server{[this](const std::string& request) {
        return request.starts_with("GET /none") ? "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n"
                                                : LoopbackServer::Ok(served);
    }};
};

TEST_F(BundleCacheTest, DownloadsEachVersionOnce) {
    // The name holds a comma, a slash and two dots; used unchanged as a path it would point
    // elsewhere.
    const std::string name = "0_(gd,../x)", first = MakeBundle("first");
    const BundleRequest request{name, server.Url() + "/Data/x.zip", first};
    BundleResult result = Load(request);
    ASSERT_TRUE(result.Bundle) << result.Error;
    EXPECT_EQ(result.DownloadedBytes, std::int64_t(served.size()));
    EXPECT_EQ(result.Bundle->Name(), name);
    EXPECT_EQ(result.Bundle->Load<Prices>("Prices")->Title, "first");
    result.Bundle->Unload(Bundle::With::Assets);

    result = Load(request);
    ASSERT_TRUE(result.Bundle);
    EXPECT_EQ(result.DownloadedBytes, 0);
    EXPECT_EQ(server.Requests().size(), 1u);

    const std::string second = MakeBundle("second");
    // The address has no path this time; what tells the versions apart is the hash.
    ASSERT_TRUE(Load({name, server.Url(), second}).Bundle);
    EXPECT_EQ(cache.Hashes(name).size(), 2u);
    cache.DeleteAllBut(name, second);
    EXPECT_EQ(cache.Hashes(name), std::vector{second});
    EXPECT_EQ(result.Bundle->Load<Prices>("Prices")->Title, "first")
        << "an open bundle outlives its place in the cache";
    cache.DeleteAll(name);
    EXPECT_TRUE(cache.Hashes(name).empty());

    // Manifests go by number, and what comes with the application is kept as well.
    ASSERT_TRUE(Load({"Data", "first", {}, 2}).Bundle);
    // No file is called nowhere, yet number 2 is found because the load before put it in the
    // cache. Number 3 is not there, so the same address fails.
    ASSERT_TRUE(Load({"Data", "nowhere", {}, 2}).Bundle);
    EXPECT_FALSE(Load({"Data", "nowhere", {}, 3}).Bundle);
    EXPECT_TRUE(receiver.Result.IsNetworkError);
    ASSERT_TRUE(Load({"Data", "first", {}, 12}).Bundle);
    // Sorted as numbers; as text, 12 would come before 2.
    EXPECT_EQ(cache.Versions("Data"), (std::vector{2u, 12u}));
    cache.DeleteVersion("Data", 2);
    EXPECT_EQ(cache.Versions("Data"), std::vector{12u});
}

TEST_F(BundleCacheTest, TellsWhyThereIsNoBundle) {
    const std::string hash = MakeBundle("good");
    BundleResult result = Load({"b", server.Url() + "/none", hash});
    EXPECT_TRUE(result.IsHttpError);
    EXPECT_FALSE(result.Bundle);
    // One byte too many no longer fits the hash. The transfer itself went well, so neither error
    // flag is set and the text alone tells the reason.
    served += "x";
    result = Load({"b", server.Url(), hash});
    EXPECT_FALSE(result.IsHttpError || result.IsNetworkError || result.Bundle);
    EXPECT_NE(result.Error, "");
    // This bundle is whole, but it is not the one the hash asks for.
    MakeBundle("another");
    EXPECT_FALSE(Load({"b", server.Url(), hash}).Bundle);
    EXPECT_TRUE(cache.Hashes("b").empty());
    EXPECT_TRUE(std::filesystem::is_empty(folder / "cache" / "unfinished"));

    // What breaks in the cache is loaded anew.
    MakeBundle("good");
    ASSERT_TRUE(Load({"b", server.Url(), hash}).Bundle);
    std::string damagedInside = served;
    // Flipping one bit near the end keeps the length, so a check of the size would not notice it.
    // The other damage cuts the file to 20 bytes.
    damagedInside[served.size() - 3] ^= 1;
    for (const std::string& damaged : {served.substr(0, 20), damagedInside}) {
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder / "cache"))
            if (entry.is_regular_file()) std::ofstream(entry.path(), std::ios::binary) << damaged;
        result = Load({"b", server.Url(), hash});
        ASSERT_TRUE(result.Bundle);
        EXPECT_GT(result.DownloadedBytes, 0);
    }
}
}  // namespace
