/*
 * Runs cars and walkers through the town and checks, frame by frame, that they stay where they
 * belong, keep in orderly queues and do not get stuck. The fixture fills the streets, counts paid
 * wishes and offers a check that is repeated during a wait; a small helper tells which tile
 * somebody touches and whether it is asphalt. On top of that come pauses, routes, the bridge out
 * of town, wishes, the advert and random road edits. Most tests read live lists of the traffic
 * systems, so what they see changes with each wait.
 */
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <map>
#include <nlohmann/json.hpp>
#include <set>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "gamedata/world/vector_extension.h"
#include "monetisation/ads_manager.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_graph_pathfinder.h"
#include "roads/tiles/road_help_service.h"
#include "roads/tiles/road_replace.h"
#include "roads/traffic/cars/cars_path_system.h"
#include "roads/traffic/cars/cars_spawn_system.h"
#include "roads/traffic/citizens/citizen_path_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/traffic/node_hold.h"
#include "roads/wishes/citizen_ad_system.h"
#include "roads/wishes/citizen_wishes_service.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"
#include "support/game_test.h"
#include "units/units_manager.h"

namespace {

using Traffic = CarsCitizenMoveManager;

class TrafficTest : public GameTest {
protected:
    TrafficTest() {
        frameSeconds = 0.05;
        Play("do gifts quiet");
    }

    // These accessors hand out the systems' own lists, not copies, so the contents change as the
    // game runs and as entities come and go.
    static const std::vector<CarEntity*>& Cars() { return Traffic::CarSpawnSystem().SpawnedCars(); }
    static const std::vector<CitizenEntityBase*>& Walkers() { return Traffic::CitizenSpawnedSystem().SpawnedCitizen(); }
    static const auto& Wishes() { return Traffic::CitizenWishSystem().Components(); }
    static void Announce(EventType event, int id) {
        // Tells the listeners about a unit without doing anything to it. The unit must exist, as
        // its pointer is followed unchecked.
        EventListener::OnDataUpdate(UnitEventData(event, *UnitsManager::GetSingle.ById(id)));
    }
    static void TapBubble(const CitizenWishesComponent& wish) {
        wish.EntityBase->WishNotification->NotificationClick();
    }

    void Crowd() {
        Play("do cars car_red car_blue car_taxi car_van car_bus scooter_red scooter_blue car_red car_blue car_taxi");
        Play("do citizens 1101 1102 1103 1104 1105 1106 1108 1109 1110 1111 1113 1114");
    }
    void CountPaidWishes() {
        // Adds 1 for a completed wish and 0 for other events. Call it once in a test, or each wish
        // is counted twice.
        EventListener::DataUpdate().Subscribe(
            [this](const EventData& event) { paid += event.Event == EventType::WishComplete; });
    }
    /// Checks every frame for so many seconds, or until a check fails.
    void Watch(double seconds, const std::function<void()>& check) {
        // The comma runs the check first and then hands HasFailure to Wait as the reason to stop.
        // Running out of time is the normal end here, so the result of Wait is not used.
        Wait([&] { return check(), HasFailure(); }, seconds);
    }

