#pragma once
#include "engine/core/event.h"
#include "gamedata/common/interval_driven_data.h"
#include "progression/time_windows/interval_driven_save_data.h"

struct OfferStartParams;

enum class IntervalState {
    Current,
    Done,    // over, or nothing can start it
    Future,  // its start lies ahead
    Event    // it waits for the events that start it
};
inline auto Names(IntervalState) {
    using S = IntervalState;
    return EnumNames<S>{{"Current", S::Current}, {"Done", S::Done}, {"Future", S::Future}, {"Event", S::Event}};
}

/// Says whether one time window is open, from its design item, the player's record, the clock, the world and the level.
/// A timer brings its next change, so it costs nothing while it waits. It lives from one load to the next: whoever
/// outlives that keeps a `Ref` or the id.
class IntervalStateData : public Watched {
public:
    IntervalStateData(const IntervalDrivenData& data, IntervalDrivenSaveData& save)
        : BaseOriginData(data), BaseSaveData(save) {}

    const IntervalDrivenData& BaseOriginData;
    IntervalDrivenSaveData& BaseSaveData;

    IntervalState State() const { return _state; }
    /// Raised whenever the state was worked out, also when it is the same.
    Event<IntervalState> StateChanged;
    /// The stored start, or else the designed one; 0 without either.
    std::int64_t StartTime() const;

    /// Works the state out anew.
    virtual void SetState();
    /// The same, for one that is open and should not be any more. It announces nothing else.
    void CloseIfUnfit();
    /// Begins what was only kept from players of a lower level.
    void OnLevelUp();
    /// Stores that start, in Unix seconds, whatever the design data waits for.
    void StartAt(std::int64_t time);
    /// Credits what the player has reached already, and starts the window when that is enough.
    void CheckAutoComplete();
    /// Tells which event has brought it forward. Only offers keep that.
    virtual void SetStartEventParams(const OfferStartParams&) {}
    void RemoveTimer();

    /// A window with this designed time is over.
    static bool IsPassedByTime(std::int64_t startTime, int duration);
    static bool RunsInThisWorld(const StartParamsData& params);
    /// What no event starts is kept from new players.
    virtual bool MinLevelCondition() const;
    /// What ties a record to its item. A family that needs more than the id hides both.
    static bool IsRecordOf(const IntervalDrivenSaveData& record, const IntervalDrivenData& item) {
        return record.Id() == item.Id;
    }
    static void MakeRecordOf(IntervalDrivenSaveData& record, const IntervalDrivenData& item) { record.SetId(item.Id); }

protected:
    void Assign(IntervalState state);
    /// Whether it should be open now, from which `SetState` works out the state. Others ask for `State`.
    virtual bool IsCurrent() const;

private:
    void RefreshTimer();

    IntervalState _state = IntervalState::Current;
    bool _hasTimer = false;
};

/// A time window that knows its feature's own classes of design item and record.
template <class TData, class TSave>
class IntervalStateOf : public IntervalStateData {
public:
    using Data = TData;
    using Save = TSave;
    IntervalStateOf(const TData& data, TSave& save) : IntervalStateData(data, save), OriginData(data), SaveData(save) {}

    const TData& OriginData;
    TSave& SaveData;
};
