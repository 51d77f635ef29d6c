#include "economy/events/event_records.h"

#include "economy/events/event_rules.h"
#include "gamedata/units/facility_kinds.h"
#include "units/unit_base.h"

using enum EventKind;

EventFacts SimpleEventData::Facts() const {
    return {.Kind = Simple, .Amount = Parameter};
}
EventFacts VisitLandEventData::Facts() const {
    return {.Kind = VisitLand, .Amount = Parameter};
}
EventFacts TargetEventData::Facts() const {
    return {.Kind = Target, .Target = TargetId, .Amount = Amount, .Level = Level};
}
EventFacts ReadyHutEventData::Facts() const {
    EventFacts facts = TargetEventData::Facts();
    facts.Kind = ReadyHut;
    facts.UnitSid = UnitBase.UnitData.SId();
    facts.UnitLevel = UnitBase.UnitData.Level();
    return facts;
}
EventFacts StockAddEventData::Facts() const {
    return {.Kind = StockAdd, .Target = Sid, .Amount = Amount};
}
EventFacts StockRemoveEventData::Facts() const {
    return {.Kind = StockRemove, .Target = Sid, .Amount = Amount};
}
EventFacts ResourceCollectionEventData::Facts() const {
    return {.Kind = ResourceCollection, .UnitSid = UnitSid, .Outs = Outs};
}
EventFacts ReadyCraftEventData::Facts() const {
    return {.Kind = ReadyCraft, .Formula = FormulaId, .Amount = Amount, .UnitSid = UnitSid};
}
EventFacts RecipeEventData::Facts() const {
    return {.Kind = Recipe, .Formula = FormulaId, .UnitSid = UnitSid};
}
EventFacts CompleteCraftEventData::Facts() const {
    return {.Kind = CompleteCraft, .Formula = FormulaId};
}
EventFacts QuestEventData::Facts() const {
    return {.Kind = Quest, .Id = QuestId};
}
EventFacts OfferEventData::Facts() const {
    return {.Kind = Offer, .Id = OfferId};
}
EventFacts ReadyAnnexEventData::Facts() const {
    return {.Kind = ReadyAnnex, .Id = AnnexId};
}
EventFacts WishEventData::Facts() const {
    return {.Kind = Wish, .Id = WishId};
}
EventFacts SocialEventData::Facts() const {
    return {.Kind = Social};
}

// ---- events of buildings

UnitEventData::UnitEventData(EventType event, const ::UnitBase& unit)
    : TargetEventData(event, unit.UnitData.SId(), 1, unit.UnitData.Level()), UnitBase(unit) {}
MissionHouseEventData::MissionHouseEventData(EventType event, int unitId, int scoutId,
                                             const MissionHouseAdminItem& adminItem)
    : TargetEventData(event, adminItem.sId, 0, 0), AdminItem(adminItem), UnitId(unitId), ScoutId(scoutId) {}