    /// Everybody is in one queue at most, nobody stands about with nothing to move them, and runners are shown running.
    static void ExpectOrder() {
        // Looking up somebody who is in no queue gives 0, so the counts below catch both those who
        // are missing from the queues and those who are in two.
        std::map<const Traveller*, int> queued;
        const auto count = [&](const RoadCarsLine* line, const auto& queue) {
            for (const auto& one : queue) {
                ++queued[one.Get()];
                // The link has to hold both ways: whoever stands in a line's queue must name that
                // line as his own and must not have been put back in reserve.
                EXPECT_TRUE(one->Line == line && !one->IsReserved());
            }
        };
        for (const RoadCarsLine* line : Traffic::Lines()) {
            count(line, line->CarsMoveToPoint1), count(line, line->CarsMoveToPoint2);
            count(line, line->CitizenMoveToPoint1), count(line, line->CitizenMoveToPoint2);
        }
        for (const CarEntity* car : Cars()) EXPECT_EQ(queued[car], car->IsPlaced() ? 1 : 0);
        for (const CitizenEntityBase* walker : Walkers()) {
            // A walker who moves directly is in no queue although he is placed. Then a running
            // rotation or a wish must be leading him, or nothing would bring him on.
            EXPECT_EQ(queued[walker], walker->IsPlaced() && !walker->IsMoveDirectly ? 1 : 0);
            const bool isLed = walker->RotateRoutine.IsRunning() || Traffic::CitizenWishSystem().IsHaveWish(*walker);
            EXPECT_TRUE(!walker->IsMoveDirectly || isLed) << walker->Name() << " stands for ever";
            const CitizenAnimationState shown = walker->AnimationState;
            // A walker who has stopped may keep his running flag; in other states the flag and the
            // shown animation must agree.
            EXPECT_TRUE(shown == CitizenAnimationState::Stop || walker->IsRun == (shown == CitizenAnimationState::Run))
                << walker->Name() << " runs with walking legs";
        }
    }

    int paid = 0;
};

/// What somebody's feet or wheels touch.
struct Ground {
    const RoadReplace* Tile = nullptr;
    bool IsAsphalt = false;

