/*
 * Reports the player's progress: quests, missions, orders, crafting, upgrades, levels, play time
 * and the tutorial. Handlers gather their parameters with the helpers at the top, which read
 * design data and throw when a row is missing, and then send to one or more services. Several also
 * leave a trace line for crash reports after the sends, so a failed lookup leaves no trace either.
 * The key for coins is built from the current world's own coin name, so it can differ between
 * worlds.
 */
#include "activities/orders/order_table_save_data.h"
#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/raw_type_constants.h"
#include "gamedata/economy/crafting_data_model.h"
#include "progression/quest_manager.h"
#include "services/statistics/handlers/handlers.h"
#include "tutorial/tutorial_main_state.h"
#include "world/world_manager.h"

namespace StatisticHandlers {
namespace {

std::string NameOfCoins() {
    // The coin's sid belongs to the current world. Zero is taken as a missing design row and
    // throws, because a key built from it would be meaningless.
    const int coins = WorldManager::WorldData().Constant.Coins;
    if (coins == 0) throw std::out_of_range("the current world has no design row");
    return NameOfSid(coins);
}

StatisticParameters BuildingType(int sid) {
    // An empty type means that the sid is unknown; passing null to `Found` turns that into an
    // exception instead of a report with an empty type.
    const std::string type = AdminDataHelper::GetRawType(sid);
    return {{Key::Unit::Type, Found(type.empty() ? nullptr : &type, "sid", sid)}};
}

StatisticParameters Craft(int unitSid, int formulaId) {
    // An unknown formula throws here, so neither `RecipeHandler` nor `ReadyCraftHandler` sends a
    // report without its product.
    const CraftingDataItem& recipe = Found(PointerHelper::LoadData<CraftingDataModel>(formulaId), "recipe", formulaId);
    return BuildingType(unitSid) + StatisticParameters{{Key::Unit::Name, NameOfSid(unitSid)},
                                                       {Key::Unit::Crafting::Id, formulaId},
                                                       {Key::Unit::Crafting::ItemName, NameOfSid(recipe.OutMaterialId)},
                                                       {Key::Unit::Crafting::ItemAmount, recipe.CountMaterial}};
}

/// Returns what the player has paid to speed something up, and the time saved; nothing for other events.
StatisticParameters SpeedUp(EventType type, const std::optional<SpeedUpParams>& given) {
    // The empty list lets callers add the result without a test: `StartUpgrade` adds nothing,
    // while `SpeedUpUpgrade` adds the cost and the time.
    if (type != EventType::SpeedUpCrafting && type != EventType::SpeedUpUpgrade) return {};
    // A speed-up event without its details is reported with the default values of `SpeedUpParams`
    // and does not throw.
    const SpeedUpParams paid = given.value_or(SpeedUpParams());
    return {{Key::Unit::SpeedUp::Cost, paid.Cost}, {Key::Unit::SpeedUp::SpeedUpTime, paid.SpeedUpTime}};
}

}  // namespace

// ---- quests, orders and stories

void QuestHandler(Analytics& analytics, const QuestEventData& event) {
    // Viewing a quest arrives as the same event class but is not reported.
    if (event.Event == EventType::QuestView) return;
    StatisticParameters parameters{{Key::Quest::Id, event.QuestId}};
    if (event.Event == EventType::FinishQuest) {
        const QuestStateData* quest = QuestManager::Collection().GetById(event.QuestId);
        // A finished quest that is no longer in the collection is still reported, with an empty
        // reward list. This differs from the lookups through `Found`, which would cancel the
        // report.
        parameters += quest ? ListOfItems(quest->Data->Reward) : ListOfItems({});
    }
    analytics.SendSecondaryFirst(NameOf(event.Event), parameters);
}

void FinishMissionHandler(Analytics& analytics, const MissionEventData& event) {
    analytics.SendPrimaryFirst(NameOf(event.Event),
                               {{Key::Quest::Id, event.QuestId}, {Key::Quest::MissionId, event.MissionId}});
    LeaveTrace(fmt::format("event - {}, qid - {}", NameOf(event.Event), event.QuestId));
}

void DeliverOrderHandler(Analytics& analytics, const DeliverOrderEventData& event) {
    // The key contains the coin's name: with a coin named `gold`, the reward goes out as
    // `gold_get`. Outside a world with a design row, `NameOfCoins` throws and the order is not
    // reported.
    const StatisticParameters pay{{NameOfCoins() + "_get", event.Order.CoinReward},
                                  {Key::Base::ExperienceGet, event.Order.ExpirienceReward}};
    analytics.SendPrimaryFirst(NameOf(event.Event), pay + ListOfItems(event.Order.Needed()) + MapName());
}

void SmartInvaderStoryHandler(Analytics& analytics, const SmartInvaderStoryEventData& event) {
    const StatisticParameters answer{{Key::SmartInvader::StoryId, event.StoryId},
                                     {Key::SmartInvader::UserChoice, event.Choice}};
    analytics.SendPrimaryFirst(NameOf(event.Event), answer + ListOfItems(event.Reward) + MapName());
}

// ---- buildings

void RecipeHandler(Analytics& analytics, const RecipeEventData& event) {
    const StatisticParameters craft = Craft(event.UnitSid, event.FormulaId);
    // Worked out once for both services, which get the same parameters in a different order: the
    // secondary has the speed-up before the map, the primary after it.
    const StatisticParameters speedUp = SpeedUp(event.Event, event.SpeedUpParams);
    analytics.Secondary.Send(NameOf(event.Event), craft + speedUp + MapName());
    analytics.SendPrimary(NameOf(event.Event), craft + MapName() + speedUp);
    LeaveTrace(fmt::format("event - {}, sid/fid - {}/{}", NameOf(event.Event), event.UnitSid, event.FormulaId));
}

void ReadyCraftHandler(Analytics& analytics, const ReadyCraftEventData& event) {
    analytics.SendSecondaryFirst(NameOf(event.Event), Craft(event.UnitSid, event.FormulaId) + MapName());
    LeaveTrace(fmt::format("event - {}, sid/fid - {}/{}", NameOf(event.Event), event.UnitSid, event.FormulaId));
}

void RoadBuyHandler(Analytics& analytics, const TargetEventData& event) {
    // The road test must stay before `IsFirstTime`, or the purchase of anything else would set the
    // flag and the first road would go unreported.
    if (RawTypeConstants::isRoad1(event.TargetId) && IsFirstTime(analytics.FirstTimes.RoadBuyData))
        analytics.SendPrimary(StatisticsEvent::Road::FirstBuy);
}

void UpgradeHandler(Analytics& analytics, const TargetEventData& event) {
    // Zones share the upgrade events but get their own event names: `StartUpgrade` becomes
    // `Zone.StartUpgrade`. They are sent without a level or building type, so `BuildingType`,
    // which throws for a sid without a type, is not called for them.
    const bool isZone = AdminDataHelper::IsZone(event.TargetId);
    StatisticParameters parameters = StatisticParameters{{Key::Unit::Name, NameOfSid(event.TargetId)}} + MapName();
    if (!isZone) parameters += StatisticParameters{{Key::Unit::NextLevel, event.Level}} + BuildingType(event.TargetId);
    analytics.SendPrimaryFirst(fmt::format("{}{}", isZone ? "Zone." : "", NameOf(event.Event)),
                               parameters + SpeedUp(event.Event, event.SpeedUpParams));
    LeaveTrace(fmt::format("event - {}, sid/level - {}/{}", NameOf(event.Event), event.TargetId, event.Level));
}

void ConfirmUnitReplaceFromStockHandler(Analytics& analytics, const TargetEventData& event) {
    const StatisticParameters unit{{Key::Unit::Sid, event.TargetId}, {Key::Unit::Name, NameOfSid(event.TargetId)}};
    analytics.Secondary.Send(NameOf(event.Event), unit + MapName());
    LeaveTrace(fmt::format("event {}, {}", NameOf(event.Event), event.TargetId));
}

// ---- milestones

void LevelUpHandler(Analytics& analytics, const TargetEventData& event) {
    // The event also comes with other targets; only a rise in experience counts as the player's
    // level.
    if (!AdminDataHelper::IsExperience(event.TargetId)) return;
    // Takes the player's level from the stock, not from the account: after a journey to another world, the account
    // hears of a new level later than the analytics handlers do.
    const int level = StockManager::Levels().Experience().CurrentLevel();
    const int finished = int(QuestManager::Collection().Get(QuestStateType::Finished).size());
    const int earned = UserManager::MyProfile().Data().Statistics.CoinsProfit;
    // Everything that can throw on a missing design row is gathered here, ahead of the first send,
    // so a level is reported to all services or to none.
    const StatisticParameters standing = StatisticParameters{{Key::Quest::CompletedCount, finished}} + MapName() +
                                         StatisticParameters{{NameOfCoins() + "_earned", earned}} + Balances();

    // Only levels that have a token in the table are sent to the attribution service.
    if (const std::string* token = analytics.Attribution.Token.Levels.Find(level))
        analytics.Attribution.Send(NameOf(event.Event), *token);
    PrimaryAnalyticsService::SetUserLevelProp(level);
    // Level 15 sends its own `Complete` event and the general `Up` event below; level 17 sends
    // only `Up`. Level 20 again sends both.
    if (level <= 15 || level == 20 || level == 25 || level == 30)
        analytics.Primary.Send(fmt::format("{}_{}_Complete", StatisticsEvent::Level::X, level), standing);
    analytics.Primary.Send(StatisticsEvent::Level::Up, standing + StatisticParameters{{Key::User::Level, level}});
    analytics.Secondary.LevelUp(level);
}

void PlayTimeHandler(Analytics& analytics, const SimpleEventData& event) {
    const int minutes = event.Parameter;
    // The match is exact, so each milestone relies on an event with precisely that number of
    // minutes. A step from 19 to 21 would send nothing for 20.
    if (minutes == 20 || minutes == 40 || minutes == 60 || minutes == 120)
        analytics.SendPrimaryFirst(fmt::format("played_{}_minutes", minutes));
}

void TutorialHandler(Analytics& analytics, const TutorialEventData& event) {
    const std::string_view name = NameOf(event.State);
    // The first and last states go out under their own names and also to the attribution service,
    // each with its token. States in between are named by number, so state 7 gives the tutorial
    // prefix followed by 7; renumbering the enumeration would change those event names.
    const bool isStart = event.State == TutorialMainStateV3::TutorialStart;
    if (isStart || event.State == TutorialMainStateV3::TutorialEnd) {
        const auto& tokens = analytics.Attribution.Token.Tutorial;
        analytics.Primary.Send(name);
        analytics.Attribution.Send(name, isStart ? tokens.Start : tokens.Finish);
    } else {
        analytics.Primary.Send(fmt::format("{}{}", StatisticsEvent::Tutorial, int(event.State)));
    }
    // Runs for every state, so the secondary service follows each step and a crash report shows
    // the latest one.
    analytics.Secondary.Tutorial(event.State);
    CloudServicesManager::CrashReport.SetCustomKey(NameOf(event.Event), name);
}

}  // namespace StatisticHandlers
