/*
 * Plays small quest trees through the real game and checks states, saved progress, rewards and
 * search. A test builds a design, loads it, drives the game with commands and then compares the
 * quests' states or their saved text. In the state strings 0 is a quest not begun, 1 a current
 * one, 2 one that is ready to finish and 3 a finished one. Progress lives in the save and outlasts
 * a reload, which the tests of changed designs and damaged records rely on.
 */
#include <glm/geometric.hpp>
#include <list>
#include <nlohmann/json.hpp>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "interaction/camera_control.h"
#include "interaction/interaction_system.h"
#include "progression/quest_manager.h"
#include "progression/search_system.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "save/save_system.h"
#include "save/sync/save_merge_service.h"
#include "support/game_test.h"
#include "support/quest_design.h"
#include "ui/progression/quests/cards/quest_item_service.h"

namespace {

/// The game with a tree of quests of the test's own.
class QuestTest : public GameTest {
protected:
    static constexpr int Coins = 3, Glass = 113;
    // Both missions count the same event, so one `WishComplete` fulfils the first and leaves the
    // second at 1 of 5.
    static inline const std::string Wish = R"({"ID":1,"Event":37,"need":1})",
                                    SecondWish = R"({"ID":2,"Event":37,"need":5})";

    QuestTest() { Play("do gifts quiet"); }
    ~QuestTest() override { Quit(); }  // before the designs go

