#pragma once
#include <optional>
#include <string_view>

#include "economy/transactions/reward_visualization_params.h"
#include "gamedata/event_type.h"

struct AchievementItem;
struct AnnexEventParams;
struct CutsceneDataItem;
struct EventParams;
struct MissionData;
struct OfferStartParams;
struct StoryDataItem;

/// What the rules for goals, in `event_rules.cpp`, know of an event.
struct EventFacts;

/// Something that has happened in the game. Derived classes, in `event_records.h`, carry the details.
///
/// Whoever waits for events compares the type, then asks whether the event counts for the goal, and how far it brings
/// the goal:
///
///     if (event.Event == mission.Event && event.IsMissionValid(mission))
///         state.SetCurrentAmount(event.CompleteMission(mission, state.CurrentAmount()));
class EventData {
public:
    explicit EventData(EventType event) : Event(event) {}
    virtual ~EventData() = default;

    EventType Event;
    /// Where a reward for this event appears on the screen.
    std::optional<::RewardVisualizationParams> RewardVisualizationParams;

    /// The event as its derived class `T`; null when it is of another class.
    template <class T>
    const T* As() const {
        return dynamic_cast<const T*>(this);
    }

    // ---- quests
    bool IsMissionValid(const MissionData& mission) const;
    int CompleteMission(const MissionData& mission, int currentAmount) const;
    // ---- limited in time: offers, missions of the road map, timed rewards
    bool IsValid(const EventParams& params) const;
    int Complete(const EventParams& params, int currentAmount) const;
    /// What an offer remembers of the event that started it. No value for events that start no offer.
    std::optional<OfferStartParams> StartParams(const EventParams& params) const;
    // ---- annexes
    bool IsValid(const AnnexEventParams& params) const;
    int Complete(const AnnexEventParams& params, int currentAmount) const;
    // ---- characters with a story, scenes at buildings, achievements
    bool IsStoryItemValid(const StoryDataItem& story) const;
    bool IsCutSceneValid(const CutsceneDataItem& scene) const;
    bool IsAchievementItemValid(const AchievementItem& achievement) const;
    enum class AchievementStep { None, ReportProgress, Unlock };
    AchievementStep CompleteAchievement(const AchievementItem& achievement) const;

protected:
    virtual EventFacts Facts() const;
};
