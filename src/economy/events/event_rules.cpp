/*
 * Decides whether an event counts for a goal, and which amount or step the goal reaches by it. The
 * public methods take the event's `Facts()`, wrap the design data in a `Goal`, and let `RuleFor`
 * pick the table row that joins the event's kind with the goal's. `Counts` tests that row's list
 * and conditions. `Advance` only reads how the row adds and does not repeat the tests, so validity
 * has to be asked first. Start parameters of offers and cutscenes do without the table and switch
 * on the event's kind.
 */
#include "economy/events/event_rules.h"

#include <algorithm>

#include "economy/events/event_records.h"
#include "economy/saturated.h"
#include "economy/stock/stock_manager.h"
#include "gamedata/life/annex_data_model.h"
#include "gamedata/progression/achievement_data_model.h"
#include "gamedata/progression/cutscene_data_model.h"
#include "gamedata/progression/quest_data_model.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "save/save_system.h"

namespace {

using enum EventKind;

/// The kinds of goals that wait for events, as bits.
enum : unsigned { Missions = 1, Intervals = 2, Annexes = 4, Stories = 8, Achievements = 16, Everyone = 31 };

/// The list in a goal's design data that must contain what the event is about.
enum class In : std::uint8_t { Anything, Targets, Crafting, Quests, Offers, Annex, Wishes, Count };
/// Whether a goal accepts every event or none when its list of what the event must be about is empty.
enum class Empty : std::uint8_t { Accepts, Refuses };
/// How an event advances a goal: as the goal's counting function says, by one, or not at all.
enum class Adds : std::uint8_t { ByFunction, One, Nothing };
/// Further conditions that an event must meet to count for a goal.
enum : unsigned {
    SameLevel = 1,   // the level is the goal's, if the goal has one
    OfHouse = 2,     // target and level are those of the building
    InBuilding = 4,  // the building is one of the goal's targets
    SomeAmount = 8,  // goals that add up need something to add
    SameCount = 16,  // the number is the goal's
    InLand = 32,     // the player is in the goal's world
    OfKind = 64      // the building is of one of the goal's kinds, if it has some
};

// One row of the table. The rows for one event kind name disjoint sets of goals, so their order
// does not matter now; with an overlapping row, the upper one would win.
struct Rule {
    EventKind Kind;
    // Bits of the goal kinds that share this row. A goal kind that no row names for an event kind
    // ignores such events, as stories do with `Simple`.
    unsigned Goals;
    ::In In;
    Empty WhenEmpty;
    ::Adds Adds = Adds::ByFunction;
    unsigned If = 0;
};

// clang-format off
constexpr Rule Rules[] = {
    {Simple,             Missions | Intervals | Annexes,    In::Anything, Empty::Accepts},
    {Simple,             Achievements,                      In::Anything, Empty::Accepts, Adds::ByFunction, SameCount},
    {VisitLand,          Missions,                          In::Anything, Empty::Accepts, Adds::ByFunction, InLand},
    {VisitLand,          Intervals | Annexes,               In::Anything, Empty::Accepts},
    {VisitLand,          Achievements,                      In::Anything, Empty::Accepts, Adds::ByFunction, SameCount},
    {Target,             Missions | Annexes | Achievements, In::Targets,  Empty::Accepts, Adds::ByFunction, SameLevel | OfKind},
    {Target,             Stories,                           In::Targets,  Empty::Accepts},
    {Target,             Intervals,                         In::Targets,  Empty::Refuses},
    {ReadyHut,           Missions | Achievements,           In::Targets,  Empty::Accepts, Adds::ByFunction, SameLevel | OfKind},
    {ReadyHut,           Annexes,                           In::Targets,  Empty::Accepts, Adds::ByFunction, SameLevel | OfHouse},
    {ReadyHut,           Stories,                           In::Targets,  Empty::Accepts},
    {ReadyHut,           Intervals,                         In::Targets,  Empty::Refuses},
    {StockAdd,           Everyone,                          In::Targets,  Empty::Refuses},
    {StockRemove,        Missions | Annexes | Stories,      In::Targets,  Empty::Accepts},
    {StockRemove,        Intervals | Achievements,          In::Targets,  Empty::Refuses},
    {ResourceCollection, Everyone,                          In::Targets,  Empty::Refuses},
    {ReadyCraft,         Missions,                          In::Crafting, Empty::Accepts, Adds::ByFunction, SomeAmount},
    {ReadyCraft,         Intervals,                         In::Crafting, Empty::Accepts, Adds::ByFunction, SomeAmount | InBuilding},
    {ReadyCraft,         Annexes | Stories,                 In::Crafting, Empty::Accepts, Adds::ByFunction, InBuilding},
    {ReadyCraft,         Achievements,                      In::Crafting, Empty::Refuses},
    {Recipe,             Missions | Annexes | Stories,      In::Crafting, Empty::Refuses, Adds::One},
    {CompleteCraft,      Annexes | Stories,                 In::Crafting, Empty::Refuses},
    {Quest,              Intervals | Stories,               In::Quests,   Empty::Refuses, Adds::One},
    {Quest,              Annexes,                           In::Anything, Empty::Accepts, Adds::One},
    {Offer,              Intervals | Stories,               In::Offers,   Empty::Refuses, Adds::Nothing},
    {Offer,              Annexes,                           In::Anything, Empty::Accepts},
    {ReadyAnnex,         Missions | Intervals,              In::Annex,    Empty::Accepts},
    {Wish,               Intervals,                         In::Wishes,   Empty::Refuses},
    {Wish,               Missions | Annexes | Stories,      In::Anything, Empty::Accepts},
    {Social,             Missions | Annexes | Stories,      In::Anything, Empty::Accepts},
};
// clang-format on

/// The design data of a quest's mission, an offer or another goal, as far as the rules for events need it.
struct Goal {
    using Sids = std::vector<int>;

