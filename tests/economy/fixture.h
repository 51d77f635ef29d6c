#pragma once
#include <gtest/gtest.h>

#include "content/content_manager.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/locale/locale_manager.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/transaction_verification_manager.h"
#include "engine/app/application.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/texts/lang_model.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "start/entry_point.h"
#include "start/managers_creator.h"
#include "support/partial_game.h"
#include "units/units_manager.h"
#include "world/world_manager.h"

/// A small economy on the real engine and store: the managers of stock and account, and design data of a few materials.
class EconomyTest : public testing::Test {
protected:
    // Sids.
    static constexpr int Wood = 101, Stone = 102, House = 900;
    static constexpr int Coins = 201, Food = 202, Helpers = 203, Happiness = 204, OtherHappiness = 304;
    static constexpr int Experience = StockManager::Experience, Bucks = StockManager::Bucks;
    static constexpr int Workers = StockManager::Workers, Volume = StockManager::Volume;

    /// The installation with its content; tests may add files before `Start`.
    struct Folder : TemporaryFolder {
        Folder();
    };

    EconomyTest() { Start(); }

    /// Makes the managers anew, as after a crash, and does not load them.
    void Create();
    /// Starts the game, or starts it again after a crash.
    void Start() {
        Create();
        Load(GameState::LoadingFromStart);
    }
    void Load(GameState state) {
        game->Load(state);
        Frame();
    }
    void Frame(double seconds = 1.0 / 60) { game->App().Frame(seconds); }

    static int Has(int sid) { return StockManager::Data().Count(sid); }
    static void Add(int sid, int count) { StockManager::Transaction().Add({.Materials = {{sid, count}}}); }
    [[nodiscard]] static bool Remove(int sid, int count) {
        return StockManager::Transaction().Remove({.Materials = {{sid, count}}});
    }
    /// "101:20 5:-3": what the server will hear of this world and of all.
    static std::string Journal();

    /// Notes events from now on, as "AddToStock 101 20".
    void Listen() {
        EventListener::DataUpdate().Subscribe([this](const EventData& event) { Note(event); });
    }
    void Note(const EventData& event);

    Folder folder;
    std::optional<PartialGame> game;
    std::optional<Doorkeeper> doorkeeper;
    std::vector<std::string> heard;
};
