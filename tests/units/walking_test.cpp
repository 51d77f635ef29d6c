/*
 * Follows workers from the search for a path to the end of their job. The first test tries the
 * bare search on an empty board. The others fell a lone pine or upgrade a warehouse in a running
 * game and block cells before or during the walk. A job starts its work when the worker has
 * arrived, or without a walk if no way exists, and in the end no walker may be left.
 */
#include <fmt/format.h>

#include <glm/common.hpp>

#include "economy/stock/stock_manager.h"
#include "engine/motion/animator.h"
#include "support/game_test.h"
#include "units/actions/unit_action_base.h"
#include "units/units_manager.h"
#include "units/workers/resource_collection_service.h"
#include "units/workers/techno_manager.h"
#include "units/workers/worker_service.h"
#include "units/workers/worker_task_performer.h"
#include "world/grid_manager.h"
#include "world/map_system.h"
#include "world/paths/grid_controller.h"
#include "world/paths/path_spotter_service.h"
#include "world/paths/pathfinder.h"

namespace {

TEST(PathSearchTest, GoesStraightOrAroundAndKnowsWhenThereIsNoWay) {
    GridController board(50, 80);
    PathSearch search({50, 80});
    const auto find = [&](Int2 from, Int2 to) {
        return search.Find(from, to, [&](Int2 cell) { return board.IsValidTilePosition(cell); });
    };
    // A path leaves out its start and ends with its goal. An empty one means either that the goal
    // is the start or that there is no way.
    EXPECT_EQ(find({0, 0}, {3, 3}), (GridPath{{1, 1}, {2, 2}, {3, 3}}));
    EXPECT_TRUE(find({3, 3}, {3, 3}).empty());
    EXPECT_TRUE(find({3, 3}, {50, 3}).empty());

    // The wall at y = 60 leaves one gap, at x = 0, so the way from (49, 0) to (49, 79) has to
    // cross the whole board and come back.
    for (int x = 1; x < 50; ++x) board.SetTileBlocked({x, 60}, true);
    Int2 at(49, 0);
    for (const Int2 next : find(at, {49, 79})) {
        // A distance of 2 allows for a diagonal step, which moves by one in both x and y.
        EXPECT_LE(PathSearch::GetDistance(at, next), 2);
        EXPECT_FALSE(board.IsTileBlocked(at = next));
    }
    EXPECT_EQ(at, Int2(49, 79));
    board.SetTileBlocked({0, 60}, true);
    EXPECT_TRUE(find({49, 0}, {49, 79}).empty());
}

/// A pine stands alone on a meadow.
class WalkingTest : public GameTest {
protected:
    static constexpr int Logs = 9, Pine = 901, Warehouse = 321;

    WalkingTest() {
        frameSeconds = 0.1;
        Int2 meadow(0);
        // The callback returns false at the first free square of ten by ten, which leaves its
        // corner in meadow. Half (3, 5) stands for cell (6, 10), so just even cells are tried.
        GridManager::MappingByUnitSquare(Int2(0), GridManager::Size() / 2, [&](Int2 half) {
            return !GridManager::IsThereAnyPlaceOnGrid(meadow = half * 2, Int2(10));
        });
        Play(fmt::format("do have 9 0 ; do build {} {} {}", Pine, meadow.x + 4, meadow.y + 4));
        pine = UnitsManager::GetMany.All().back();
    }

    static void Block(Int2 cell) { GridManager::NodeInitialize(cell, {false, false, false, true}, nullptr); }
    static std::vector<WorkerTaskPerformer*> Walkers() {
        const auto all = MapSystem::Unit().AllBelow<WorkerTaskPerformer>();
        return {all.begin(), all.end()};
    }
    // Asks for the cells where a walk to the pine may end, so the tests need not know its size. No
    // workers and no callback are needed for the area alone.
    std::vector<Int2> Ring() { return PathSpotterService::EndAreaInitialize({*pine, 0, {}}); }
    void Fell() { ASSERT_TRUE(TechnoManager::TryStartJob(*pine, *pine->CraftingActivity, false)); }

