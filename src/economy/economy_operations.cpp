#include "economy/economy_operations.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"

namespace {

/// "101 50 5 1": sids with their amounts.
std::vector<ScriptableIntInt> Amounts(const Operations::Words& words) {
    std::vector<ScriptableIntInt> amounts;
    for (std::size_t i = 0; i + 1 < words.size(); i += 2)
        amounts.push_back({std::stoi(words[i]), std::stoi(words[i + 1])});
    return amounts;
}

void Give(const Operations::Words& words) {
    StockManager::Transaction().Add({.Materials = Amounts(words)});
}
void Take(const Operations::Words& words) {
    if (!StockManager::Transaction().Remove({.Materials = Amounts(words)}))
        throw std::runtime_error("there is not enough");
}
/// Exactly so much, whatever there was.
void Have(const Operations::Words& words) {
    for (const auto& [sid, amount] : Amounts(words)) {
        const int missing = amount - StockManager::Data().Count(sid);
        if (missing > 0)
            StockManager::Transaction().Add({.Materials = {{sid, missing}}, .IsUnlimited = true});
        else
            std::ignore = StockManager::Transaction().Remove({.Materials = {{sid, -missing}}});
    }
}
void CheckStock(const Operations::Words& words) {
    for (const auto& [sid, amount] : Amounts(words))
        if (const int count = StockManager::Data().Count(sid); count != amount)
            throw std::runtime_error(fmt::format("there are {} of {}", count, sid));
}

Json Level() {
    return {{"user", UserManager::UserLevel()}, {"happiness", UserManager::HappinessLevel()}};
}

Json Sounds() {
    Json sounds = Json::array();
    for (const AudioSourceEntity* source : AudioManager::Playing())
        sounds.push_back({{"name", source->SoundName()}, {"volume", std::round(source->Volume() * 100.0) / 100}});
    return {{"sounds", sounds}};
}

}  // namespace

void AddEconomyOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("wallet", [] { return Json::parse(ToJson(StockManager::Data().All())); });
    operations.AddQuestion("level", Level);
    operations.AddQuestion("sounds", Sounds);
    operations.AddAction("give", Give);
    operations.AddAction("take", Take);
    operations.AddAction("have", Have);
    operations.AddAction("check-stock", CheckStock);
    operations.AddAction("recalculate-levels", [](const auto&) { StockManager::Levels().Recalculate(); });
}