    // Keeps the addresses of the mission's lists, not copies, so the mission must outlive the
    // goal. The same holds for the other constructors.
    explicit Goal(const MissionData& m)
        : Who(Missions), Level(m.Level), Land(m.Land), Function(m.Function), Kinds(&m.MapSids) {
        Set(In::Targets, m.Target), Set(In::Crafting, m.Crafting), Set(In::Annex, m.Annex);
    }
    // Intervals and stories share this kind of design data, so `who` tells which rows of the table
    // apply.
    explicit Goal(const EventParams& p, unsigned who = Intervals)
        : Who(who), Required(p.Required), Function(p.Function) {
        Set(In::Targets, p.Targets), Set(In::Crafting, p.Crafting), Set(In::Quests, p.Quests);
        Set(In::Offers, p.Offers), Set(In::Annex, p.Annex), Set(In::Wishes, p.Wishes);
    }
    // An annex's required number serves as the level here, which the `SameLevel` condition
    // compares with that of the event or building.
    explicit Goal(const AnnexEventParams& p) : Who(Annexes), Level(p.Required), Function(p.Function) {
        Set(In::Targets, p.Targets), Set(In::Crafting, p.Crafting);
    }
    explicit Goal(const AchievementItem& a) : Who(Achievements), Level(a.Level), Count(a.Count), Function(a.Function) {
        Set(In::Targets, a.Target), Set(In::Crafting, a.Crafting);
    }

    void Set(In which, const Sids& list) { lists[std::size_t(which)] = &list; }
    // Follows a null pointer if the constructor did not set the list. A new row in `Rules` may
    // therefore only name lists that all its goal kinds set; annex goals, for instance, have no
    // list of quests, and their `Quest` row uses `Anything`.
    const Sids& operator[](In which) const { return *lists[std::size_t(which)]; }

