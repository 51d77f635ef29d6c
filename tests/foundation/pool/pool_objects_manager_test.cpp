/*
 * Checks a pool that hands out components made from templates and takes them back for reuse.
 * Sticker writes down each callback, so its string tells its history: InitialInitialize when new,
 * DestroyObject on return, Initialize when taken again. An object that was given back can still go
 * with its parent, and the pool must then forget it.
 */
#include "foundation/pool/pool_objects_manager.h"

#include "engine/scene/fixture.h"

namespace {

class Sticker : public Component, public IPoolObject {
public:
    std::string calls;
    void InitialInitialize() override { calls += "first "; }
    void Initialize() override { calls += "again "; }
    void DestroyObject() override { calls += "back "; }
};

class PoolTest : public SceneTest {
protected:
    PoolTest() {
        // Must come before the first Take, as the template names Sticker as a component to build.
        types.Register<Sticker>();
        host.Start(pool.Load(GameState::LoadingFromStart));
    }
    static std::optional<std::string> Source(std::string_view) {
        return R"({"name": "sticker", "position": [3, 0], "Sticker": {}})";
    }
    static Sticker* Take(Object* parent = nullptr) {
        return PoolObjectsManager::GetInstance<Sticker>("sticker", parent);
    }

    Templates templates{Source};
    PoolObjectsManager pool;
    RoutineHost host;
};

}  // namespace

TEST_F(PoolTest, HandsOutWhatCameBack) {
    Object& first = scene->Create("first");
    Object& second = scene->Create("second");
    first.SetPosition({10, 0});

    Sticker* sticker = Take(&first);
    EXPECT_EQ(sticker->GetObject().WorldPosition(), Vec2(13, 0)) << "a new one stands where its template says";
    PoolObjectsManager::DestroyInstance(sticker);
    // The second return is ignored: "back" is noted once, and the last Take below must not get the
    // sticker that is already out.
    PoolObjectsManager::DestroyInstance(sticker);
    EXPECT_EQ(Take(&second), sticker);
    EXPECT_EQ(sticker->calls, "first back again ");
    EXPECT_EQ(sticker->GetObject().Parent(), &second);
    EXPECT_EQ(sticker->GetObject().WorldPosition(), Vec2(13, 0)) << "a used one stays where it is";
    EXPECT_NE(Take(), sticker);
}

TEST_F(PoolTest, ForgetsWhatWentWithItsParent) {
    Object& window = scene->Create("window");
    Sticker* kept = Take();
    Sticker* lost = Take(&window);
    PoolObjectsManager::DestroyInstance(kept);
    PoolObjectsManager::DestroyInstance(lost);
    PoolObjectsManager::DestroyInstance<Sticker>(nullptr);
    window.Destroy();
    Frame();
    EXPECT_EQ(Take(), kept);
    // The one object left for reuse is out again, so this one is new and its history holds just
    // "first".
    EXPECT_EQ(Take()->calls, "first ");
}
