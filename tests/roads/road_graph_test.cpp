/*
 * Checks that the road graph, which is changed piece by piece while the player edits, stays the
 * same as one built from nothing. Graphs are compared as text, with nodes named by their tile's
 * position, since their objects differ. Random edits with a fixed seed drive the main test; the
 * others cover closed rings, tiles out of row, the link from a building to its road, and payment.
 */
#include "roads/graph/road_graph.h"

#include <algorithm>
#include <map>
#include <set>

#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "roads/building/road_builder.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "support/game_test.h"
#include "units/units_creator.h"
#include "units/units_manager.h"

namespace {

class RoadGraphTest : public GameTest {
protected:
    static constexpr int Tar = 559, Coins = 3;

    static std::string NameOf(const GraphNode* node) {
        return fmt::format("{},{}", node->RoadTile->Position().x, node->RoadTile->Position().y);
    }
    // The smaller name comes first, so a line gets the same text whichever end is Point1. The tile
    // count tells apart lines of different length between the same two nodes.
    static std::string NameOf(const RoadCarsLine* line) {
        const std::string one = NameOf(line->Point1), other = NameOf(line->Point2);
        return fmt::format("{} - {} ({})", std::min(one, other), std::max(one, other), line->RoadTiles.size());
    }
    /// No dead end, junction or entry road can be reached from there.
    static bool IsOnClosedRing(const GraphNode* start) {
        // The list grows during the walk, which is why it goes by index. One node with other than
        // two neighbours ends the search, for then the start hangs on something more than a ring.
        std::vector<const GraphNode*> seen{start};
        for (std::size_t i = 0; i < seen.size(); ++i) {
            if (seen[i]->Neighbors.size() != 2) return false;
            for (const GraphNode* next : seen[i]->Neighbors)
                if (std::ranges::find(seen, next) == seen.end()) seen.push_back(next);
        }
        return true;
    }
    /// Each node with its neighbours, and its lines with theirs.
    static std::map<std::string, std::multiset<std::string>> ShapeOf(const RoadGraph& graph) {
        // A multiset keeps doubles, as two nodes may be joined by more than one line. Closed rings
        // are left out because an edited graph may still have nodes on them where a freshly loaded
        // one has none.
        std::map<std::string, std::multiset<std::string>> shape;
        for (const GraphNode* node : graph.Nodes()) {
            if (IsOnClosedRing(node)) continue;
            auto& facts = shape[NameOf(node)];
            for (const GraphNode* next : node->Neighbors) facts.insert(NameOf(next));
        }
        for (const RoadCarsLine* line : graph.Lines())
            for (const GraphNode* end : {line->Point1, line->Point2}) {
                if (IsOnClosedRing(end)) continue;
                shape[NameOf(end)].insert(NameOf(line));
                for (const RoadCarsLine* other : line->GetNeighborsLinesForPoint(end))
                    shape[NameOf(end)].insert(NameOf(line) + " meets " + NameOf(other));
            }
        return shape;
    }
    static std::vector<std::string> Looks() {
        std::vector<std::string> looks;
        for (const UnitBase* unit : UnitsManager::GetRoad.All()) {
            const RoadReplace& tile = *RoadReplace::Of(unit);
            looks.push_back(tile.CurrentRoadConfigData().RoadSprite);
            for (const Side side : AllSides) looks.back() += tile.HasDirtyConnection(side) ? '+' : '-';
        }
        return looks;
    }
    /// Does what a load does, and expects that it changes nothing.
    static void ExpectAsAfterLoad() {
        // Both must be read before the tiles are checked again, since those checks work on the
        // live tiles and could hide a difference.
        const auto looks = Looks();
        const auto shape = ShapeOf(CarsCitizenMoveManager::Graph());
        for (const UnitBase* unit : UnitsManager::GetRoad.All()) RoadReplace::Of(unit)->CheckNeighbors();
        for (const UnitBase* unit : UnitsManager::GetRoad.All()) RoadReplace::Of(unit)->CheckForIntersection();
        RoadGraph built;
        built.CreateRoadCarsLine();
        EXPECT_EQ(looks, Looks());
        EXPECT_EQ(shape, ShapeOf(built));
    }

