/*
 * Checks how events are matched to goals, how far they advance them, and what a game service is
 * told of achievements. Matching is tested as a table: each event is put to missions, time
 * windows, annexes, stories and achievements, whose lists name its subject, something else or
 * nothing. Progress is tested by calling Complete on events built by hand, which leaves the stock
 * untouched. The last test goes the whole way, from a change in the stock through
 * AchievementEventListener to a service that writes down what it hears.
 */
#include "economy/events/achievement_event_listener.h"
#include "economy/fixture.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/progression/achievement_data_model.h"
#include "gamedata/progression/cutscene_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/units/cars_citizen_data_model.h"

namespace {

using enum CountingFunction;
using Sids = std::vector<int>;
constexpr int Recipe = 40, Quest = 50, Offer = 60, Annex = 70, Wish = 80;

/// Goals of all kinds with the same lists: they name what the events below are about, something else, or nothing.
struct Goals {
    // `list` makes a list from the sid that would fit, so one constructor serves for fitting,
    // wrong and empty goals.
    explicit Goals(Sids (*list)(int right)) {
        mission.Target = interval.Targets = annex.Targets = achievement.Target = list(101);
        mission.Crafting = interval.Crafting = annex.Crafting = achievement.Crafting = list(Recipe);
        mission.Annex = interval.Annex = list(Annex);
        interval.Quests = list(Quest), interval.Offers = list(Offer), interval.Wishes = list(Wish);
        mission.Land = WorldName::Brannock;
        // Copies the interval, so its lists have to be filled before this line.
        story.StartParams.EventParams = interval;
        achievement.Count = 7;
    }
    /// What counts the event: missions, time windows, annexes, stories, achievements.
    std::string For(const EventData& event) const {
        std::string who;
        if (event.IsMissionValid(mission)) who += 'M';
        if (event.IsValid(interval)) who += 'T';
        if (event.IsValid(annex)) who += 'A';
        if (event.IsStoryItemValid(story)) who += 'S';
        if (event.IsAchievementItemValid(achievement)) who += 'P';
        return who;
    }
    MissionData mission;
    EventParams interval;
    AnnexEventParams annex;
    StoryDataItem story;
    AchievementItem achievement;
};

}  // namespace

TEST_F(EconomyTest, EachKindOfEventCountsForItsGoals) {
    // Sid 1 is the odd one out that no event in the table uses as its subject. `right` holds it
    // beside the fitting sid, which shows that one match in a list is enough.
    const Goals right([](int sid) {
        return Sids{1, sid};
    }),
        wrong([](int) { return Sids{1}; }), any([](int) { return Sids{}; });
    // Keeps each event's own type behind a pointer to the base; stored as plain EventData they
    // would be sliced and lose their overrides.
    const auto event = []<class T>(T e) { return std::make_unique<T>(std::move(e)); };
    struct Case {
        std::unique_ptr<EventData> event;
        // Mind the order: the empty lists come before the wrong ones, unlike in the declarations
        // above.
        const char *right, *any, *wrong;
    };
    // Some rows differ by kind of goal. Minutes match the achievement at 7 but not at 8, because
    // its Count is 7. An empty target list takes any removal from the stock but no addition. A
    // craft of another product with the right recipe still counts for missions and achievements,
    // while the others want the product too. Annexes have no list of quests or offers and so take
    // them all.
    const Case cases[] = {
        {event(EventData(EventType::EditProfile)), "", "", ""},
        {event(SimpleEventData(EventType::MinutesInGame, 7)), "MTAP", "MTAP", "MTAP"},
        {event(SimpleEventData(EventType::MinutesInGame, 8)), "MTA", "MTA", "MTA"},
        {event(VisitLandEventData(EventType::VisitLand, 1)), "MTA", "MTA", "MTA"},
        {event(TargetEventData(EventType::StartUpgrade, 101, 1, 3)), "MTASP", "MASP", ""},
        {event(StockAddEventData(101, 5, nullptr)), "MTASP", "", ""},
        {event(StockRemoveEventData(101, 5, nullptr)), "MTASP", "MAS", ""},
        {event(ResourceCollectionEventData(9, {{8, 1}, {101, 5}})), "MTASP", "", ""},
        {event(ReadyCraftEventData(101, Recipe, 5, 8)), "MTASP", "MTAS", ""},
        {event(ReadyCraftEventData(9, Recipe, 5, 8)), "MP", "MTAS", ""},
        {event(ReadyCraftEventData(101, 0, 5, 8)), "", "", ""},
        {event(RecipeEventData(EventType::StartCrafting, 3, 9, Recipe)), "MAS", "", ""},
        {event(CompleteCraftEventData(3, Recipe)), "AS", "", ""},
        {event(QuestEventData(EventType::FinishQuest, Quest, {})), "TAS", "A", "A"},
        {event(OfferEventData(EventType::OfferBuy, Offer, {}, "")), "TAS", "A", "A"},
        {event(ReadyAnnexEventData(Annex)), "MT", "MT", ""},
        {event(WishEventData(Wish)), "MTAS", "MAS", "MAS"},
        {event(SocialEventData(EventType::VisitFriend, "1")), "MAS", "MAS", "MAS"},
    };
    for (const Case& c : cases) {
        // Names the failing row by its index in the table.
        SCOPED_TRACE(&c - cases);
        EXPECT_EQ(right.For(*c.event), c.right);
        EXPECT_EQ(any.For(*c.event), c.any);
        EXPECT_EQ(wrong.For(*c.event), c.wrong);
    }
}

