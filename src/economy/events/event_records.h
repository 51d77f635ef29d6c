#pragma once
#include <string>
#include <utility>
#include <vector>

#include "economy/events/event_data.h"
#include "gamedata/pairs.h"

class MissionHouseAdminItem;
class Object;
class UnitBase;
struct AbTest;
struct ActiveOrder;
struct NotificationData;
struct TransactionContext;
enum class AdsType;
enum class ShouldSerializeSocial;
enum class TutorialMainStateV3;

// The kinds of events. An event is made to be published once:
//
//     UnitEventData event(EventType::ReadyUpgrade, unit);
//     event.RewardVisualizationParams = {.WorldPosition = unit.Position(), .Id = unit.Id()};
//     EventListener::OnDataUpdate(event);
//
// Plain `EventData` is for events without details. Opened windows have `OpenWindowEventData`, beside the windows.

/// An event described by one number: minutes played, a world, an avatar.
struct SimpleEventData : EventData {
    SimpleEventData(EventType event, int parameter) : EventData(event), Parameter(parameter) {}
    int Parameter;

protected:
    EventFacts Facts() const override;
};
struct VisitLandEventData final : SimpleEventData {
    using SimpleEventData::SimpleEventData;

protected:
    EventFacts Facts() const override;
};

/// What the player paid to end a craft or an upgrade at once, and the seconds left.
struct SpeedUpParams {
    int Cost = 0;
    int SpeedUpTime = 0;
};

/// An event about a building, a road, a level or whatever else has a sid (its number in the design data).
struct TargetEventData : EventData {
    TargetEventData(EventType event, int targetId, int amount, int level)
        : EventData(event), TargetId(targetId), Amount(amount), Level(level) {}
    int TargetId, Amount, Level;
    std::optional<::SpeedUpParams> SpeedUpParams;

protected:
    EventFacts Facts() const override;
};
struct UnitEventData final : TargetEventData {
    UnitEventData(EventType event, const ::UnitBase& unit);
    const ::UnitBase& UnitBase;
};
/// Tells that a dwelling has paid its rent: `amount` of the material `target`.
struct ReadyHutEventData final : TargetEventData {
    ReadyHutEventData(const ::UnitBase& unit, int target, int amount)
        : TargetEventData(EventType::ReadyHut, target, amount, 0), UnitBase(unit) {}
    const ::UnitBase& UnitBase;

protected:
    EventFacts Facts() const override;
};
struct DeliverOrderEventData final : TargetEventData {
    DeliverOrderEventData(const ActiveOrder& order, int unitSid)
        : TargetEventData(EventType::DeliverOrder, unitSid, 1, 0), Order(order) {}
    const ActiveOrder& Order;
};
struct MissionHouseEventData final : TargetEventData {
    MissionHouseEventData(EventType event, int unitId, int scoutId, const MissionHouseAdminItem& adminItem);
    const MissionHouseAdminItem& AdminItem;
    int UnitId, ScoutId;
};

/// Tells that materials are about to enter or leave the stock, which still holds its old amounts.
struct StockEventData : EventData {
    StockEventData(EventType event, int sid, int amount, const ::TransactionContext* context)
        : EventData(event), Sid(sid), Amount(amount), TransactionContext(context) {}
    int Sid, Amount;
    const ::TransactionContext* TransactionContext;  // why the stock changes; may be null
};
struct StockAddEventData final : StockEventData {
    StockAddEventData(int sid, int amount, const ::TransactionContext* context)
        : StockEventData(EventType::AddToStock, sid, amount, context) {}

protected:
    EventFacts Facts() const override;
};
struct StockRemoveEventData final : StockEventData {
    StockRemoveEventData(int sid, int amount, const ::TransactionContext* context)
        : StockEventData(EventType::RemoveFromStock, sid, amount, context) {}

protected:
    EventFacts Facts() const override;
};

/// Tells that a tree, a rock or the like was cleared away.
struct ResourceCollectionEventData final : EventData {
    ResourceCollectionEventData(int unitSid, std::vector<ScriptableIntInt> outs)
        : EventData(EventType::CollectResource), UnitSid(unitSid), Outs(std::move(outs)) {}
    int UnitSid;
    std::vector<ScriptableIntInt> Outs;  // the materials gained

protected:
    EventFacts Facts() const override;
};

struct ReadyCraftEventData final : EventData {
    ReadyCraftEventData(int unitSid, int formulaId, int amount, int materialSid)
        : EventData(EventType::ReadyCraft),
          UnitSid(unitSid),
          FormulaId(formulaId),
          Amount(amount),
          MaterialSid(materialSid) {}
    int UnitSid, FormulaId, Amount, MaterialSid;

protected:
    EventFacts Facts() const override;
};
/// Tells that the crafting of a recipe was started or sped up.
struct RecipeEventData final : EventData {
    RecipeEventData(EventType event, int unitId, int unitSid, int formulaId)
        : EventData(event), UnitId(unitId), UnitSid(unitSid), FormulaId(formulaId) {}
    int UnitId, UnitSid, FormulaId;
    std::optional<::SpeedUpParams> SpeedUpParams;

protected:
    EventFacts Facts() const override;
};
struct CompleteCraftEventData final : EventData {
    CompleteCraftEventData(int unitId, int formulaId)
        : EventData(EventType::ImmediatelyCompleteCraft), UnitId(unitId), FormulaId(formulaId) {}
    int UnitId, FormulaId;

protected:
    EventFacts Facts() const override;
};

