#pragma once
#include <optional>
#include <vector>

#include "economy/events/event_data.h"
#include "economy/transactions/reward_visualization_params.h"
#include "gamedata/pairs.h"

/// Why materials come or go: analytics and quests read it in the stock's events.
struct TransactionContext {
    ::EventType EventType = ::EventType::None;
    int Target = 0;     // the subject: a kind of building, an offer, a level, a quest
    int UnitLevel = 0;  // of the building, if there is one
    int FormulaId = 0;
    int FirstCost = 0;                               // of what was crafted
    std::vector<ScriptableIntInt> AddedMaterials{};  // what the player gets for what is spent
};

/// Materials that come into the stock or leave it, together:
///
///     StockManager::Transaction().Add({.Materials = quest.Reward, .IsUnlimited = true,
///                                      .TransactionContext = {{.EventType = EventType::FinishQuest, .Target = id}}});
struct Transaction {
    std::vector<ScriptableIntInt> Materials{};                // sids and counts above 0
    bool IsUnlimited = false;                                 // adds also what finds no room in the stock
    bool IsNeedVerificate = true;                             // the server hears of the change
    bool IsNeedToRefresh = true;                              // `OnMaterialChange` is raised
    std::optional<RewardVisualizationParams> RewardParams{};  // without it, the screen shows nothing
    std::optional<::TransactionContext> TransactionContext{};
};