TEST_F(EconomyTest, GoalsMayAskForMore) {
    MissionData mission;
    mission.Level = 3;
    // The last argument is the level reached: 3 meets the mission's 3 and 2 does not. Its list of
    // targets is empty, so any building will do.
    EXPECT_TRUE(TargetEventData(EventType::ReadyUpgrade, 9, 1, 3).IsMissionValid(mission));
    EXPECT_FALSE(TargetEventData(EventType::ReadyUpgrade, 9, 1, 2).IsMissionValid(mission));
    mission.Function = sum;
    EXPECT_FALSE(ReadyCraftEventData(9, Recipe, 0, 8).IsMissionValid(mission)) << "it gave nothing";
    mission.Land = WorldName::ReraDed;
    EXPECT_FALSE(VisitLandEventData(EventType::VisitLand, 2).IsMissionValid(mission)) << "they are not there";

    CutsceneDataItem scene;
    scene.TriggerSid = 9, scene.NeedToStart = 2;
    // The scene needs 2. Level 2 starts it with an amount of 1, but level 1 does not, even with an
    // amount of 2. The purchase at level 0 is measured by its amount.
    EXPECT_TRUE(TargetEventData(EventType::ReadyUpgrade, 9, 1, 2).IsCutSceneValid(scene));
    EXPECT_FALSE(TargetEventData(EventType::ReadyUpgrade, 9, 2, 1).IsCutSceneValid(scene)) << "the level goes first";
    EXPECT_TRUE(TargetEventData(EventType::BuyFromShop, 9, 2, 0).IsCutSceneValid(scene));
    EXPECT_TRUE(StockRemoveEventData(9, 2, nullptr).IsCutSceneValid(scene));
    EXPECT_TRUE(QuestEventData(EventType::FinishQuest, 9, {}).IsCutSceneValid(scene));
    // Sid and amount fit, yet an addition to the stock starts no scene, while the removal above
    // does.
    EXPECT_FALSE(StockAddEventData(9, 2, nullptr).IsCutSceneValid(scene));
}