    static UnitBase& RandomOpenTile(RandomSource& random) {
        Units tiles = UnitsManager::GetRoad.All();
        std::erase_if(tiles, [](const UnitBase* tile) { return tile->ReplaceComponent->OnUndiscoveredTerritory(); });
        // The upper bound of Int is not drawn, so the size of the list can be passed as it is. The
        // list must not be empty, or at() throws.
        return *tiles.at(std::size_t(random.Int(0, int(tiles.size()))));
    }
    static void LayAtRandom(RandomSource& random) {
        RoadBuilder::SelectRoad(std::array{559, 560, 597}[std::size_t(random.Int(0, 3))]);
        RoadBuilderService& service = RoadBuilder::Service();
        service.SetUpClickedUnit(&RandomOpenTile(random).GetObject());
        service.StartRoadCanBeStart();
        for (int steps = random.Int(1, 9); steps > 0; --steps) service.ChooseSide(AllSides[random.Int(0, 4)]);
        // Four edits in five are confirmed and the fifth is cancelled, so that undoing a laid road
        // is compared with a load too.
        random.Int(0, 5) ? RoadBuilder::ConfirmFinal() : RoadBuilder::Cancel();
    }
    /// As in a save that the tool has not made.
    static void Store(Int2 cell) {
        // The tile goes straight into the world save and past the road builder, so nothing puts it
        // in line with its neighbours.
        UnitData record(Tar);
        record.SetPosition(cell);
        UnitsManager::PushToWorldSave(*UnitsCreator::CreateUnitBaseOnClone(std::move(record), true), true, true);
    }
};

TEST_F(RoadGraphTest, AfterEveryEditTheGraphIsThatOfALoad) {
    Play("do have 3 1000000 5 100000");
    RandomSource random(17);
    for (int edit = 0; edit < 1500 && !HasFailure(); ++edit) {
        SCOPED_TRACE(edit);
        // The limit is drawn anew for each edit, from 70 to 149, so the number of tiles drifts up
        // and down between laying and deleting. With 60 tiles a road is laid for certain, with 149
        // or more some are deleted.
        if (UnitsManager::GetRoad.All().size() < std::size_t(random.Int(70, 150))) {
            LayAtRandom(random);
        } else {
            for (int marks = random.Int(1, 5); marks > 0; --marks)
                RoadBuilder::DeleteService().AddRoadToDeletePool(RandomOpenTile(random));
            RoadBuilder::DeleteSelectedRoad();
        }
        ExpectAsAfterLoad();
        if (edit % 20 == 0) Wait(0.2);
    }
    Wait(0.1);
    const auto shape = ShapeOf(CarsCitizenMoveManager::Graph());
    Kill();
    ASSERT_TRUE(Start());
    EXPECT_EQ(ShapeOf(CarsCitizenMoveManager::Graph()), shape);
}

TEST_F(RoadGraphTest, AnEditEndsOnlyTheLinesThatChange) {
    const RoadLines& lines = CarsCitizenMoveManager::Lines();
    // A copy of the references, not of the lines: after the edit, those whose line has been
    // destroyed report that they are lost. The road is laid but not confirmed, and the graph has
    // changed already.
    const std::vector<Ref<RoadCarsLine>> before(lines.begin(), lines.end());
    Play("do lay-road 559 110 170 uur");
    EXPECT_EQ(std::ranges::count_if(before, &Ref<RoadCarsLine>::IsLost), 2) << "one is longer, one is split";
}

TEST_F(RoadGraphTest, AClosedRingGetsItsLinesWithItsFirstBranch) {
    Play("do have 3 1000 5 100 ; do lay-road 559 110 170 uur ; do confirm-roads");
    Play("do lay-road 559 110 170 r ; do confirm-roads ; do delete-road 110 176 122 176 122 152 ; wait 0.1");
    // With tiles six cells apart, 110 158 is two steps above 110 170 and so lies on the ring.
    // After the restart it has no node, until a branch is laid at the ring.
    const auto ringHasNodes = [this] { return Get("road 110 158")["node"] == true; };
    Restart();
    EXPECT_FALSE(ringHasNodes());
    Play("do lay-road 559 110 170 d ; do confirm-roads");
    EXPECT_TRUE(ringHasNodes());
    ExpectAsAfterLoad();
}

TEST_F(RoadGraphTest, TilesOutOfRowAreNotJoined) {
    for (const Int2 cell : {Int2(110, 170), Int2(112, 172), Int2(116, 178), Int2(113, 164), Int2(110, 158),
                            Int2(116, 194), Int2(116, 200), Int2(-3, 900)})
        Store(cell);
    UnitsManager::GetSingle.ById(1)->Destroy(true);
    // Allowed before the restart, because the error is reported while the world loads.
    AllowError("Failed find const road");
    Restart();
    // Makes sure the loop below has lines to look at; on an empty graph it would pass without
    // checking anything.
    EXPECT_GT(CarsCitizenMoveManager::Lines().size(), 20u);
    for (const RoadCarsLine* line : CarsCitizenMoveManager::Lines()) {
        const Int2 way = line->Point2->RoadTile->Position() - line->Point1->RoadTile->Position();
        EXPECT_TRUE(way.x == 0 || way.y == 0) << NameOf(line);
    }
    Wait(3);
}

TEST_F(RoadGraphTest, ABuildingMeetsTheRoadAtAStraightPiece) {
    const UnitBase& warehouse = *UnitsManager::GetSingle.ById(79);
    const std::vector<UnitBase*> roads = RoadHelpService::GetConnectedRoad(warehouse);
    EXPECT_EQ(std::set(roads.begin(), roads.end()).size(), roads.size());
    const RoadReplace* road = RoadHelpService::GetCitizenRoadToBuild(warehouse);
    ASSERT_TRUE(road);
    EXPECT_TRUE(road->Links().IsStraight());
    Vec2 point;
    const RoadCarsLine* line = RoadGraphPathfinder::NearToBuildRoadLineForCitizen(warehouse, point);
    ASSERT_TRUE(line);
    EXPECT_TRUE(line->ContainsTile(road));
    // The call above fills in the point, which has to lie on the very tile that was found for the
    // walkers.
    EXPECT_EQ(RoadHelpService::GetReplaceByWorldPosition(point), road);
}

TEST_F(RoadGraphTest, ThroughTheShopARoadIsPaidOnce) {
    Play("do have 3 100 ; do lay-road 559 110 170 u");
    RoadBuilder::Confirm();
    // The single tile costs 15 of the 100 coins. Paying again on the way through the shop would
    // leave 70.
    EXPECT_EQ(StockManager::Data().Count(Coins), 85);
    EXPECT_EQ(UnitsManager::GetRoad.All().size(), 77u);
}

}  // namespace