    unsigned Who;
    // A `Level` of 0 accepts events of every level.
    int Level = 0, Required = 0, Count = 0;
    WorldName Land = WorldName::Undefined;
    CountingFunction Function;
    const Sids* Kinds = nullptr;  // of the buildings at which events count, by sid

private:
    const Sids* lists[std::size_t(In::Count)] = {};
};

bool Contains(const std::vector<int>& list, int id) {
    return std::find(list.begin(), list.end(), id) != list.end();
}

// Null means that the event does not concern this kind of goal: `Counts` then refuses it and
// `Advance` leaves the amount alone.
const Rule* RuleFor(const EventFacts& event, const Goal& goal) {
    for (const Rule& rule : Rules)
        if (rule.Kind == event.Kind && rule.Goals & goal.Who) return &rule;
    return nullptr;
}

/// The first material collected in an event that is among the goal's targets; empty when there is none.
ScriptableIntInt FirstOut(const EventFacts& event, const std::vector<int>& targets) {
    // The event's order decides, not the goal's: with 3 of sid 5 and then 2 of sid 7 collected,
    // targets {7, 5} give the 3 of sid 5.
    for (const ScriptableIntInt& out : event.Outs)
        if (Contains(targets, out.Key)) return out;
    return {};
}

// Tests only the list that the rule names; the further conditions follow in `Counts`.
bool IsInList(const EventFacts& event, const Goal& goal, const Rule& rule) {
    if (rule.In == In::Anything) return true;
    const std::vector<int>& list = goal[rule.In];
    // Key 0 stands for no match, so an empty list of targets refuses the event here, before
    // `WhenEmpty` is looked at.
    if (event.Kind == ResourceCollection) return FirstOut(event, list).Key != 0;
    // Must come before the test for an empty list, or an event without a recipe would count for
    // goals that accept any recipe.
    if (rule.In == In::Crafting && event.Formula == 0) return false;
    if (list.empty()) return rule.WhenEmpty == Empty::Accepts;
    // With `OfHouse`, the goal's targets are buildings, so the building's sid is looked up instead
    // of the event's target.
    if (rule.In == In::Targets) return Contains(list, rule.If & OfHouse ? event.UnitSid : event.Target);
    return Contains(list, rule.In == In::Crafting ? event.Formula : event.Id);
}

// The list and all conditions of the rule must hold. Conditions that the rule does not ask for are
// skipped, even if the goal has data for them.
bool Counts(const EventFacts& event, const Goal& goal) {
    const Rule* rule = RuleFor(event, goal);
    if (!rule || !IsInList(event, goal, *rule)) return false;
    const auto asks = [&](unsigned condition) { return (rule->If & condition) != 0; };
    // A goal of level 3 refuses an event of level 2, while a goal of level 0 takes both. `OfHouse`
    // switches to the building's level, matching the sid used in `IsInList`.
    if (asks(SameLevel) && goal.Level && goal.Level != (asks(OfHouse) ? event.UnitLevel : event.Level)) return false;
    // The recipe was already found in the crafting list; the targets now limit the buildings, and
    // an empty list allows any.
    if (asks(InBuilding) && !goal[In::Targets].empty() && !Contains(goal[In::Targets], event.UnitSid)) return false;
    // Only goals that add up refuse an amount of 0; one that counts events still advances by one.
    if (asks(SomeAmount) && goal.Function == CountingFunction::sum && event.Amount == 0) return false;
    if (asks(SameCount) && event.Amount != goal.Count) return false;
    // Passes when the event names no building. Only missions fill `Kinds`, so this has no effect
    // on the other goals that share the row.
    if (asks(OfKind) && event.UnitSid && goal.Kinds && !goal.Kinds->empty() && !Contains(*goal.Kinds, event.UnitSid))
        return false;
    if (asks(InLand) && goal.Land != SaveSystem::CurrentWorld()) return false;
    return true;
}

// Collected resources come as several targets with amounts, so the amount is that of the first
// matching one; other events carry a single amount.
int Quantity(const EventFacts& event, const Goal& goal) {
    return event.Kind == ResourceCollection ? FirstOut(event, goal[In::Targets]).Value : event.Amount;
}

/// Whether the event makes the stock fall below the amount that the goal names.
bool FallsBelow(const EventFacts& event, const Goal& goal) {
    if (event.Kind != StockRemove || goal.Who != Intervals) return false;
    // The stock's count is taken as the one before the removal. With 10 required, 12 in stock and
    // 3 removed, 12 >= 10 and 9 < 10, so the goal is met; starting from 9, the limit is not
    // crossed again.
    const int before = StockManager::Data().Count(event.Target);
    return before >= goal.Required && before - event.Amount < goal.Required;
}

// Returns the goal's new amount and stores nothing.
int Advance(const EventFacts& event, const Goal& goal, int current) {
    const Rule* rule = RuleFor(event, goal);
    if (!rule || rule->Adds == Adds::Nothing) return current;
    // Comes before the switch because such rules add one whatever the goal's function is.
    if (rule->Adds == Adds::One) return current + 1;
    switch (goal.Function) {
        case CountingFunction::count:
            return current + 1;
        case CountingFunction::sum:
            // Adds in 64 bits, so that the sum cannot overflow before it is limited.
            return Saturated(std::int64_t(current) + Quantity(event, goal));
        case CountingFunction::equal:
            // Replaces the amount instead of adding to it: 7 becomes 3 when the event brings 3.
            return Quantity(event, goal);
        case CountingFunction::less:
            // Jumps straight to the required amount when the stock crosses the limit, since there
            // is no partial progress.
            return FallsBelow(event, goal) ? goal.Required : current;
    }
    return current;
}

}  // namespace

