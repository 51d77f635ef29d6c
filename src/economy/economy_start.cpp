#include "economy/economy_start.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "economy/account/user_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/app/operations.h"
#include "engine/sound/audio_source.h"
#include "world/map_system.h"

namespace {

void Give(const Words& words) {
    StockManager::Transaction().Add({.Materials = words.Pairs()});
}
void Take(const Words& words) {
    if (!StockManager::Transaction().Remove({.Materials = words.Pairs()}))
        throw std::runtime_error("there is not enough");
}
/// Gives or takes materials until the player has exactly the amounts that the command names.
void Have(const Words& words) {
    for (const auto& [sid, amount] : words.Pairs()) {
        const int missing = amount - StockManager::Data().Count(sid);
        if (missing > 0)
            StockManager::Transaction().Add({.Materials = {{sid, missing}}, .IsUnlimited = true});
        else
            std::ignore = StockManager::Transaction().Remove({.Materials = {{sid, -missing}}});
    }
}
void CheckStock(const Words& words) {
    for (const auto& [sid, amount] : words.Pairs())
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
    // Lists the map's sounds that the player hears now, each with the volume of its louder stereo channel.
    Json map = Json::object();
    for (const AudioSource* source : MapSystem::PlayingSources()) {
        const SoundMixer::Gains heard = SoundPlayer::Get().Heard(*source);
        const double volume = std::round(std::max(heard.Left, heard.Right) * 100.0) / 100;
        if (volume == 0 || !source->Clip()) continue;
        const std::string& name = source->Clip()->AssetName();
        map[name] = std::max(volume, map.value(name, 0.0));
    }
    return {{"sounds", sounds}, {"map", map}};
}

}  // namespace

void StartEconomy() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("wallet", [] { return Json::parse(ToJson(StockManager::Data().All())); });
    operations.AddQuestion("level", Level);
    operations.AddQuestion("sounds", Sounds);
    operations.AddAction("give SID COUNT...", Give);
    operations.AddAction("take SID COUNT...", Take);
    operations.AddAction("have SID COUNT...", Have);
    operations.AddAction("check-stock SID COUNT...", CheckStock);
    operations.AddAction("recalculate-levels", [] { StockManager::Levels().Recalculate(); });
}
