/*
 * Records a player's progress on two pages that are open at the same time, one for the current
 * level and one for the current quest. What the player says, drags and finishes arrives through
 * the player's signals, and what happens in the game through the events that Listen subscribes to.
 * Drags, samples and news go to both pages, and TurnPage closes one page without touching the
 * other. Print writes the closed pages and then the open one of each kind.
 */
#include "player/diary.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "gamedata/economy/crafting_data_model.h"
#include "player/player.h"
#include "player/town.h"
#include "progression/quest_manager.h"
#include "support/running_game.h"

Diary::Diary(Player& player) : _player(player) {
    _level.Title = "level 1";
    player.Told.Subscribe([this](const std::string&) { Look(); });
    player.Dragged.Subscribe([this](int recipe) {
        // Drags of recipes 7, 7 and 9 give runs of 1, 2 and 1. The run is not reset when a page
        // turns, so one that began on the last page counts in full on the next.
        _run = recipe == std::exchange(_lastRecipe, recipe) ? _run + 1 : 1;
        OnBoth([&](Page& page) {
            ++page.Drags[recipe];
            page.LongestRun = std::max(page.LongestRun, _run);
        });
    });
    player.QuestFinished.Subscribe([this](int id) {
        const QuestDataItem& quest = *PointerHelper::LoadData<QuestDataModel>(id);
        // Dialogs and side branches do not turn the page; their time and drags stay with the quest
        // page that is open.
        if (quest.IsDialog() || quest.IsAdditionalBranch) return;
        TurnPage(_quest, _quests, fmt::format("{} {}", id, PointerHelper::LoadLocale(quest.Title)), "");
    });
}

void Diary::Listen() {
    EventListener::DataUpdate().Subscribe([this](const EventData& event) { Hear(event); });
}

void Diary::Look() {
    if (!RunningGame::IsPlaying() || !QuestManager::IsOwnWorldLoaded()) return;
    // Checked before the 30-second limit below, so that a level's page ends as soon as the level
    // is noticed. A jump over several levels writes a single page.
    if (const int level = StockManager::Levels().Experience().CurrentLevel(); level > _reached) {
        _reached = level;
        TurnPage(_level, _levels, _level.Title, fmt::format("level {}", level));
    }
    if (_player.Now() < _nextLook) return;
    _nextLook = _player.Now() + 30;
    const int coins = Town::Stock(Town::Coins()), dearest = Town::DearestOffer();
    // 300 coins against a dearest offer of 120 give 2.5. Moments with nothing to buy are left out,
    // which also avoids a division by zero.
    if (dearest > 0) _mostIdle = std::max(_mostIdle, double(coins) / dearest);
    const auto& collection = QuestManager::Collection();
    const auto quests = int(collection.GetCurrentQuests().size()) + collection.IsHaveQuestReadyToFinish();
    OnBoth([&](Page& page) {
        page.NoteCoins(coins, dearest);
        page.Quests = std::min(page.Quests, quests);
    });
}

/// What a player would call new: a building, land, a person, a kind of work.
void Diary::Hear(const EventData& event) {
    const auto* target = event.As<TargetEventData>();
    if (target && (event.Event == EventType::ReadyUpgrade || event.Event == EventType::BuyFromShop))
        Meet(PointerHelper::LoadTitle(target->TargetId));
    // The news is the product and not the recipe, so two recipes with the same product count once.
    if (const auto* recipe = event.As<RecipeEventData>(); recipe && event.Event == EventType::StartCrafting)
        Meet("makes " +
             PointerHelper::LoadTitle(PointerHelper::LoadData<CraftingDataModel>(recipe->FormulaId)->OutMaterialId));
    if (const auto* quest = event.As<QuestEventData>(); quest && event.Event == EventType::StartQuest)
        Meet(fmt::format("person {}", PointerHelper::LoadData<QuestDataModel>(quest->QuestId)->Character.Personage));
    using enum EventType;
    constexpr EventType works[]{CollectResource, DeliverOrder,  StartMissionHouse,     WishComplete,
                                VisitFriend,     VisitMayor,    SwapMaterialSwapHouse, LoadingMaterial,
                                VisitLand,       PutUnitInStock};
    if (std::ranges::count(works, event.Event)) Meet(std::string(NameOf(event.Event)));
}

void Diary::Meet(const std::string& what) {
    // Only the first meeting counts. Times are added as they come, so _newsAt stays sorted, which
    // LongestSameness needs for its early break.
    if (!_met.insert(what).second) return;
    _newsAt.push_back(_player.Now());
    OnBoth([&](Page& page) { page.News.push_back(fmt::format("{:.0f}' {}", _player.Now() / 60, what)); });
}

double Diary::LongestSameness(double until) const {
    double longest = 0, last = 0;
    for (const double at : _newsAt) {
        if (at > until) break;
        longest = std::max(longest, at - last);
        last = at;
    }
    // The stretch after the last news counts too. With news at 60 and 300 seconds, until at 1800
    // and the clock beyond it, the answer is 1500.
    return std::max(longest, std::min(until, _player.Now()) - last);
}

// The title comes by value because Look passes the page's own title, which is overwritten here.
void Diary::TurnPage(Page& page, std::vector<Page>& written, std::string title, std::string next) {
    page.Title = std::move(title);
    page.End = _player.Now();
    page.Waited = _player.Waited(page.Begin);
    written.push_back(page);
    page = {};
    page.Title = std::move(next);
    // The page was just cleared, so its end is read from the written copy; the next page begins
    // exactly there.
    page.Begin = written.back().End;
}

void Diary::Page::NoteCoins(int coins, int dearest) {
    // With nothing to buy the divisor is 1. A later 150 coins against 100 do not replace 100
    // against 50, since 1.5 is less than 2.
    const auto idleness = [](int coins, int dearest) { return double(coins) / std::max(1, dearest); };
    if (idleness(coins, dearest) <= idleness(Coins, Dearest)) return;
    Coins = coins;
    Dearest = dearest;
}

std::string Diary::Page::Row() const {
    // Of recipes dragged equally often, the one with the lowest number is shown, because the map
    // is sorted and the first maximum wins.
    const auto most = std::ranges::max_element(Drags, {}, [](const auto& drag) { return drag.second; });
    std::string news;
    for (const std::string& what : News) news += (news.empty() ? "" : ", ") + what;
    return fmt::format("{:<32.32} {:>7.1f} {:>7.1f} {:>4} {:>3}{:<6} {:>6} {:>6} {:>3}  {}", Title, (End - Begin) / 60,
                       Waited / 60, LongestRun, most == Drags.end() ? 0 : most->second,
                       most == Drags.end() ? "" : fmt::format("x{}", most->first), Coins, Dearest, Quests, news);
}

void Diary::Print() const {
    for (const auto* pages : {&_levels, &_quests}) {
        std::printf("%-32s %7s %7s %4s %9s %6s %6s %3s  %s\n", pages == &_levels ? "until the next level" : "quest",
                    "min", "away", "run", "most", "coins", "offer", "q", "new");
        for (const Page& page : *pages) std::printf("%s\n", page.Row().c_str());
        // A copy gets the end time, so that printing does not close the open page.
        Page last = pages == &_levels ? _level : _quest;
        last.End = _player.Now();
        std::printf("%s\n", last.Row().c_str());
    }
    std::printf("The longest time without anything new in the first half hour: %.1f minutes.\n",
                LongestSameness(1800) / 60);
}
