#pragma once
#include <cstdint>

#include "gamedata/common/counting_function.h"
#include "gamedata/event_type.h"
#include "gamedata/names.h"
#include "gamedata/world_name.h"

/// The events that start a time window, such as an offer's, or count towards a goal. If a list has entries, only events
/// about one of them count.
struct EventParams {
    ::EventType EventType = ::EventType::None;
    int Required = 0;  // 0: the first event will do
    CountingFunction Function = CountingFunction::count;
    std::vector<int> Targets, Crafting, Quests, Offers, Annex, Wishes;
    WorldName Land = WorldName::Undefined;

    /// True when an event may start the time window, and not only a fixed time.
    bool IsAvailableEvents() const {
        return !Targets.empty() || !Crafting.empty() || !Quests.empty() || !Offers.empty() ||
               EventType != ::EventType::None;
    }
    static void Describe(auto& f) {
        using P = EventParams;
        f("eventId", &P::EventType, IgnoreNull);
        f("required", &P::Required, IgnoreNull | OmitDefault);
        f("func", &P::Function, ByName);
        f("targets", &P::Targets, IgnoreNull | OmitDefault | NamesThing);
        f("crafting", &P::Crafting, IgnoreNull | OmitDefault | NamesRecipe);
        f("quests", &P::Quests, IgnoreNull | OmitDefault | NamesQuest);
        f("offers", &P::Offers, IgnoreNull | OmitDefault);
        f("annex", &P::Annex, IgnoreNull | OmitDefault);
        f("land", &P::Land, IgnoreNull | OmitDefault);
        f("Wishes", &P::Wishes, IgnoreNull | OmitDefault);
    }
};

/// When and in which worlds a time window, such as an offer's, may open.
struct StartParamsData {
    std::int64_t StartTime = 0;       // Unix seconds; 0: no fixed time
    std::vector<int> WorldException;  // the window never opens in these worlds
    std::vector<WorldName> Worlds;    // if there are any, the window opens only in these
    ::EventParams EventParams;

    static void Describe(auto& f) {
        using S = StartParamsData;
        f("StartTime", &S::StartTime, IgnoreNull);
        f("WorldException", &S::WorldException, IgnoreNull | OmitDefault | NamesWorld);
        f("Worlds", &S::Worlds, IgnoreNull | OmitDefault | NamesWorld);
        f("event", &S::EventParams, IgnoreNull);
    }
};

/// Base of everything that exists for a limited time: offers, banners, annexes (side goals), missions of the road map
/// (the player's long-term goals).
struct IntervalDrivenData {
    int Id = 0;
    int Duration = 0;  // seconds; 0: for ever
    StartParamsData StartParams;

    static void Describe(auto& f) {
        using D = IntervalDrivenData;
        f("_id", &D::Id);
        f("Duration", &D::Duration);
        f("StartParams", &D::StartParams, IgnoreNull);
    }
};