    explicit Ground(const Traveller& one) {
        // The position is taken a little lower, at the feet. Floor is needed in the next line
        // because a plain cast rounds towards zero and would put a cell of -0.5 into 0 instead of
        // -1.
        const Vec2 cell = VectorExtension::toGridDimension(one.Position() - Vec2(0, 0.11f));
        Tile = RoadReplace::GetNearbyRoadReplace(Int2(glm::floor(cell)));
        if (!Tile) return;
        // Measured from the middle of a tile six cells wide, so each part lies between -3 and 3.
        // Less than 2 is the middle strip. An offset of (2.5, 0) is asphalt only if the tile is
        // linked to the right, and (2.5, 2.5) is a corner and not asphalt.
        const Vec2 off = cell - Vec2(Tile->Position()) - Vec2(3);
        IsAsphalt = (std::abs(off.x) < 2 || Tile->Links().IsLinked(off.x < 0 ? Side::Left : Side::Right)) &&
                    (std::abs(off.y) < 2 || Tile->Links().IsLinked(off.y < 0 ? Side::Up : Side::Down)) &&
                    (std::abs(off.x) < 2 || std::abs(off.y) < 2);
    }
};

TEST_F(TrafficTest, CarsKeepToTheAsphaltAndFaceWhereTheyGo) {
    Crowd();
    std::map<const CarEntity*, std::pair<Vec2, CarStateAnimation>> before;
    std::map<const CarEntity*, int> framesMoved;
    std::set<CarStateAnimation> shown;
    Watch(90, [&] {
        for (const CarEntity* car : Cars()) {
            const CarStateAnimation state = car->StateAnimationAnimation;
            shown.insert(state);
            EXPECT_TRUE(Ground(*car).IsAsphalt) << car->Name() << " in state " << int(state);
            // On first sight the entry gets the present position, so the distance below is 0 and
            // the car is not judged until the next frame.
            const auto [last, isNew] = before.try_emplace(car, car->Position(), state);
            const auto [from, was] = std::exchange(last->second, {car->Position(), state});
            const float way = glm::length(car->Position() - from);
            EXPECT_LT(way, 0.25f) << "it has jumped";
            // Very short moves are neither counted nor used for the direction. The side is
            // compared only when the car drove straight in this frame and the one before, as it
            // does not hold within a curve.
            if (way < 0.05f) continue;
            ++framesMoved[car];
            if (state != CarStateAnimation::Walk || was != state) continue;
            EXPECT_EQ(RoadHelpService::GetSideByWorldPoint(from, car->Position()), car->MoveSide);
        }
    });
    EXPECT_EQ(shown.size(), 10u) << "driving, braking and eight curves";
    // In 90 seconds there are 1800 frames of 0.05 seconds, so a car has to move noticeably in more
    // than a third of them.
    for (const CarEntity* car : Cars()) EXPECT_GT(framesMoved[car], 600) << car->Name() << " is stuck";
}

TEST_F(TrafficTest, WalkersCrossOnlyAtCrosswalksAndTakeTurnsWithCars) {
    Crowd();
    Wait(8);  // some begin in the middle of a junction
    int waited = 0, crossed = 0;
    Watch(120, [&] {
        for (const CitizenEntityBase* walker : Walkers()) {
            const Ground ground(*walker);
            // Inside the lambda this leaves only the current check; Watch then sees the failure
            // and stops. The lines below depend on it, since they follow the tile.
            ASSERT_TRUE(ground.Tile) << walker->Name() << " is on the grass";
            EXPECT_FALSE(ground.Tile->OnUndiscoveredTerritory());
            waited += walker->AnimationState == CitizenAnimationState::Stop;
            if (!ground.IsAsphalt) continue;
            ++crossed;
            EXPECT_TRUE(ground.Tile->IsCrossWalk()) << walker->Name() << " is on the road";
            // A walker on the asphalt must have the node to himself: it counts a citizen, and its
            // upward side is open.
            const GraphNode* node = Traffic::Graph().NodeOn(ground.Tile);
            EXPECT_TRUE(node && node->IsHaveCitizen() && node->MoveSideOpen[Side::Up]) << "a car has the crosswalk";
        }
    });
    // These two show that the checks above had something to judge: somebody stood waiting and
    // somebody did cross.
    EXPECT_GT(waited, 0);
    EXPECT_GT(crossed, 0);
}

TEST_F(TrafficTest, CarsGetThroughACrowdOfWalkers) {
    Crowd();
    // Nine more groups of twelve on top of the first make 120 walkers asked for.
    for (int i = 0; i < 9; ++i) Play("do citizens 1101 1102 1103 1104 1105 1106 1108 1109 1110 1111 1113 1114");
    std::map<const CarEntity*, std::pair<Vec2, double>> stops;
    double now = 0;
    Watch(150, [&] {
        now += frameSeconds;
        for (const CarEntity* car : Cars()) {
            auto& [place, since] = stops[car];
            // The time starts again when the car has moved, and also while it is off the road, so
            // that a car not placed is not taken for a stuck one.
            if (!car->IsPlaced() || place != car->Position()) place = car->Position(), since = now;
            EXPECT_LT(now - since, 60) << car->Name() << " is stuck";
        }
    });
}

TEST_F(TrafficTest, APauseFreezesEvenACarInACurve) {
    CarEntity& car = *Cars().front();
    // The states after Brake are the curves. The pause has to come in the middle of one, which is
    // why the test waits for it before freezing the view.
    ASSERT_TRUE(Wait([&] { return car.StateAnimationAnimation > CarStateAnimation::Brake; }));
    Traffic::SetZoneView(true);
    const Json frozen = Get("traffic");
    Wait(2);
    EXPECT_EQ(Get("traffic"), frozen);
    Traffic::SetZoneView(false);
    // The car must finish its curve once the view is released, and not stay in it.
    EXPECT_TRUE(Wait([&] { return car.StateAnimationAnimation == CarStateAnimation::Walk; }, 2));
}

Routine StandFor(double seconds) {
    // The car's stay at its goal: the path is not over until this routine has ended.
    co_await Seconds(seconds);
}

TEST_F(TrafficTest, ACarWithARouteStopsAtItsLastNode) {
    // Other cars could hold nodes on the way and delay the one that is tested, so the roads are
    // emptied first.
    Traffic::CarSpawnSystem().UtilizedAllCars();
    frameSeconds = 0.2;
    RoadCarsLine& line = *Traffic::Lines().at(5);
    int reached = 0;
    for (GraphNode* goal : Traffic::Graph().Nodes()) {
        const auto route = RoadGraphPathfinder::FindCarPath(*line.Point1, *goal, line);
        if (route.empty()) continue;
        CarEntity& car = *Traffic::TrySpawnCar("car_van", line, *line.Point1, {}, true);
        const GraphNode* stop = nullptr;
        // The route comes with an action for its end: it notes the node the car has come to and
        // returns the routine that keeps it there for a second. The node is checked during that
        // second, while the car still keeps it closed.
        car.PathComponent = {{route.begin(), route.end()}, [&] {
                                 stop = car.RotateComponent.NodeWeCame.Get();
                                 return StandFor(1);
                             }};
        Traffic::CarsPathSystem().AddComponent(car);
        ASSERT_TRUE(Wait([&] { return stop != nullptr; }));
        EXPECT_EQ(stop, goal);
        EXPECT_FALSE(goal->IsNodeOpen());
        // The path must be gone before the car is handed back and the round ends, because the
        // action refers to a local variable of this round.
        EXPECT_TRUE(Wait([&] { return !Traffic::CarsPathSystem().IsHavePath(car); }, 2));
        Traffic::CarSpawnSystem().PushCarEntity(car);
        Wait(0.4);
        ++reached;
    }
    // Goals without a route are skipped, so this makes sure that enough of them were really driven
    // to.
    EXPECT_GT(reached, 20);
}

TEST_F(TrafficTest, CarsComeBackOverTheBridgeButNotIntoTheNextWorld) {
    Crowd();
    const std::size_t count = Cars().size();
    UnitsManager::GetSingle.BySid(304)->UnitData.SetLevel(2);
    const auto& away = Traffic::CarSpawnSystem().CarsAway();
    ASSERT_TRUE(Wait([&] { return away.size() > 1; }));
    Wait(2);  // until both have left the town
    const CarEntity *first = away[0], *second = away[1];
    std::map<const CarEntity*, Vec2> places{{first, first->Position()}, {second, second->Position()}};
    {
        // The inner block sets how long the node is held: when it closes, the hold is released and
        // both cars are expected to find a line within ten seconds.
        const NodeHold hold(first->RotateComponent.NodeWeCame.Get());  // the town has no room for them
        Watch(40, [&] {
            for (auto& [car, place] : places) {
                const Vec2 from = std::exchange(place, car->Position());
                EXPECT_LT(glm::distance(from, place), 1) << car->Name() << " comes out of thin air";
            }
            // Both places were brought up to date in the loop above, so the distance is that of
            // this frame. Cars with different move sides may pass close to each other.
            const bool areApart =
                first->MoveSide != second->MoveSide || glm::distance(places[first], places[second]) > 0.7f;
            EXPECT_TRUE(areApart) << "one is inside the other";
        });
        EXPECT_FALSE(first->Line || second->Line);
    }
    ASSERT_TRUE(Wait([&] { return first->Line && second->Line; }, 10));
    // Cars in town and cars away together must still make the first number, so none is lost or
    // listed twice on the way back.
    EXPECT_EQ(Cars().size() + away.size(), count);
    ExpectOrder();

    ASSERT_TRUE(Wait([&] { return !away.empty(); }));
    const CarEntity* last = away.front();
    Traffic::ClearRoads();
    // A car that is away when the roads are cleared goes into reserve and is hidden, so the
    // pointer may still be read here.
    EXPECT_TRUE(away.empty() && last->IsReserved() && !last->Transform->IsActive());
}

TEST_F(TrafficTest, EveryTappedWishComesTrueFromAnywhere) {
    Play("do citizens 1101");
    CountPaidWishes();
    frameSeconds = 0.25;
    for (int round = 1; round <= 25; ++round) {
        Traffic::ReattachCitizen(*Walkers().back());
        // A wait of 0 to 4 seconds lets the wish begin at different points of the walk, with the
        // two kinds of wish taking turns.
        Wait(round % 5);
        Play(round % 2 ? "do wish anna 2" : "do wish anna 5");
        TapBubble(Wishes().front());
        // Queues are checked in each frame on the way. The count must equal the round exactly, so
        // a wish paid twice would fail as much as one that is not paid.
        const auto isPaid = [&] { return ExpectOrder(), paid == round; };
        ASSERT_TRUE(Wait(isPaid, 90)) << "round " << round << ": " << Get("traffic");
    }
}

TEST_F(TrafficTest, AWishEndsUnpaidWithItsCitizenOrWithAPause) {
    constexpr int OldHut = 77;
    CountPaidWishes();
    frameSeconds = 0.25;
    const auto isFilling = [] { return Wishes().front().EntityBase->WishNotification->Filled() > 0; };
    // The pause comes first because it leaves the citizen in town for the second round. Putting
    // the building in stock takes him away, hence 1 walker after the first round and 0 after the
    // second.
    for (const bool isByPause : {true, false}) {
        Play("do wish grandpa 2");
        TapBubble(Wishes().front());
        ASSERT_TRUE(Wait(isFilling, 400));
        const CitizenEntityBase& grandpa = *Walkers().front();
        if (isByPause)
            Traffic::PauseAll(), Traffic::PlayAll();
        else
            Announce(EventType::PutUnitInStock, OldHut);
        Wait(2);
        EXPECT_TRUE(Wishes().empty());
        EXPECT_FALSE(Traffic::CitizenPathSystem().IsHavePath(grandpa));
        EXPECT_EQ(Walkers().size(), isByPause ? 1u : 0u);
        ExpectOrder();
    }
    EXPECT_EQ(paid, 0);
}

TEST_F(TrafficTest, OrderSurvivesRandomEditsAndJourneys) {
    AllowError("nearLine == null");  // a building at a road that has no line any more
    Play("do have 3 10000000 5 1000000 ; do give 2 150");
    Crowd();
    CountPaidWishes();
    frameSeconds = 0.2;
    RandomSource chance(5);
    int tapped = 0;
    for (int round = 0; round < 360 && !HasFailure(); ++round) {
        // Happens in rounds 149 and 299. The journey leaves the town and loads it again, so the
        // streets are filled anew.
        if (round % 150 == 149) {
            Play("do visit-mayor ; wait 1 ; wait loaded ; do go-home ; wait 1 ; wait loaded");
            Crowd();
        }
        // Two rounds in three edit with the traffic paused and hidden, the third while it moves,
        // so both ways of changing roads under the traffic are tried.
        const bool isInEditMode = round % 3 != 0;
        if (isInEditMode) Traffic::PauseAll(), Traffic::StopMoveAndHideCarCitizens();
        for (int edit = 0; edit < 6; ++edit) {
            const Units tiles = UnitsManager::GetRoad.All();
            const Int2 at = tiles[std::size_t(chance.Int(0, int(tiles.size())))]->UnitData.Position();
            // The first two edits of a round delete a tile. The other four lay one to three tiles
            // in a single direction, such as "uuu", starting from a tile picked at random.
            if (edit < 2)
                Play(fmt::format("do delete-road {} {}", at.x, at.y));
            else
                Play(fmt::format("do lay-road 560 {} {} {} ; do confirm-roads ; do cancel-roads", at.x, at.y,
                                 std::string(std::size_t(chance.Int(1, 4)), "ulrd"[chance.Int(0, 4)])));
        }
        // Goes round in four: unit 77 is put in stock in round 0 and comes back in round 1, then
        // 78 does the same in rounds 2 and 3.
        Announce(round % 2 ? EventType::ConfirmUnitReplaceFromStock : EventType::PutUnitInStock, 77 + round / 2 % 2);
        if (isInEditMode) Traffic::PlayAll(), Traffic::PlayCarCitizens();
        Wait(0.4);
        // Twelve of the 360 rounds, beginning with round 8, last 90 seconds to give wishes time to
        // come true between the edits.
        Watch(round % 30 == 8 ? 90 : 2, [&] {
            // The wish is counted before the tap, while it still shows whether it was activated.
            // Later taps on the same wish add nothing, so no more wishes can be paid than were
            // counted.
            for (const CitizenWishesComponent& wish : Wishes()) tapped += !wish.Activated, TapBubble(wish);
            ExpectOrder();
        });
    }
    EXPECT_GT(paid, 0);
    EXPECT_LE(paid, tapped);
    Traffic::CarSpawnSystem().UtilizedAllCars();
    Traffic::CitizenSpawnedSystem().DestroyAllCitizens();
    Wait(0.4);
    // With everybody gone, a node that is still closed would have been kept by somebody who no
    // longer exists.
    for (const GraphNode* node : Traffic::Graph().Nodes()) EXPECT_TRUE(node->IsNodeOpen());
}

TEST_F(TrafficTest, TheAdvertPassesScoutsByAndGoesWithTheLastVideo) {
    Play("do give 2 480 ; do recalculate-levels ; do video watched");
    // The scout has to be there before the other citizen, so that the advert has somebody to pass
    // over on its way to her.
    Traffic::CitizenSpawnedSystem().DestroyAllCitizens();
    ASSERT_TRUE(Traffic::CitizenSpawnedSystem().SpawnScoutEntity(1109));
    Play("do citizens 1101");
    Traffic::CitizenAdSystem().Initialize();
    Traffic::CitizenAdSystem().HideAds();
    EXPECT_EQ(Get("wishes")["advert"], "anna");
    AdsManager::RewardedAd().Show(AdsType::Ads);
    Wait(0.2);
    EXPECT_EQ(Get("wishes")["advert"], "none");
}

TEST_F(TrafficTest, AWishGlowsUntilTheViewMoves) {
    Play("do wish grandpa 2");
    WishNotification& bubble = *Wishes().front().EntityBase->WishNotification;
    const int layer = bubble.GetObject().Layer;
    bubble.StartIlluminate();
    Wait(1);
    EXPECT_NE(bubble.GetObject().Layer, layer);
    // Dragging the view must give the bubble back the layer it had before it was lit.
    Play("drag 400 300 700 400 0.4 ; wait 2");
    EXPECT_EQ(bubble.GetObject().Layer, layer);

    bubble.SetEnable(false);
    // The tap arrives while the bubble is already on its way out; it must still be gone a second
    // later.
    bubble.NotificationClick();
    Wait(1);
    EXPECT_FALSE(bubble.GetObject().IsActive()) << "a tap has kept it from going";
}

TEST_F(TrafficTest, NobodyWishesForABuildingSite) {
    constexpr int Petrol = 308;
    Play("do have 3 100000 9 100 101 100 26 100 ; do build 308 116 176");
    // The building has been placed but is not finished, so it cannot serve as the goal of a wish
    // until the commands below have completed it.
    EXPECT_FALSE(CitizenWishesService::GetBuildForWish({Petrol}));
    Play("do upgrade 431 ; do finish 431 ; do click 431");
    EXPECT_TRUE(CitizenWishesService::GetBuildForWish({Petrol}));
}

TEST_F(TrafficTest, UnknownKindsAreLeftOut) {
    AllowError("Animation not found");
    // The unknown id 7 is dropped, while the repeated one gives two cars.
    EXPECT_EQ(CarsSpawnSystem::CarSidsToViews({1001, 7, 1001}), (CarsSpawnSystem::Views{"car_red", "car_red"}));
    EXPECT_FALSE(Traffic::CarSpawnSystem().SpawnCar("tram"));
    EXPECT_FALSE(Traffic::CitizenSpawnedSystem().CreateCitizen<CitizenEntity>(7));
    EXPECT_FALSE(Traffic::CitizenSpawnedSystem().CreateCitizen<CitizenEntity>({.Name = "nobody"}));
}

TEST(CarNames, EachNameCancelsOneOfTheOtherList) {
    CarsSpawnSystem::Views coming{"a", "b", "a"}, going{"a", "c", "c"};
    CarsSpawnSystem::RemoveSameNames(coming, going);
    // Names cancel one for one: an "a" goes from both lists, the second "a" of the first list
    // stays because the other has no partner left for it, and the rest keep their order.
    EXPECT_EQ(coming, (CarsSpawnSystem::Views{"b", "a"}));
    EXPECT_EQ(going, (CarsSpawnSystem::Views{"c", "c"}));
}

}  // namespace