// ---- what receivers ask

EventFacts EventData::Facts() const {
    // These facts have the kind `Plain`, which no rule names, so such an event counts for no goal
    // and advances none.
    return {};
}

bool EventData::IsMissionValid(const MissionData& mission) const {
    return Counts(Facts(), Goal(mission));
}
int EventData::CompleteMission(const MissionData& mission, int currentAmount) const {
    return Advance(Facts(), Goal(mission), currentAmount);
}
bool EventData::IsValid(const EventParams& params) const {
    return Counts(Facts(), Goal(params));
}
int EventData::Complete(const EventParams& params, int currentAmount) const {
    return Advance(Facts(), Goal(params), currentAmount);
}
bool EventData::IsValid(const AnnexEventParams& params) const {
    return Counts(Facts(), Goal(params));
}
int EventData::Complete(const AnnexEventParams& params, int currentAmount) const {
    return Advance(Facts(), Goal(params), currentAmount);
}
bool EventData::IsStoryItemValid(const StoryDataItem& story) const {
    // Passes `Stories` explicitly, as the default would apply the stricter rows for intervals.
    return Counts(Facts(), Goal(story.StartParams.EventParams, Stories));
}

std::optional<OfferStartParams> EventData::StartParams(const EventParams& params) const {
    using enum OfferStartParams::TypeName;
    const EventFacts event = Facts();
    switch (event.Kind) {
        case Target:
        case ReadyHut:
        case StockAdd:
        case StockRemove:
            return OfferStartParams{Storage, event.Target};
        case ResourceCollection:
            // The sid is 0 when nothing collected is among the targets.
            return OfferStartParams{Storage, FirstOut(event, params.Targets).Key};
        case ReadyCraft:
            return OfferStartParams{Crafting, event.Formula};
        case Quest:
            return OfferStartParams{Quests, event.Id};
        case Offer:
            return OfferStartParams{Offers, event.Id};
        case ReadyAnnex:
            return OfferStartParams{Annex, event.Id};
        default:
            return std::nullopt;
    }
}

bool EventData::IsCutSceneValid(const CutsceneDataItem& scene) const {
    const EventFacts event = Facts();
    switch (event.Kind) {
        case Quest:
            return scene.TriggerSid == event.Id;
        case Target:
        case ReadyHut:
        case StockRemove:
            // The number to start at is compared with the level if the event has one, else with
            // the amount: level 2 needs a 2, level 0 with amount 5 needs a 5.
            return scene.TriggerSid == event.Target && scene.NeedToStart == (event.Level ? event.Level : event.Amount);
        default:
            return false;
    }
}

bool EventData::IsAchievementItemValid(const AchievementItem& achievement) const {
    return Counts(Facts(), Goal(achievement));
}
// Expects an event that `IsAchievementItemValid` has accepted, since neither the list nor the
// conditions are tested here.
EventData::AchievementStep EventData::CompleteAchievement(const AchievementItem& achievement) const {
    using enum AchievementStep;
    const EventFacts event = Facts();
    // For these kinds the rule's `SameCount` has already compared the number with the goal's, so
    // only the function is left to check.
    if (event.Kind == Simple || event.Kind == VisitLand)
        return achievement.Function == CountingFunction::equal ? Unlock : None;
    if (achievement.Function == CountingFunction::sum) return ReportProgress;
    // Added stock is judged by what the stock holds, not by what this event added. Other events
    // must bring the whole count at once: for a count of 5, an amount of 4 does nothing.
    const bool isReached = event.Kind == StockAdd ? StockManager::Check().IsEnough(event.Target, achievement.Count)
                                                  : Quantity(event, Goal(achievement)) >= achievement.Count;
    return isReached ? Unlock : None;
}
