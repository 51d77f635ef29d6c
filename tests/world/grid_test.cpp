/*
 * Asks the grid about areas whose answers can be counted by hand on the 12 x 8 map. The tests
 * place statues and rocks, each two cells wide and high, and then check which cells are free, open
 * or occupied. They go on to what destroying a unit gives back and to what reloading the grid
 * keeps. GridManager is asked through static calls, but it answers from the grid that the fixture
 * has loaded.
 */
#include "world/fixture.h"

TEST_F(MapTest, ABuildingFitsOnFreeOpenLand) {
    Build(Statue, {6, 2});
    struct Case {
        Int2 at, size;
        bool isFree, isOpen;
        const char* why;
    };
    // Free and open are separate answers. The statue covers {6, 2} to {7, 3}, so the area at {5,
    // 1} is taken at one cell and still counts as open. The area at {4, 3} reaches row 4, which is
    // wood, and fails both.
    const Case cases[] = {
        {{2, 0}, {4, 4}, true, true, "all of it is town"},
        {{5, 1}, {2, 2}, false, true, "the statue is in the way"},
        {{1, 0}, {2, 2}, false, false, "nobody can build there"},
        {{4, 3}, {2, 2}, false, false, "half of it is wood"},
        {{11, 0}, {1, 1}, true, false, "the last column"},
        {{11, 0}, {2, 1}, false, false, "outside"},
        {{-1, 0}, {1, 1}, false, false, "outside"},
    };
    for (const Case& one : cases) {
        EXPECT_EQ(GridManager::IsThereAnyPlaceOnGrid(one.at, one.size), one.isFree) << one.why;
        EXPECT_EQ(GridManager::IsAreaInOpenZone(one.at, one.size), one.isOpen) << one.why;
    }
    // Of the six cells in columns 5 and 6, rows 2 to 4, the statue holds two and the wood another
    // two.
    EXPECT_EQ(GridManager::GetCloseNodesInArea({5, 2}, {2, 3}).value().size(), 4u)
        << "half of the statue, and a little wood";
    // An area that leaves the grid gives no list at all, which differs from an empty one.
    EXPECT_FALSE(GridManager::GetCloseNodesInArea({11, 2}, {2, 2})) << "beyond the grid is not free";
    EXPECT_EQ(GridManager::ReadonlyNode(12, 0), nullptr);
    EXPECT_EQ(GridManager::ReadonlyNode(11, 7)->ZoneId, 2);
    // Positions go to even cells, towards zero: 5 becomes 4 and -3 becomes -2.
    EXPECT_EQ(GridManager::ClampPositionWithScaleCoff({5, -3}), Int2(4, -2));
}

TEST_F(MapTest, CellsKnowWhoStandsThere) {
    UnitBase &statue = Build(Statue, {6, 2}), &rock = Build(Rock, {8, 3});
    EXPECT_FALSE(statue.ReplaceComponent->OnUndiscoveredTerritory());
    EXPECT_TRUE(rock.ReplaceComponent->OnUndiscoveredTerritory()) << "it reaches into the wood";
    // Each unit covers four cells of this area but is listed once.
    EXPECT_EQ(GridManager::GetUnitsOccupiedArea({4, 0}, {8, 8}), (std::vector{&statue, &rock}));

    // Two units on one cell: the first one stays, until it leaves.
    Build(Rock, {5, 1});
    // The new rock covers columns 5 and 6 of rows 1 and 2, so it shares just this cell with the
    // statue.
    EXPECT_EQ(GridManager::ReadonlyNode(6, 2)->UnitBase, &statue);

    rock.Destroy(true);
    EXPECT_EQ(GridManager::ReadonlyNode(9, 4)->UnitBase, nullptr);
    EXPECT_TRUE(GridManager::ReadonlyNode(9, 4)->GetRule(MoveRule::IsForWorkers));
    // One row high on purpose: row 4 is wood and would not count as free even without the rock.
    EXPECT_TRUE(GridManager::IsThereAnyPlaceOnGrid({8, 3}, {2, 1}));
}

TEST_F(MapTest, OnlyResourcesCanBeClearedForABuilding) {
    Build(Statue, {10, 0});
    const auto isInTheWay = [](Int2 from, Int2 to) { return GridManager::CheckByOccupiedRuleOnly(from, to, true); };
    // An empty area gives false too, so the answer means that something can be cleared, not that
    // the place is free.
    EXPECT_FALSE(isInTheWay({4, 0}, {8, 2})) << "nothing is there";
    UnitBase& rock = Build(Rock, {4, 0});
    EXPECT_TRUE(isInTheWay({4, 0}, {8, 2}));
    EXPECT_EQ(GridManager::ResourcedUnitsBuffer(), std::vector{&rock});
    EXPECT_FALSE(GridManager::CheckByOccupiedRuleOnly({6, 0}, {8, 2}, false))
        << "what another place had does not count";
    // The rock is in this area as well, but one unit that cannot be cleared turns down the whole
    // of it.
    EXPECT_FALSE(isInTheWay({4, 0}, {12, 2})) << "the statue stays";
    EXPECT_FALSE(isInTheWay({4, 0}, {6, 6})) << "the wood is closed";
    EXPECT_TRUE(GridManager::ResourcedUnitsBuffer().empty());

    // Fills the buffer again, so that destroying the rock has something to take out of it.
    EXPECT_TRUE(isInTheWay({4, 0}, {6, 2}));
    rock.Destroy(true);
    Frame();
    EXPECT_TRUE(GridManager::ResourcedUnitsBuffer().empty()) << "it has been cleared meanwhile";
}

TEST_F(MapTest, TheSameWorldKeepsItsCells) {
    UnitBase& statue = Build(Statue, {6, 2});
    SceneNavigator::StartCoroutine(grid.Load(GameState::ReloadWithNewSave));
    EXPECT_EQ(GridManager::ReadonlyNode(6, 2)->UnitBase, &statue);

    // On a journey, what still leaves the old world touches no cell of the new one.
    WorldManager::SetCurrentWorldName(WorldName::ReraDed);
    GridManager::FreeUpUnitSquare(statue);
    EXPECT_EQ(GridManager::ReadonlyNode(6, 2)->UnitBase, &statue);
    // The structure holds a world with Id 1 and no other. The failure is read from the handle of
    // the routine.
    const RoutineHandle load = SceneNavigator::StartCoroutine(grid.Load(GameState::TransitToNewWorld));
    EXPECT_EQ(load.End(), RoutineEnd::Failed) << "there is no such world";
}
