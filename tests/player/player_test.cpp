// Somebody plays the game from an empty folder, only by what a person can do: `Player` tells how. This test plays the
// first chapter. The whole main line, through both worlds, is one command and takes two minutes without sanitizers:
//
//     PLAYER_UNTIL=219 PLAYER_TOLD=1 build/quick/player_tests
//
// PLAYER_UNTIL names the quest that ends it: with 0 the player goes home after the main line, until no side quest is
// left. PLAYER_TOLD=1 tells all that the player does, and PLAYER_TABLE=1 how it went by level and by quest, for
// designers who tune prices. PLAYER_SAVES=FOLDER keeps the city after every quest, and PLAYER_FROM=38 goes on from
// there. PLAYER_PICTURES=FOLDER gets pictures of the screen whenever the player was at a loss, and with
// PLAYER_INTERVAL=60 one each minute. PLAYER_LANGUAGE=German lets them play in that language: the test fails at each
// text that has no room.
#include <fmt/format.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/app/application.h"
#include "engine/app/sight.h"
#include "engine/core/clock.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/facility_kinds.h"
#include "player/diary.h"
#include "player/player.h"
#include "progression/quest_manager.h"
#include "support/environment.h"
#include "support/game_test.h"

namespace fs = std::filesystem;

namespace {

// Quests: the last one of the first chapter, and the last one of the main line.
constexpr int AlwaysPrepared = 94, SupperIsReady = 219;

class PlayerTest : public GameTest {
protected:
    PlayerTest() : GameTest(NotStarted()) {
        if (first) fs::copy(saves / std::to_string(first), folder.Path(), everything);
        const bool isPlaying = Start([this] {
            if (!first) Play("do tutorials all ; do cut-scenes on");
        });
        if (!isPlaying) throw std::runtime_error("the game did not start");
        if (!language.empty()) Play("do language " + language);
        Listen();
        player.CloseGame = [this](double seconds) {
            Restart(seconds);
            Listen();
        };
        player.Told.Subscribe([this](const std::string& what) {
            if (tells) std::fprintf(stderr, "%s\n", what.c_str());
            if (!interval || player.Now() < nextPicture) return;
            nextPicture = player.Now() + interval;
            Play(fmt::format("shot {}", (pictures / fmt::format("at_{:06.0f}.png", player.Now())).string()));
        });
        player.AtALoss.Subscribe([this] {
            if (!pictures.empty() && ++pictureCount <= 20)
                Play(fmt::format("shot {}", (pictures / fmt::format("{}.png", pictureCount)).string()));
        });
        player.QuestFinished.Subscribe([this](int quest) {
            if (!saves.empty()) Keep(saves / std::to_string(quest));
        });
    }

    /// The game still tells what happens as it ends.
    ~PlayerTest() override { Quit(); }

    void Listen() {
        diary.Listen();
        EventListener::DataUpdate().Subscribe([this](const EventData& event) {
            ++happened[event.Event];
            if (const auto* stock = event.As<StockEventData>(); stock && stock->TransactionContext)
                ++happened[stock->TransactionContext->EventType];
            const auto* target = event.As<TargetEventData>();
            if (target && event.Event == EventType::BuyFromShop && PointerHelper::LoadModel<RoadDataModel>())
                roadTiles += int(std::ranges::count(PointerHelper::LoadModel<RoadDataModel>()->Data().list,
                                                    target->TargetId, &RoadDataItem::Sid));
        });
        App().FrameEnding.Subscribe([this] {
            constexpr int FramesBetweenLooks = 10;
            if (++frames % FramesBetweenLooks != 0) return;
            for (const std::string& complaint : Sight::OverflowingTexts())
                EXPECT_FALSE(overflows.insert(complaint).second) << complaint;
        });
    }

    /// As a killed game leaves it.
    void Keep(const fs::path& save) {
        if (fs::exists(save)) return;
        fs::create_directories(save);
        fs::copy(folder.Path(), save, everything);
        std::ofstream(save / "phone" / "clock") << std::fixed << Clock::Get().UnixTime();
    }

    static constexpr auto everything = fs::copy_options::recursive | fs::copy_options::overwrite_existing;
    const fs::path saves = Environment::Folder("PLAYER_SAVES"), pictures = Environment::Folder("PLAYER_PICTURES");
    const int first = Environment::Number("PLAYER_FROM", 0), last = Environment::Number("PLAYER_UNTIL", AlwaysPrepared);
    const bool tells = Environment::Number("PLAYER_TOLD", 0) != 0;
    const std::string language = Environment::Text("PLAYER_LANGUAGE");
    const bool sumsUp = Environment::Number("PLAYER_TABLE", 0) != 0;
    const int interval = pictures.empty() ? 0 : Environment::Number("PLAYER_INTERVAL", 0);
    double nextPicture = 0;
    int pictureCount = 0;
    std::map<EventType, int> happened;
    int roadTiles = 0, frames = 0;
    std::set<std::string> overflows;
    Player player;
    Diary diary{player};
};

TEST_F(PlayerTest, ComesToTheEndAlone) {
    const auto isEnough = [this] {
        if (last) return QuestManager::IsFinished(last);
        const auto& quests = PointerHelper::LoadModel<QuestDataModel>()->Collection();
        return std::ranges::all_of(quests, QuestManager::IsFinished, &QuestDataItem::QuestId);
    };
    EXPECT_TRUE(player.PlayUntil(isEnough)) << player.Complaint();

    if (sumsUp) diary.Print();
    const Player::Span wait = player.LongestWait(), step = player.LongestStep();
    std::printf(
        "They played for %.1f hours of the game's time. They were away for %.0f minutes at most, and quest %d took "
        "them longest: %.1f hours.\n",
        player.Now() / 3600, wait.Seconds / 60, step.Quest, step.Seconds / 3600);
    for (const std::string& mission : player.Fruitless()) ADD_FAILURE() << "\"Find\" shows nothing for " << mission;
    EXPECT_LT(step.Seconds, 86400) << "for quest " << step.Quest;
    if (first) return;
    EXPECT_LE(player.LongestWait(1800).Seconds, 65) << "in the first half hour there is always something to do";
    EXPECT_LE(diary.LongestSameness(1800), 195) << "and something new every three minutes";
    // A player who has done all else, and waits for the calendar's next day, may grow rich.
    if (last) {
        EXPECT_LE(diary.MostIdle(), 3) << "coins always have a use";
    }

    if (last != SupperIsReady && last != 0) return;
    for (const EventType event : {EventType::DeliverOrder, EventType::FinishMissionHouse, EventType::WishComplete,
                                  EventType::VisitFriend, EventType::GetTimeBonus, EventType::LoadingMaterial})
        EXPECT_GT(happened[event], 0) << NameOf(event);
    EXPECT_GT(roadTiles, 0);
}

}  // namespace
