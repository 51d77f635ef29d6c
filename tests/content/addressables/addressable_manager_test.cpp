/*
 * Loads sprites through AddressableManager and watches in Atlases which atlases are held and when
 * they go. Art is asked for by name or by reference, each time under the key of an owner, and
 * releasing that key gives back what it holds. The fixture writes three small atlases, two of them
 * listed under the label for names, and loads the manager before each test.
 */
#include "content/addressables/addressable_manager.h"

#include "engine/app/drawing_surface.h"
#include "engine/assets/fixture.h"
#include "engine/render/pictures/picture_file.h"
#include "engine/render/renderer.h"

namespace {

class AddressableTest : public AssetTest {
protected:
    AddressableTest() {
        const std::vector<std::uint8_t> white(4 * 4 * 4, 255);
        for (const char* atlas : {"first", "second", "window"}) {
            // "coin" is in all three atlases, which shows the order of the search, while each
            // "of_" name is in just one and tells which atlas was opened.
            Write(std::string("pictures/") + atlas + ".json",
                  R"({"pages": ["page.png"], "sprites": [{"name": "coin", "rect": [0, 0, 4, 4]}, {"name": "of_)" +
                      std::string(atlas) + R"(", "rect": [0, 0, 4, 4]}]})");
        }
        WritePicture(folder / "pictures/page.png", {4, 4}, white);
        Write("labels.json", R"({"UI_ByName": ["first", "second"]})");
        host.Start(manager.Load(GameState::LoadingFromStart));
        // One test compares the whole log, so messages from the setup must go.
        logged.clear();
    }
    // Hands the result of a task to code that is no coroutine. The target of result has to live
    // until the routine has run.
    template <class T, class What>
    static Routine Take(Task<T> task, What* result) {
        *result = co_await std::move(task);
    }
    // Returns as soon as Start does, so the task has to finish within Start; sprite is a local
    // that the routine writes to.
    template <class What>
    const Sprite* Load(What what, std::string key) {
        const Sprite* sprite = nullptr;
        host.Start(Take(AddressableManager::LoadSprite(what, std::move(key)), &sprite));
        return sprite;
    }

    // Members go in reverse order: the manager first, the atlases before the renderer, and the
    // window last.
    DrawingSurface window{DrawingSurface::Kind::OffScreen, "addressables", {64, 64}};
    Renderer renderer{{64, 64}};
    Atlases atlases;
    RoutineHost host;
    AddressableManager manager;
};

TEST_F(AddressableTest, ArtStaysAsLongAsAnOwnerHasIt) {
    EXPECT_FALSE(atlases.Get("first"));
    EXPECT_TRUE(AddressableManager::IsContainsSprite("of_second"));
    EXPECT_FALSE(AddressableManager::IsContainsSprite("") || AddressableManager::IsContainsSprite("of_window"));

    const Sprite* coin = Load(std::string("coin"), "Shop");
    ASSERT_TRUE(coin);
    EXPECT_EQ(coin, atlases.Get("first")->Find("coin"));  // the first atlas of the list wins
    // Loading twice under one key still needs only one release: the atlas stays below because of
    // "Port" alone.
    Load(std::string("coin"), "Shop");
    Load(std::string("of_first"), "Port");
    AddressableManager::Release("Shop");
    EXPECT_TRUE(atlases.Get("first"));
    AddressableManager::Release("Port");
    EXPECT_FALSE(atlases.Get("first"));

    // An atlas that was loaded directly, and not through the manager, outlives the release of the
    // key that also used it.
    atlases.Load("second");  // is not ours to unload
    Load(std::string("of_second"), "Shop");
    AddressableManager::Release("Shop");
    EXPECT_TRUE(atlases.Get("second"));

    EXPECT_TRUE(logged.empty());
    EXPECT_FALSE(Load(std::string("of_nobody"), "Shop"));
    AddressableManager::Release("Shop");  // once loaded, its key is known for good
    AddressableManager::Release("Quest");
    EXPECT_EQ(logged,
              (std::vector<std::string>{"Not found sprite of_nobody", "Haven't loaded reference by key Quest"}));
}

TEST_F(AddressableTest, AReferenceLoadsOnceAndAgainAfterItsRelease) {
    AssetReference background("window/of_window"), missing("window/nothing");
    FromJson(R"("window/of_window")", background);
    ASSERT_TRUE(Load(&background, "Shop"));
    ASSERT_TRUE(Load(&background, "Port"));  // the same handle, which belongs to the shop
    // The second load added no claim of its own, so the atlas goes although "Port" asked for it
    // too. Only the load after this release makes "Port" the owner.
    AddressableManager::Release("Shop");
    EXPECT_FALSE(atlases.Get("window"));
    ASSERT_TRUE(Load(&background, "Port"));
    AddressableManager::Release("Port");
    EXPECT_FALSE(atlases.Get("window"));
    EXPECT_FALSE(Load(&missing, "Port"));
}

TEST_F(AddressableTest, ArtOfASharedKeyStaysUntilItsLastUserLetsGo) {
    // The hosts run nothing; their addresses serve to tell the users apart.
    const RoutineHost below, above;
    // One user registers twice but releases once, and the art still goes with the last user:
    // repeated registrations do not add up.
    for (const RoutineHost* user : {&below, &above, &above}) AddressableManager::Share("Error", user);
    Load(std::string("coin"), "Error");
    AddressableManager::Release("Error", &above);
    EXPECT_TRUE(atlases.Get("first"));
    AddressableManager::Release("Error", &below);
    EXPECT_FALSE(atlases.Get("first"));
}

}  // namespace
