/*
 * Runs units on a test map and checks how they are found, drawn, turned, put in the stock and
 * loaded again. Build places a unit whose UnitData holds its id, level and state; UnitsManager
 * finds it by these, and GridManager by its cell. Reload takes the world down and builds it up
 * again from saved text, either the player's own or that of a friend. The fixture loads the social
 * data first, because the friend's texts come from there.
 */
#include "engine/render/components/sprite_renderer.h"
#include "engine/scene/picking.h"
#include "engine/store/store.h"
#include "save/unreadable_records.h"
#include "social/social_data_manager.h"
#include "units/unit_kinds.h"
#include "units/views/prefab_view.h"
#include "units/views/view_colors.h"
#include "world/fixture.h"

namespace {

class UnitsTest : public MapTest {
protected:
    static constexpr int House = 900, Cottage = 912, Booker = 913;
    static constexpr const char* List = "UnitsManager_Brannock_WorldUnit";

    UnitsTest() { SceneNavigator::StartCoroutine(social.Load(GameState::LoadingFromStart)); }

    /// Leaves the world and comes back, or to a friend.
    void Reload(GameState state) {
        // The old world is unloaded before the new state is set, so that each is handled under its
        // own state. LoadData reads the records before the Load coroutine runs, and play begins
        // after a further frame.
        units.Unload(state);
        Frame();
        PlayState::Get().SetLoading(state);
        units.LoadData();
        SceneNavigator::StartCoroutine(units.Load(state));
        Frame();
        PlayState::Get().SetPlaying();
    }
    static std::string Stored(const std::string& key) { return SaveSystem::ReadText(key); }
    static std::vector<int> Ids(const Units& units) {
        std::vector<int> ids;
        for (const UnitBase* unit : units) ids.push_back(unit->UnitData.Id());
        return ids;
    }