    Ref<UnitBase> pine;
};

TEST_F(WalkingTest, TheFellingBeginsWhenTheWorkerHasFoundHisWayAroundWhatWasBuilt) {
    Fell();
    ResourceCollectionService::StartProcess(*pine);
    EXPECT_TRUE(ResourceCollectionService::IsQueuesContainId(pine->UnitData.Id()));
    ASSERT_EQ(Walkers().size(), 1u);
    WorkerTaskPerformer& worker = *Walkers()[0];
    const Int2 place = worker.CurrentMoveTarget();
    // Two cells before the goal on the worker's side: with the goal at (20, 20) and the worker at
    // (12, 20), the sign is (-1, 0) and the cell is (18, 20). He is already on his way and has to
    // go around it.
    const Int2 blocked = place + glm::sign(worker.Worker().UnitData.Position() - place) * 2;
    Block(blocked);

    Int2 at = worker.Worker().UnitData.Position();
    ASSERT_TRUE(Wait([&] {
        // std::exchange keeps the position from the previous check, so each step is measured by
        // itself.
        const Int2 before = std::exchange(at, worker.Worker().UnitData.Position());
        EXPECT_LE(PathSearch::GetDistance(before, at), 2) << "they do not jump";
        EXPECT_NE(at, blocked);
        return pine->IsCrafting();
    }));
    EXPECT_EQ(at, place);
    EXPECT_TRUE(worker.Get<Animator>()->State().starts_with("Axe_Interact"));
    Wait(8.5);
    // The logs come with the end of the felling, between 8.5 and 11.5 seconds after it began.
    EXPECT_EQ(StockManager::Data().Count(Logs), 0);
    Wait(3);
    EXPECT_EQ(StockManager::Data().Count(Logs), 2);
    EXPECT_TRUE(Walkers().empty());
}

TEST_F(WalkingTest, AWalledInPineIsFelledWithoutAWalker) {
    for (const Int2 cell : Ring()) Block(cell);
    Fell();
    EXPECT_TRUE(pine->IsCrafting());
    EXPECT_TRUE(Walkers().empty());
}

TEST_F(WalkingTest, AWorkerWhoIsCutOffJumpsToHisPlace) {
    Fell();
    // Here the worker is already walking when the ring closes, unlike in the test before, so the
    // job has to wait for him and still must begin.
    for (const Int2 cell : Ring()) Block(cell);
    EXPECT_TRUE(Wait([&] { return pine->IsCrafting(); }, 10));
}

TEST_F(WalkingTest, EveryWorkerGetsAnAnswerThoughOnlyOneFindsAPlace) {
    const std::vector<Int2> ring = Ring();
    // Just ring[0] stays open. One of the three workers can have it, and the other two have to be
    // answered with empty paths, or they would wait forever.
    for (std::size_t i = 1; i < ring.size(); ++i) Block(ring[i]);
    std::vector<GridPath> paths;
    pine->Start(PathSpotterService::PathFindForWorkers({*pine, 3, [&](GridPath way) { paths.push_back(way); }}));
    Wait(0.5);
    ASSERT_EQ(paths.size(), 3u);
    ASSERT_FALSE(paths[0].empty());
    EXPECT_EQ(paths[0].back(), ring[0]);
    EXPECT_TRUE(paths[1].empty() && paths[2].empty());

    GridPath slow;
    pine->Start(Pathfinder::GetPath(paths[0][0], ring[0], MoveRule::IsForWorkers, [&](GridPath way) { slow = way; }));
    ASSERT_TRUE(Wait([&] { return !slow.empty(); }, 1));
    // This path contains its own start, which PathSearch::Find leaves out.
    EXPECT_EQ(slow.front(), paths[0][0]);
    EXPECT_EQ(slow.back(), ring[0]);
}

TEST_F(WalkingTest, BuildersVanishIntoTheSiteAndNobodyOutlivesHisJob) {
    UnitBase& warehouse = *UnitsManager::GetSingle.BySid(Warehouse);
    ASSERT_TRUE(TechnoManager::TryStartJob(warehouse, *warehouse.UpgradeActivity, false));
    ASSERT_EQ(Walkers().size(), 1u);
    EXPECT_TRUE(Walkers()[0]->Get<Animator>()->State().starts_with("Builders_"));
    EXPECT_TRUE(Wait([] { return Walkers().empty(); }, 10));
    EXPECT_TRUE(warehouse.IsUpgrade());

    Fell();
    // The pine goes while its worker is on the way, and he has to vanish with his job.
    pine->Destroy(true);
    Wait(0.3);
    EXPECT_TRUE(Walkers().empty());
    // The first letter of each part is raised, and the underscores at both ends stay.
    EXPECT_EQ(WorkerService::BreakWordToUpper("_big_saw_"), "_Big_Saw_");
}

}  // namespace
