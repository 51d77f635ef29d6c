/*
 * Covers the opening of worlds and the reuse of scene objects. The fixture writes three worlds and
 * a single update before it starts the economy, so prices and levels are known numbers. The
 * purchase tests compare the recorded events and the saved text, which shows both what was paid
 * and what was kept. The last two tests need no world data and follow objects as they go in and
 * out of a container and a particle pool.
 */
#include "engine/scene/template.h"
#include "engine/store/store.h"
#include "world/fixture.h"
#include "world/pools/container_base.h"
#include "world/pools/objects_scene_pool.h"
#include "world/pools/unit_particle_scene_pool.h"

class WorldsTest : public EconomyTest {
protected:
    WorldsTest() {
        folder.Write("GameData/WorldCharacteristicModel.json", R"({"lands": [
            {"_id": 1, "Update": {"Admin": "upd_bay"}},
            {"_id": 2, "Update": {"Admin": "upd_valley"}, "Require": [{"Key": 101, "Value": 30}, {"Key": 5, "Value": 4}]},
            {"_id": 3, "Update": {"Admin": "upd_lost"}}]})");
        // World 2 finds its level here. The update "upd_lost" has no entry, which is the case that
        // gives -1 below.
        folder.Write("GameData/UpdateDataModel.json",
                     R"({"updates": [{"_id": "upd_valley", "Level": 7, "Lands": [2]}]})");
        Start();
    }
};

TEST_F(WorldsTest, APlayerBeginsInTheFirstWorld) {
    EXPECT_EQ(WorldManager::CurrentWorldName(), WorldName::Brannock);
    EXPECT_EQ(Store::Get().GetInt("lastVisitedWorld"), 1);
    // Compared as whole text, so a change in the order of the keys fails here as well.
    EXPECT_EQ(SaveSystem::ReadText("WorldManager_User"),
              R"({"BuyWorldParams":{"OpenedWorlds":[1]},"LastWorld":0,"VisitedWorlds":[1]})");
}

TEST_F(WorldsTest, AWorldIsOpenedForItsPrice) {
    EXPECT_EQ(WorldManager::GetWorldOpenLevel(WorldName::ReraDed), 7);
    EXPECT_FALSE(WorldManager::IsWorldAvailableByLevel(WorldName::ReraDed));
    EXPECT_FALSE(WorldManager::IsWorldAvailableByLevel(WorldName::Undefined));
    EXPECT_EQ(WorldManager::GetWorldOpenLevel(WorldName::Riruriviz), -1) << "nothing is known of its update";

    Listen();
    EXPECT_TRUE(WorldManager::BuyWorld(WorldName::Brannock)) << "they have it already";
    EXPECT_FALSE(WorldManager::BuyWorld(WorldName::VavoveduvIriz)) << "there is none";
    EXPECT_TRUE(heard.empty());

    // Leaves 29, one short of the 30 that the second world costs.
    ASSERT_TRUE(Remove(Wood, Has(Wood) - 29));
    // Taking the wood out is heard too, and must not be mistaken for a payment.
    heard.clear();
    EXPECT_FALSE(WorldManager::BuyWorld(WorldName::ReraDed));
    // The other part of the price was in stock, but it is not taken either: a purchase is paid in
    // full or not at all.
    EXPECT_TRUE(heard.empty()) << "nothing was paid";
    EXPECT_FALSE(WorldManager::IsWorldOpened(WorldName::ReraDed));

    Add(Wood, 1);
    heard.clear();
    EXPECT_TRUE(WorldManager::BuyWorld(WorldName::ReraDed));
    // The parts of the price leave in the order of "Require", and the world is unlocked after the
    // last of them.
    EXPECT_EQ(heard, (std::vector<std::string>{"RemoveFromStock 101 30", "RemoveFromStock 5 4", "UnlockLand 2"}));
    Frame();
    // Buying a world does not count as a visit, so the visited list stays as it was.
    EXPECT_EQ(SaveSystem::ReadText("WorldManager_User"),
              R"({"BuyWorldParams":{"OpenedWorlds":[1,2]},"LastWorld":0,"VisitedWorlds":[1]})");
}

TEST_F(WorldsTest, ObjectsOfTheSceneAreHandedOutOnce) {
    Scene& scene = Scene::Get();
    Object &first = scene.Create("first"), &second = scene.Create("second");
    auto& container = scene.Create("container").Add<UnitContainer>();
    EXPECT_EQ(container.Pull(), nullptr);
    EXPECT_TRUE(container.Push(first));
    // An object that is already inside is refused, otherwise two pulls could hand out the same
    // one.
    EXPECT_FALSE(container.Push(first));
    EXPECT_EQ(container.Pull(), &first);
    EXPECT_EQ(container.Pull(), nullptr);
    EXPECT_TRUE(container.Push(second));
    EXPECT_EQ(container.Pull(), &second);
}

TEST_F(WorldsTest, EffectsOverUnitsAreUsedAgain) {
    folder.Write("templates/pool.json", R"({"name": "Pool", "UnitParticleScenePool": {
        "effects": [{"Type": "zZz", "Template": "sleep"}]}})");
    folder.Write("templates/sleep.json", R"({"name": "Sleep"})");
    // The template names this component, so the type has to be registered before the template is
    // created.
    ComponentTypes::Get().Register<UnitParticleScenePool>();
    auto& pool = *Templates::Get().Create<UnitParticleScenePool>("pool");
    pool.Initialize();
    Object& unit = Scene::Get().Create("unit");

    std::vector<Object*> effects;
    for (int i = 0; i < 5; ++i) effects.push_back(pool.AllocateParticle(ParticleType::zZz, unit));
    for (int i = 0; i < 4; ++i) pool.ReleaseParticle(ParticleType::zZz, *effects[std::size_t(i)]);
    pool.ReleaseParticle(ParticleType::zZz, *effects[0]);  // twice
    // The effect released last is handed out first. Had the second release of effects[0] been
    // taken in, that one would come back here instead of effects[3].
    EXPECT_EQ(pool.AllocateParticle(ParticleType::zZz, unit), effects[3]);
    pool.ReleaseParticle(ParticleType::zZz, *effects[3]);
    // The one left on the unit is effects[4], which was never released. The four idle ones hang
    // under the pool.
    EXPECT_EQ(unit.Children().size(), 1u);
    EXPECT_EQ(pool.GetObject().Children().size(), 4u);
    EXPECT_EQ(pool.AllocateParticle(ParticleType::Radiance, unit), nullptr) << "there is no such effect here";

    // Each frame lasts one second, so the idle effects wait for 31 seconds. The one in use is not
    // touched by the clearing.
    for (int second = 0; second < 31; ++second) Frame(1);
    EXPECT_EQ(pool.GetObject().Children().size(), 3u) << "one of four idle ones is given up";
    EXPECT_EQ(unit.Children().size(), 1u);
}