    SocialDataManager social;
};

TEST_F(UnitsTest, UnitsAreFoundByWhatTheyAre) {
    UnitBase &first = Build(Statue, {2, 0}), &second = Build(Statue, {4, 0}), &third = Build(Statue, {6, 5});
    const int id = first.UnitData.Id();
    first.UnitData.SetActionState(ActionState::ReadyCraft);
    third.UnitData.SetActionState(ActionState::Crafting);
    UnitBase& rock = Build(Rock, {8, 0});

    // The order is not that of the ids: the first statue, which is ReadyCraft, comes last, and yet
    // GetSingle picks it and not the front of the list.
    EXPECT_EQ(Ids(UnitsManager::GetMany.BySid(Statue)), (std::vector{id + 1, id + 2, id}));
    EXPECT_EQ(UnitsManager::GetSingle.BySid(Statue), &first);
    EXPECT_EQ(UnitsManager::GetSingle.ById(id + 1), &second);
    EXPECT_EQ(UnitsManager::GetMany.ByType(UnitClass::ResourcedUnit), Units{&rock});
    // The third statue, at (6, 5), is the one in territory 2 and answers to a zone state of false.
    // The other two answer to true.
    EXPECT_EQ(UnitsManager::GetMany.ByZoneState(Statue, false), Units{&third});
    EXPECT_EQ(UnitsManager::GetMany.ByConnectednessAndZoneState(Statue, true), (Units{&second, &first}));
    EXPECT_EQ(UnitsManager::GetMany.ByTerritory(2), Units{&third});
    EXPECT_EQ(UnitsManager::GetSingle.CentralUnitOfZone(Zone(Town)), &first);

    UnitsManager::PushToWorldSave(rock, false, false);
    EXPECT_EQ(UnitsManager::GetMany.BySid(Rock).size(), 1u) << "it was there already";
    // A destroyed unit leaves the lookups and its grid cell. After that GetSingle gives null and
    // GetMany an empty list, so callers of GetSingle have to check.
    rock.Destroy(true);
    EXPECT_EQ(UnitsManager::GetSingle.BySid(Rock), nullptr);
    EXPECT_TRUE(UnitsManager::GetMany.BySid(Rock).empty());
    EXPECT_EQ(GridManager::ReadonlyNode(8, 0)->UnitBase, nullptr);
}

TEST_F(UnitsTest, AWorldIsTheSameWhenThePlayerComesBack) {
    // Only the id is kept, because the reload takes the units down and a reference would not
    // outlast it.
    const int id = Build(Statue, {2, 0}).UnitData.Id();
    Frame();
    // What cannot be shown must outlive this version of the game: an unknown kind, a damaged record, and one of which
    // designers say nothing.
    const std::string strange = R"({"X":4,"Y":0,"SId":7777,"Id":50})", damaged = R"({"Id":51})";
    const std::string forgotten = R"({"X":4,"Y":0,"SId":914,"Id":52})";
    SaveSystem::WriteText(std::string(List) + "_50", strange);
    SaveSystem::WriteText(std::string(List) + "_51", damaged);
    SaveSystem::WriteText(std::string(List) + "_52", forgotten);
    SaveSystem::WriteText(List, fmt::format(R"(["1","2","{}","50","51","52"])", id));
    SaveSystem::GetChangedDataForSync();
    // The writes above count as changes as well. They are cleared so that the loop after the
    // reload sees just what the load itself has written.
    SaveSystem::ClearChangedAndDeleteData();

    Reload(GameState::ReloadWithNewSave);
    EXPECT_EQ(Ids(UnitsManager::GetMany.All()), (std::vector{1, 2, id}));
    EXPECT_EQ(GridManager::ReadonlyNode(2, 0)->UnitBase, UnitsManager::GetSingle.ById(id));
    for (const auto& [key, record] : SaveSystem::GetChangedDataForSync().WorldSave)
        EXPECT_EQ(key, "StockManager_Brannock") << "a load changes no unit";
    EXPECT_EQ(Stored(std::string(List) + "_50"), strange);
    EXPECT_TRUE(UnreadableRecords::IsKept(std::string(List) + "_51"));
    EXPECT_EQ(Stored(std::string(List) + "_52"), forgotten);
    // Both 50 and 52 claim (4, 0), but a record that is not shown takes no ground. Its id still
    // counts as existing, as the next line checks for 50.
    EXPECT_EQ(GridManager::ReadonlyNode(4, 0)->UnitBase, nullptr);
    EXPECT_TRUE(UnitsManager::IsExistInWorldById(50));
}

TEST_F(UnitsTest, AFriendsWorldIsOnlyShown) {
    Build(Statue, {2, 0});
    UnitsManager::PushToStock(UnitData(Rock));
    Frame();
    const std::string list = Stored(List), stock = Stored("UnitsManager_Brannock");

    const std::string key = std::string(List) + "_";
    VisitFriendService& visit = *SocialDataManager::VisitFriend();
    // Number 8 has a level, a place and states out of all range, 10 is cut off, 11 is listed
    // without a record, and 12 wants the cell of 9. The statues that remain are 8 and 9: odd
    // values do not cost a unit its place in the world, a broken record or a taken cell does.
    SaveTexts save = {{List, {R"(["1","8","9","10","11","12"])"}},
                      {key + "1", {R"({"order":1,"isOZ":true,"X":0,"Y":0,"SId":425,"Id":1})"}},
                      {key + "8", {R"({"lvl":99,"fid":-4,"as":77,"X":-5,"Y":900,"SId":911,"Id":8})"}},
                      {key + "9", {R"({"X":4,"Y":0,"SId":911,"Id":9})"}},
                      {key + "10", {R"({"X":"4")"}},
                      {key + "12", {R"({"order":3,"X":4,"Y":0,"SId":911,"Id":12})"}}};
    visit.SetPlayerId("7", save);
    Reload(GameState::LoadFriendWorld);
    EXPECT_EQ(Ids(UnitsManager::Cache().BySid(Statue)), (std::vector{8, 9}));
    EXPECT_EQ(UnitsManager::Cache().Zones().Size(), 2u) << "the wood was missing in their save";
    // A change to a friend's unit followed by a save must leave the player's own list and stock
    // alone, and write no record for 9.
    UnitsManager::GetSingle.ById(9)->UnitData.SetLevel(3);
    units.SaveData();
    Frame();
    EXPECT_EQ(Stored(List), list);
    EXPECT_EQ(Stored("UnitsManager_Brannock"), stock);
    EXPECT_FALSE(SaveSystem::Has(key + "9"));

    UnitsManager::PushToStock(UnitData(Statue));
    PlayState::Get().SetLoading(GameState::LoadFriendWorld);  // the message that follows has to wait for it
    // Now the list itself is cut off. The visit still loads, but without a single statue.
    save[List] = {R"(["1",)"};
    visit.SetPlayerId("7", save);
    Reload(GameState::LoadFriendWorld);
    EXPECT_TRUE(UnitsManager::GetMany.BySid(Statue).empty());

    // The friend is reset before the reload, so that the texts are read from the player's own save
    // again.
    visit.ResetActiveFriend();
    Reload(GameState::TransitToNewWorld);
    EXPECT_EQ(UnitsManager::GetMany.BySid(Statue).size(), 1u);
    // The two are the rock from before the visits and the statue pushed during the first one.
    EXPECT_EQ(UnitsManager::GetStockUnits().size(), 2u) << "the gift has waited at home";
}

TEST_F(UnitsTest, WhatTakesNoTimeIsBuiltAtOnce) {
    // Level 1 straight after Build means that nothing is left to wait for; the cottage stays at 0
    // until its building is finished.
    EXPECT_EQ(Build(Statue, {2, 0}).UnitData.Level(), 1);
    EXPECT_EQ(Build(Cottage, {4, 0}).UnitData.Level(), 0);
    EXPECT_EQ(Build(Booker, {6, 0}).UnitData.Level(), 1);
    // A kind that does not exist gives null, so the result has to be checked before use.
    EXPECT_EQ(UnitsCreator::CreateNewUnit(7777, {2, 2}), nullptr);
}

TEST_F(UnitsTest, LowerAndLargerThingsAreDrawnInFront) {
    UnitBase& rock = Build(Rock, {2, 0});
    auto& view = dynamic_cast<ViewBase&>(*rock.UnitView);
    ASSERT_EQ(rock.ReplaceComponent->UnitSize(), Int2(2, 2));
    EXPECT_EQ(view.SortingOrder(), 80);
    EXPECT_EQ(view.GetSortingOrder({3, 5}), 200);
    // The three results fit a scale of twenty per unit of x: 3 gives 60, 3.025 gives 60.5 and goes
    // to 60, and 3.075 gives 61.5 and goes to 62. Hence 200, 200 and 202.
    EXPECT_EQ(view.GetSortingOrder({3.025f, 5}), 200) << "halves go to the even number";
    EXPECT_EQ(view.GetSortingOrder({3.075f, 5}), 202);
    view.SetSortingOrder(true);
    rock.UpdateSortingOrder();
    // A carried unit gets 1000 on top of its usual 80, which lifts it above things on the ground.
    EXPECT_EQ(rock.Get<SpriteRenderer>()->SortingOrder(), 1080) << "while it is carried";
}

TEST_F(UnitsTest, TwoTurnsRestoreABuilding) {
    UnitBase& cottage = Build(Cottage, {4, 0});
    IReplace& place = *cottage.ReplaceComponent;
    const Vec2 position(0.25f, 0.5f), corner(1, 2);
    cottage.GetObject().SetPosition(position);
    // This is a reference into the collider, so the checks below read the outline that RotateUnit
    // has changed.
    auto& outline = cottage.GetObject().GetOrAdd<PolygonCollider>().Paths;
    outline = {{corner}};
    ASSERT_EQ(place.UnitSize(), Int2(4, 2));
    // A turn swaps the sides, 4 by 2 to 2 by 4, and mirrors x in both the position and the
    // outline: 0.25 becomes -0.25 and 1 becomes -1, while y stays. The second turn undoes all of
    // it.
    place.RotateUnit(false);
    EXPECT_EQ(place.UnitSize(), Int2(2, 4));
    EXPECT_EQ(cottage.UnitData.CurrentRotation(), 1);
    EXPECT_EQ(cottage.GetObject().Position(), Vec2(-0.25f, 0.5f));
    EXPECT_EQ(outline[0][0], Vec2(-1, 2));
    // A new component for the same unit starts with the turned size, because it goes by the
    // rotation kept in UnitData.
    EXPECT_EQ(CommonReplaceComponent(cottage).UnitSize(), Int2(2, 4)) << "after the next load";
    place.RotateUnit(false);
    EXPECT_EQ(place.UnitSize(), Int2(4, 2));
    EXPECT_EQ(cottage.UnitData.CurrentRotation(), 0);
    EXPECT_EQ(cottage.GetObject().Position(), position);
    EXPECT_EQ(outline[0][0], corner);
}

TEST_F(UnitsTest, AnActivityOutlivesTheChoiceThatItAsksFor) {
    struct Activity : IActivity {
        std::vector<ScriptableIntInt> GetRequirements() const override { return {}; }
        bool IsValid() const override { return true; }
        void Start() override {}
        void ImmediatelyCompleteProcess() override {}
        void GiveReady() override {}
        void Restore() override {}
        void Reset() override {}
        void Stop() override { IsStopped = true; }
        bool IsStopped = false;
    };
    UnitBase& cottage = Build(Cottage, {4, 0});
    const auto finishLevel = [&](int level) {
        auto own = std::make_unique<Activity>();
        // The Ref is taken before the move, which leaves own empty. It does not own the activity,
        // so it can tell later whether that is still alive.
        const Ref<Activity> activity = own.get();
        cottage.UpgradeActivity = std::move(own);
        cottage.UnitData.SetLevel(level);
        cottage.InitializeUnitAction();
        return activity;
    };
    // At level 1 the unit stops its activity and puts another in its place. The old one must still
    // exist afterwards, since the call may come from within one of its own methods.
    const Ref<Activity> foundation = finishLevel(1);
    ASSERT_TRUE(foundation);
    EXPECT_TRUE(foundation->IsStopped);
    EXPECT_NE(cottage.UpgradeActivity.get(), foundation.Get());
    // At level 2 the activity stays where it is.
    const Ref<Activity> upgrade = finishLevel(2);
    ASSERT_TRUE(upgrade);
    EXPECT_EQ(cottage.UpgradeActivity.get(), upgrade.Get());
}

TEST_F(UnitsTest, APortOnATakenPlaceIsDeepRed) {
    // Read as red, green, blue and alpha, this is 234, 24, 24 and 200 of 255.
    EXPECT_EQ(ColorOf(ViewPalette::Prefab, UnitViewColorChangeState::Red).value().ToText(), "#ea1818c8");
}

TEST_F(UnitsTest, BuildingsOfAKindAndLevelShareACellOfTheStock) {
    const auto record = [](int sid, int level) {
        UnitData unit(sid);
        unit.SetLevel(level);
        return unit;
    };
    constexpr int Other = 914;
    // Five cottages fill three cells, one for each level. The other building below takes the
    // fourth and last, so its level 2 would need a fifth and is refused.
    for (const int level : {1, 2, 3, 3, 3}) UnitsManager::PushToStock(record(Cottage, level));
    EXPECT_TRUE(UnitsManager::IsCanBePutInStock(record(Other, 1)));
    UnitsManager::PushToStock(record(Other, 1));
    ASSERT_EQ(StockManager::Data().CountAvailableCells(), 4);
    EXPECT_FALSE(UnitsManager::IsCanBePutInStock(record(Other, 2)));
    EXPECT_TRUE(UnitsManager::IsCanBePutInStock(record(Cottage, 2))) << "its cell is taken already";
    EXPECT_TRUE(UnitsManager::IsCanBePutInStock(record(Statue, 1))) << "with a single level it needs none";
    EXPECT_FALSE(UnitsManager::IsCanBePutInStock(record(Rock, 0))) << "the shop does not know it";
    EXPECT_EQ(UnitsManager::StockCounter().GetLimitedCount(), 0) << "counting begins when the world has loaded";
    PlayState::OnWorldLoaded().Raise();
    UnitsManager::PushToStock(record(Cottage, 1));
    UnitsManager::PushToStock(record(Statue, 1));
    // The six pushes before the event are not counted, otherwise this would be 7. The cottage
    // counts as limited, the statue as unlimited.
    EXPECT_EQ(UnitsManager::StockCounter().GetLimitedCount(), 1);
    EXPECT_EQ(UnitsManager::StockCounter().GetUnlimitedCount(), 1);
}

}  // namespace