struct QuestEventData final : EventData {
    QuestEventData(EventType event, int questId, std::vector<int> missions)
        : EventData(event), QuestId(questId), Missions(std::move(missions)) {}
    int QuestId;
    std::vector<int> Missions;  // ids

protected:
    EventFacts Facts() const override;
};
struct MissionEventData final : EventData {
    MissionEventData(int questId, int missionId)
        : EventData(EventType::FinishMission), QuestId(questId), MissionId(missionId) {}
    int QuestId, MissionId;
};

enum class OfferStart { Storage, Crafting, Quests, Offers, Annex };
inline auto Names(OfferStart) {
    using enum OfferStart;
    return EnumNames<OfferStart>{
        {"Storage", Storage}, {"Crafting", Crafting}, {"Quests", Quests}, {"Offers", Offers}, {"Annex", Annex}};
}
/// What has started an offer, as the offer's record stores it.
struct OfferStartParams {
    using TypeName = OfferStart;
    TypeName EventType = TypeName::Storage;
    int Target = 0;
    static void Describe(auto& f) {
        f("EventType", &OfferStartParams::EventType);
        f("Target", &OfferStartParams::Target);
    }
    friend bool operator==(const OfferStartParams&, const OfferStartParams&) = default;
};
struct OfferEventData final : EventData {
    OfferEventData(EventType event, int offerId, std::optional<::OfferStartParams> startParams,
                   std::string iapProductId)
        : EventData(event), OfferId(offerId), OfferStartParams(startParams), IapProductId(std::move(iapProductId)) {}
    int OfferId;
    std::optional<::OfferStartParams> OfferStartParams;
    std::string IapProductId;  // of the store; empty when nothing was bought

protected:
    EventFacts Facts() const override;
};
struct ReadyAnnexEventData final : EventData {
    explicit ReadyAnnexEventData(int annexId) : EventData(EventType::ReadyAnnex), AnnexId(annexId) {}
    int AnnexId;

protected:
    EventFacts Facts() const override;
};
struct WishEventData final : EventData {
    explicit WishEventData(int wishId) : EventData(EventType::WishComplete), WishId(wishId) {}
    int WishId;

protected:
    EventFacts Facts() const override;
};
struct SocialEventData final : EventData {
    SocialEventData(EventType event, std::string parameter) : EventData(event), Parameter(std::move(parameter)) {}
    std::string Parameter;  // a player's id, or a name

protected:
    EventFacts Facts() const override;
};

// ---- events that count for no goal: for analytics and for screens

struct FreeRewardEventData final : EventData {
    FreeRewardEventData(EventType event, ScriptableIntInt reward, int parameter)
        : EventData(event), Reward(reward), Parameter(parameter) {}
    ScriptableIntInt Reward;
    int Parameter;
};
struct AdministrationRewardEventData final : EventData {
    AdministrationRewardEventData(EventType event, std::vector<ScriptableIntInt> reward, int parameter)
        : EventData(event), Reward(std::move(reward)), Parameter(parameter) {}
    std::vector<ScriptableIntInt> Reward;
    int Parameter;
};
struct SmartInvaderStoryEventData final : EventData {
    SmartInvaderStoryEventData(int storyId, int choice, std::vector<ScriptableIntInt> reward)
        : EventData(EventType::SmartInvaderStoryViewed), StoryId(storyId), Choice(choice), Reward(std::move(reward)) {}
    int StoryId, Choice;
    std::vector<ScriptableIntInt> Reward;
};
struct AdsEventData final : EventData {
    AdsEventData(EventType event, std::vector<ScriptableIntInt> reward, ::AdsType adsType)
        : EventData(event), Reward(std::move(reward)), AdsType(adsType) {}
    std::vector<ScriptableIntInt> Reward;
    ::AdsType AdsType;
};
enum class RewardOnTimerAction { Appear, View, Get };
inline auto Names(RewardOnTimerAction) {
    using enum RewardOnTimerAction;
    return EnumNames<RewardOnTimerAction>{{"Appear", Appear}, {"View", View}, {"Get", Get}};
}
struct RewardOnTimerEventData final : EventData {
    using ActionType = RewardOnTimerAction;
    explicit RewardOnTimerEventData(ActionType action)
        : EventData(EventType::GetRewardOnTimer), CurrentActionType(action) {}
    ActionType CurrentActionType;
};
struct AbTestSelectGroup final : EventData {
    explicit AbTestSelectGroup(const ::AbTest& test) : EventData(EventType::AbTestSelectGroup), AbTest(test) {}
    const ::AbTest& AbTest;
};
struct AuthorizationEventData final : EventData {
    explicit AuthorizationEventData(ShouldSerializeSocial social)
        : EventData(EventType::Authorization), Social(social) {}
    ShouldSerializeSocial Social;
};
struct OpenPanelEventData final : EventData {
    explicit OpenPanelEventData(const Object& panel) : EventData(EventType::OpenPanel), Panel(panel) {}
    const Object& Panel;
};
struct PushNotificationEventData final : EventData {
    PushNotificationEventData(EventType event, const ::NotificationData& notification)
        : EventData(event), NotificationData(notification) {}
    const ::NotificationData& NotificationData;
};
struct TutorialEventData final : EventData {
    explicit TutorialEventData(TutorialMainStateV3 state) : EventData(EventType::TutorialStepStart), State(state) {}
    TutorialMainStateV3 State;
};
