/*
 * Asks the game for help with the goals of missions and checks that something useful comes up, in
 * cities with different belongings. The constructor quiets the game, a test shapes the city, and a
 * shared check starts the quests of the current world in turn and searches for their open
 * missions. The answer is read from the opened windows, the map or a guide arrow, and the screen
 * is emptied before the next search. The last test follows goals through a chain of city changes.
 */
#include <algorithm>
#include <nlohmann/json.hpp>
#include <set>

#include "activities/transition_map_controller.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "progression/quest_manager.h"
#include "progression/search_system.h"
#include "shop/shop_manager.h"
#include "support/game_test.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "units/unit_kinds.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

namespace {

/// "Find" in cities that differ in what the player has and has not.
class SearchTest : public GameTest {
protected:
    SearchTest() {
        frameSeconds = 0.1;
        // A window opened by a gift, quest or offer would be taken by Outcome for the answer to a
        // search, so these are quieted first.
        Play("do gifts quiet ; do quests quiet ; do offers quiet ; do have 2 9000 ; do recalculate-levels ; wait 1");
    }

    void TravelToValley() {
        Play("do give 3 99999 101 99 ; do buy-world 2 ; do travel ReraDed ; wait 1 ; wait loaded ; wait 1");
    }

    // ---- cities
    static std::vector<UnitBase*> UnitsOnOpenLand() {
        // This is a copy of the list, so callers may destroy or store units while they walk over
        // it. The null check leads the filter because the terrain question goes through the same
        // component.
        std::vector<UnitBase*> units = UnitsManager::GetMany.All();
        std::erase_if(units, [](const UnitBase* unit) {
            return !unit->ReplaceComponent || unit->ReplaceComponent->OnUndiscoveredTerritory() ||
                   unit->Class() == UnitClass::InfrastructureUnits;
        });
        return units;
    }
    void PutEverythingAway() {
        for (const UnitBase* unit : UnitsOnOpenLand())
            if (unit->UnitAdminData && unit->UnitAdminData->AdminData.Config.IsCanBePuttedInStock &&
                UnitsManager::IsCanBePutInStock(unit->UnitData))
                Play(fmt::format("do put-away {}", unit->UnitData.Id()));
    }
    void ClearEverything() {
        for (UnitBase* unit : UnitsOnOpenLand())
            if (unit->Class() == UnitClass::ResourcedUnit) unit->Destroy(true);
        Wait(0.2);
    }
    /// As many of each building as the shop sells, but of the lowest level.
    void BuyEverything() {
        ClearEverything();
        for (const auto& [tab, items] : ShopManager::OrderedByTabsShopUnitData())
            for (const ShopUnitDataItem& item : items) {
                const int most = std::min(item.MaxCountOnMap, 2);
                // The count is asked again after each gift, so the loop ends once the gifts have
                // raised it to the limit: a shop maximum of 5 gives a limit of 2, a maximum of 1
                // stays 1.
                while (UnitKind::AdminDataOf(item.Sid) && UnitsManager::GetCount(item.Sid, false) < most)
                    Play(fmt::format("do give {} 1", item.Sid));
            }
        Wait(0.2);
    }

    // ---- what "Find" has brought about
    /// The window that is in front, or what is pointed at. Empty when the player is as wise as before.
    std::string Outcome() {
        Wait(1.5);
        const Json open = Get("windows")["open"];
        std::string outcome = open.empty() ? "" : open.back().get<std::string>();
        // This dialog may lie over the window that matters, so the one beneath it counts. If the
        // main interface is beneath, the result becomes empty on the next line; if nothing is, the
        // dialog's name stays and the mission check rejects it.
        if (outcome == "TitleDescriptionDialogWindow" && open.size() > 1) outcome = open[open.size() - 2];
        if (outcome == "MainInterfaceWindow") outcome = "";
        if (TransitionMapController::IsEnable()) outcome = "the map";
        for (const char* guide : {"worldArrow", "CollectBubble/collect"})
            if (outcome.empty() && Get(fmt::format("guide {}", guide))["seen"] == true) outcome = guide;
        LeaveEverything();
        return outcome;
    }
    void LeaveEverything() {
        TransitionMapController::CloseMap();
        std::vector<Ref<IWindow>> windows;
        // The windows are gathered first, so that cleaning one up cannot disturb the walk over the
        // manager's list. Each reference is tested before use, as an earlier clean-up may have
        // ended that window too.
        for (const auto& request : WindowManager::OpenedWindows())
            if (!request->Is<MainInterfaceWindow>()) windows.push_back(request->Window);
        for (const Ref<IWindow>& window : windows)
            if (window) window->CleanUp();
        Wait(1);
    }