    QuestDesign& NewDesign() { return _designs.emplace_back(); }
    // The design has to be in place before the reload, which matches the saved progress against
    // it.
    void Load(QuestDesign& design) {
        QuestManager::UseDesign(design.Model());
        Reload();
    }
    // Saved quests survive this command: tests write a record, call this and find its states in
    // the game.
    void Reload() { Play("do new-save ; wait 0.5 ; wait loaded"); }
    // The id must be in the loaded design, since `GetById` gives null for others and is
    // dereferenced here.
    static QuestStateData& Quest(int id) { return *QuestManager::Collection().GetById(id); }
    /// The number of each quest's state.
    static std::string States(std::initializer_list<int> ids) {
        std::string states;
        for (const int id : ids) states += std::to_string(int(Quest(id).StateType()));
        return states;
    }
    // The leading comma lets the text follow a quest's other fields: `Reward(113, 2)` gives
    // `,"bonus":[{"Key":113,"Value":2}]`.
    static std::string Reward(int sid, int count) {
        return fmt::format(R"(,"bonus":[{{"Key":{},"Value":{}}}])", sid, count);
    }

private:
    // A list, because `NewDesign` hands out references that must stay valid when a test adds a
    // second design.
    std::list<QuestDesign> _designs;
};

TEST_F(QuestTest, DialogsInARowFinishInOrderWhileTheQuestBelowIsCurrent) {
    const std::string dialog = R"(,"dialog":100)";
    Load(NewDesign()
             .Add(1001, 1, Wish)
             .Add(1002, 1001, "", dialog)
             .Add(1003, 1002, "", dialog)
             .Add(1004, 1003, "", dialog)
             .Add(1005, 1004, Wish));
    std::string told;
    const Watched listener;
    EventListener::DataUpdate().Subscribe(&listener, [&](const EventData& event) {
        if (const auto* quest = event.As<QuestEventData>())
            told += fmt::format("{} {}, ", NameOf(event.Event), quest->QuestId);
    });
    Play("do publish WishComplete ; do collect-quest 1001");
    // The three dialogs are ready but unfinished, and yet 1005 below them is already current. That
    // is why its start is told before their ends.
    EXPECT_EQ(States({1001, 1002, 1003, 1004, 1005}), "32221");
    Play("do quests shown");
    EXPECT_EQ(told, "FinishQuest 1001, StartQuest 1005, FinishQuest 1002, FinishQuest 1003, FinishQuest 1004, ");
}

TEST_F(QuestTest, ADialogOfAnotherWorldPlaysOnArrivalThere) {
    const std::string valley = R"(,"update":"upd_valley","dream":[2])";
    Load(NewDesign().Add(1001, 1, Wish).Add(1002, 1001, "", valley).Add(1003, 1002, Wish, valley));
    Play("do publish WishComplete ; do collect-quest 1001 ; do travel ReraDed ; wait 1 ; wait loaded");
    // The dialog 1002 has no mission and is ready at once; it does not hold back 1003.
    EXPECT_EQ(States({1001, 1002, 1003}), "321");
}

TEST_F(QuestTest, ARewardThatCompletesAnotherQuestPaysEachOnce) {
    // The two glass that 1001 pays are just what 1002 asks for, so paying the first reward can
    // complete the second quest.
    Load(NewDesign()
             .Add(1001, 1, Wish, Reward(Glass, 2))
             .Add(1002, 1, R"({"ID":1,"Event":6,"Target":[113],"func":"sum","need":2})", Reward(Coins, 7)));
    // Coins start at 0, so the 7 at the end can only be the reward. A second payment would show as
    // 14 coins or 4 glass.
    Play("do have 3 0 ; do quests shown ; do tutorial on ; do publish WishComplete");
    for (const int id : {1001, 1002}) {
        Quest(id).UpdateState();
        QuestManager::Primary().SetQuestAsReadyToFinish(Quest(id));
        QuestManager::Primary().FinishQuest(id);
    }
    EXPECT_EQ(States({1001, 1002}), "33");
    Play("do check-stock 113 2 3 7");
}

TEST_F(QuestTest, CreditIsTakenOnlyForWhatTheOwnWorldHolds) {
    // The last one is for a bridge (304), which stands on closed land.
    Load(NewDesign()
             .Add(1001, 1, R"({"ID":1,"Event":3,"Target":[9],"score":true,"need":3},
                              {"ID":2,"Event":70,"Land":2,"score":true,"need":1},
                              {"ID":3,"Event":2,"Target":[392],"score":true,"need":1},
                              {"ID":4,"Event":2,"Target":[304],"score":true,"need":1})")
             .Add(1002, 1, R"({"ID":1,"Event":3,"Target":[201],"score":true,"need":3})",
                  R"(,"update":"upd_valley","dream":[2])"));
    Play("do build 392 ; do upgrade 431 ; do finish 431 ; do click 431 ; do recalculate-levels");
    // Only mission 3 gets credit, for the 392 just built; the other three stay at 0.
    EXPECT_EQ(Quest(1001).ToText(), R"({"Id":1001,"ms":[{"Id":1,"CA":0,"dn":false},{"Id":2,"CA":0,"dn":false},)"
                                    R"({"Id":3,"CA":1,"dn":true},{"Id":4,"CA":0,"dn":false}],"St":1})");
    EXPECT_EQ(Quest(1002).ToText(), R"({"Id":1002,"ms":[{"Id":1,"CA":0,"dn":false}],"St":1})");
    // 1002 has state 1 as well, but it belongs to the other world and is not among the current
    // quests.
    EXPECT_EQ(QuestManager::Collection().GetCurrentQuests(), std::vector{&Quest(1001)});
}

TEST_F(QuestTest, SavedProgressFollowsAChangedDesign) {
    Load(NewDesign().Add(1001, 1, Wish).Add(1002, 1, Wish + "," + SecondWish).Add(1003, 1, Wish));
    Play("do publish WishComplete ; do collect-quest 1001");
    Load(NewDesign()
             .Add(1001, 1, Wish + "," + SecondWish)
             .Add(1002, 1, R"({"ID":3,"Event":37,"need":1},)" + SecondWish));
    EXPECT_EQ(States({1001}), "1") << "it has gained a mission, and begins anew";
    // Mission 2 keeps its 1 of 5, mission 1 is gone with the old design, and the new mission 3
    // starts at 0. Missions are saved by id, though the design names 3 first.
    EXPECT_EQ(Quest(1002).ToText(),
              R"({"Id":1002,"ms":[{"Id":2,"CA":1,"dn":false},{"Id":3,"CA":0,"dn":false}],"St":1})");
    EXPECT_EQ(QuestManager::Collection().GetById(1003), nullptr);
}

TEST_F(QuestTest, BadKeysAndBadChangesOfTheServerCostOnlyThemselves) {
    Load(NewDesign().Add(1001, 1, SecondWish).Add(1002, 1, Wish + "," + SecondWish).Add(1003, 1, SecondWish));
    Play("do publish WishComplete ; wait 0.1");
    Json keys = ParseJson(SaveSystem::ReadText("QuestManager_User_Quest"));
    // The bad key goes first, so that the good ones behind it must still be read.
    keys.insert(keys.begin(), "seven");
    SaveSystem::WriteText("QuestManager_User_Quest", keys.dump());
    for (const char* error : {"The key seven", "change of quest 1001 cannot", "change of quest x cannot"})
        AllowError(error);
    Reload();
    EXPECT_EQ(SaveSystem::ReadText("QuestManager_User_Quest").find("seven"), std::string::npos);

    // The list for 1001 and the key x cannot be read, and 777 is no quest of this design. Missions
    // without an id go by position: for 1002 the 0 does not lower the 1 already reached, and the 9
    // is cut to the needed 5. Both are then done, which makes the quest ready. The 0 for 1003
    // lowers nothing either.
    QuestManager::QuestChanged({"set", "QuestManager",
                                R"({"1001":[1], "x":{}, "777":{}, "1003":{"Missions":[{"CurrentAmount":0}]},
                                    "1002":{"missions":[{"currentamount":0},{"CurrentAmount":9}]}})"});
    EXPECT_EQ(Quest(1002).ToText(), R"({"Id":1002,"ms":[{"Id":1,"CA":1,"dn":true},{"Id":2,"CA":5,"dn":true}],"St":2})");
    for (const int id : {1001, 1003}) EXPECT_EQ(Quest(id).Missions[0].CurrentAmount(), 1);
}

TEST_F(QuestTest, TheOlderSaveIsMendedWhileItIsConverted) {
    // One line, and a branch below its first quest.
    Load(NewDesign().Add(1001, 1, Wish).Add(1002, 1001, Wish).Add(1003, 1002, Wish).Add(1004, 1001, Wish));
    // A finished 1003 alone makes 1001 and 1002 finished and opens the branch 1004. If 1002 is
    // recorded as current, it wins and 1003 falls back to 0. The list form is read too, and its
    // unknown 777 is dropped. A finished 1002 with an undone mission becomes current again, which
    // leaves 1003 at 0.
    const std::pair<const char*, const char*> cases[] = {
        {R"({"1003":{"StateType":3}})", "3331"},
        {R"({"1002":{"StateType":1},"1003":{"StateType":3}})", "3101"},
        {R"([{"QuestId":1002,"StateType":2},{"QuestId":777,"StateType":1}])", "3211"},
        {R"({"1001":{"StateType":3},"1002":{"StateType":3,"Missions":[{"Id":1,"IsDone":false}]}})", "3101"}};
    for (const auto& [primary, states] : cases) {
        SaveSystem::Overwrite({{"QuestManager_User", JsonText{fmt::format(R"({{"Primary":{}}})", primary)}}});
        Reload();
        EXPECT_EQ(States({1001, 1002, 1003, 1004}), states) << primary;
    }
}

TEST_F(QuestTest, QuestsThatWaitForEachOtherHangNobody) {
    const std::string finished = R"({"Primary":{"1003":{"StateType":3}}})";
    // One record names a quest inside the circle directly, the other in the older form under
    // `Primary`. The circle runs 1001, 1003, 1002 and back, so a walk up the parents has no
    // natural end. 1004 stands outside it and must begin as usual.
    for (const char* record : {R"({"1001":{"Id":1001,"St":3}})", finished.c_str()}) {
        SaveSystem::Overwrite({{"QuestManager_User", JsonText{record}}});
        Load(NewDesign().Add(1001, 1003, Wish).Add(1002, 1001, Wish).Add(1003, 1002, Wish).Add(1004, 1, Wish));
        EXPECT_EQ(States({1004}), "1") << record;
    }
}

TEST_F(QuestTest, TheWayToAnUpdateIsKnown) {
    Load(NewDesign().Add(1001, 1, Wish).Add(1002, 1001, Wish).Add(1003, 1002, Wish, R"(,"update":"upd_lantern")"));
    const QuestCollectionService& quests = QuestManager::Collection();
    // The answer is the quest right before the one that carries the update, not the first of the
    // line.
    EXPECT_EQ(quests.GetNearestAvailableUpdateQuest("upd_lantern"), &Quest(1002));
    EXPECT_FALSE(quests.IsUpdateReached("upd_lantern"));
    Play("do start-quest 1003");
    EXPECT_EQ(quests.GetNearestAvailableUpdateQuest("upd_lantern"), nullptr);
    EXPECT_TRUE(quests.IsUpdateReached("upd_lantern"));
}

TEST_F(QuestTest, ADailyMissionTakesItsGoodsFromTheStockOnce) {
    constexpr int Logs = 9;
    Play("do add-quest 900 RemoveFromStock Target=9 need=5 ; do have 9 4");
    // With 4 in stock and 5 needed nothing is taken, not even a part.
    QuestItemService::HandOver(900, 1);
    EXPECT_EQ(StockManager::Data().Count(Logs), 4);
    Play("do have 9 12");
    QuestItemService::HandOver(900, 1);
    // The second call must change nothing: 12 less 5 is 7, and paying twice would leave 2.
    QuestItemService::HandOver(900, 1);
    EXPECT_EQ(StockManager::Data().Count(Logs), 7);
    EXPECT_EQ(States({900}), "2");
}

TEST_F(QuestTest, FindFliesToAScoutInTheStreets) {
    constexpr int Other = 1109, Scout = 1110;
    CitizenSpawnSystem& streets = CarsCitizenMoveManager::CitizenSpawnedSystem();
    // Another scout is out first, so the search has to pick by id and not take whichever it meets.
    ASSERT_TRUE(streets.SpawnScoutEntity(Other));
    Wait(2);
    const ScoutCitizenEntity* scout = streets.SpawnScoutEntity(Scout);
    ASSERT_TRUE(scout);
    // The camera is sent elsewhere first, so that it cannot be near the scout by chance.
    Play("do look-at 149 ; wait 0.1");
    // A copy from before the search: the camera is measured against this place even if the scout
    // walks on meanwhile.
    const Vec2 place = scout->Position();
    SearchSystem::SearchByMissionHouseEntity(Scout);
    Wait(0.6);
    EXPECT_LT(glm::length(InteractionSystem::CameraControl().Position() - place), 0.5f);
}

}  // namespace