TEST_F(EconomyTest, EventsAdvanceGoals) {
    const auto after = [](const EventData& event, CountingFunction function) {
        EventParams goal;
        goal.Targets = {Wood};
        goal.Function = function;
        goal.Required = 78;
        // Progress starts at 10, so `count` gives 11, `sum` adds the event's amount to 10 and
        // `equal` puts the amount in its place.
        return event.Complete(goal, 10);
    };
    struct Case {
        // Only a reference, so the events are named locals that outlive the cases.
        const EventData& event;
        int count, sum, equal, less;
    };
    const SimpleEventData minutes(EventType::MinutesInGame, 5);
    // Wood comes twice, and just the first entry is taken: 10 + 4 = 14 and not 22. Stone is
    // skipped, as the goal does not name it.
    const ResourceCollectionEventData tree(9, {{Stone, 2}, {Wood, 4}, {Wood, 8}});
    // For `less`, removing 5 leaves 75, under the required 78, and the goal jumps to 78. Removing
    // 2 leaves exactly 78, which is not less, so progress stays at 10.
    const StockRemoveEventData much(Wood, 5, nullptr), little(Wood, 2, nullptr);  // of 80
    const QuestEventData quest(EventType::FinishQuest, Quest, {});
    const OfferEventData offer(EventType::OfferBuy, Offer, {}, "");
    const WishEventData wish(Wish);
    for (const Case& c : {Case{minutes, 11, 15, 5, 10}, Case{tree, 11, 14, 4, 10}, Case{much, 11, 15, 5, 78},
                          Case{little, 11, 12, 2, 10}, Case{quest, 11, 11, 11, 11}, Case{offer, 10, 10, 10, 10},
                          Case{wish, 11, 11, 1, 10}}) {
        SCOPED_TRACE(NameOf(c.event.Event));
        EXPECT_EQ(after(c.event, count), c.count);
        EXPECT_EQ(after(c.event, sum), c.sum);
        EXPECT_EQ(after(c.event, equal), c.equal);
        EXPECT_EQ(after(c.event, less), c.less);
    }
    EventParams goal;
    goal.Targets = {Wood};
    // The collection yields the goal's target and not its own first material, the quest yields its
    // own sid, and minutes have nothing to offer.
    EXPECT_EQ(tree.StartParams(goal), (OfferStartParams{OfferStartParams::TypeName::Storage, Wood}));
    EXPECT_EQ(quest.StartParams(goal), (OfferStartParams{OfferStartParams::TypeName::Quests, Quest}));
    EXPECT_EQ(minutes.StartParams(goal), std::nullopt);
}

namespace {

// Writes down each call in order and answers at once: yes to an unlock, no to a progress report.
struct GameService : IAchievementService {
    void Unlock(const std::string& name, Done done) override {
        told += "unlock " + name + ", ";
        done(true);
    }
    void ReportProgress(const std::string& name, double progress, Done done) override {
        told += fmt::format("{} {}, ", name, progress);
        done(false);
    }
    std::string told;
};

}  // namespace

TEST_F(EconomyTest, TheGameServiceHearsOfAchievements) {
    folder.Write("GameData/AchievementDataModel.json", R"({"Data": [
        {"AchievementName": "Saver", "Event": 6, "Target": [101], "Count": 80, "func": "equal"},
        {"AchievementName": "Collector", "Event": 6, "Target": [101], "func": "sum", "Points": 5},
        {"AchievementName": "Hoarder", "Event": 6, "Target": [101], "Count": 100, "func": "count"},
        {"AchievementName": "Grown", "Event": 18, "Target": [2], "Count": 2, "func": "equal"}]})");
    Start();
    Add(Experience, 150);
    // 150 experience passes the 100 of level 2, so Grown is already earned before the listener
    // exists.
    StockManager::Levels().Experience().RecalculateLevel();

    GameService service;
    AchievementEventListener listener(service);
    // Catches up with what was reached earlier. Saver is not unlocked here although 80 wood is in
    // stock; it waits for an event.
    listener.AchievementsAutoComplete();
    EXPECT_EQ(service.told, "unlock Grown, ");
    EXPECT_EQ(UserManager::MyProfile().Data().Statistics.AchievementComplete, 1);
    service.told.clear();
    Add(Wood, 20);
    // The stock was 80 before these 20 came. That suits Saver, while Hoarder, which wants 100, is
    // not mentioned although the stock holds 100 by now.
    EXPECT_EQ(service.told, "unlock Saver, Collector 5, ") << "the stock is counted as it was";
}