    /// All quests of this world, each begun here: what is there already counts, and "Find" leads on to the rest.
    void ExpectEveryMissionIsHelped() {
        using enum EventType;
        for (const QuestDataItem& quest : PointerHelper::LoadModel<QuestDataModel>()->Collection()) {
            if (quest.IsDialog() || !QuestStateData::IsOfCurrentWorld(quest)) continue;
            Play(fmt::format("do no-quests ; do start-quest {}", quest.Id));
            for (const MissionStateData& mission : QuestManager::Collection().GetById(quest.Id)->Missions) {
                const EventType event = mission.Data.Event;
                if (mission.IsDone() || (event == VisitLand && mission.Data.Land == WorldManager::CurrentWorldName()))
                    continue;
                Play("do arrows-away");
                SearchSystem::SearchByQuest(quest, mission.Data, mission.CurrentAmount());
                // Read even for the kinds of mission that are skipped below, because this call
                // also closes what the search has opened.
                const std::string outcome = Outcome();
                // Such missions pass by themselves. A citizen who has a wish is shown without an arrow.
                if (event == WishComplete || event == MinutesInGame || event == MarkCalendar || event == LevelUp)
                    continue;
                EXPECT_TRUE(!outcome.empty() && outcome != "TitleDescriptionDialogWindow")
                    << "quest " << quest.Id << ", mission " << mission.Id << ": " << outcome;
            }
        }
    }
};

TEST_F(SearchTest, HelpsInANewCity) {
    ExpectEveryMissionIsHelped();
}
TEST_F(SearchTest, HelpsWhoHasPutEverythingAway) {
    PutEverythingAway();
    ExpectEveryMissionIsHelped();
}
TEST_F(SearchTest, HelpsWhoHasClearedHisLand) {
    ClearEverything();
    ExpectEveryMissionIsHelped();
}
TEST_F(SearchTest, HelpsWhoHasBoughtEverything) {
    BuyEverything();
    ExpectEveryMissionIsHelped();
}
TEST_F(SearchTest, HelpsInTheValley) {
    TravelToValley();
    ExpectEveryMissionIsHelped();
    ClearEverything();
    PutEverythingAway();
    ExpectEveryMissionIsHelped();
}

/// The same goal in one city after another: each time the nearest way is another one.
TEST_F(SearchTest, LeadsToWhatIsNearest) {
    // The changes add up: a call acts on the city that the calls before it have left, so the
    // expectations below depend on their order. The first one passes "wait 0" to ask about the
    // untouched city.
    const auto lead = [&](const std::string& before, const std::string& goal) {
        Play(before + " ; do arrows-away ; do " + goal);
        return Outcome();
    };
    const std::string cottages = "find ReadyUpgrade Target=57 Level=1 need=2";
    EXPECT_EQ(lead("wait 0", cottages), "ShopWindow");
    // A unit 57 in stock now comes before the shop, and once it stands in the city the arrow takes
    // over from the stock window.
    EXPECT_EQ(lead("do give 57 1", cottages), "StockV3Window");
    EXPECT_EQ(lead("do take-out 431 ; do upgrade 431 ; do finish 431", cottages), "worldArrow") << "it waits for a tap";
    EXPECT_EQ(lead("do click 431", "find-material 32"), "worldArrow") << "the cottage can grow";
    EXPECT_EQ(lead("do set-level 431 3", "find-material 32"), "ShopWindow") << "and now there is only another one";
}

}  // namespace
