#pragma once
#include "engine/core/event.h"
#include "gamedata/common/interval_driven_data.h"
#include "progression/time_windows/interval_driven_save_data.h"

struct OfferStartParams;

enum class IntervalState {
    Current,
    Done,    // over, or nothing can start it
    Future,  // its start lies ahead
    Event    // waits for the events that start it
};
inline auto Names(IntervalState) {
    using S = IntervalState;
    return EnumNames<S>{{"Current", S::Current}, {"Done", S::Done}, {"Future", S::Future}, {"Event", S::Event}};
}

/// One time window, such as the time in which an offer runs. Works out whether it is open from its design data, the
/// player's record, the clock, the world and the player's level. A timer brings the next change, so a window that waits
/// costs nothing. The object lasts until the next load: code that outlives it keeps a `Ref` or the id.
class IntervalStateData : public Watched {
public:
    IntervalStateData(const IntervalDrivenData& data, IntervalDrivenSaveData& save)
        : BaseOriginData(data), BaseSaveData(save) {}

    const IntervalDrivenData& BaseOriginData;
    IntervalDrivenSaveData& BaseSaveData;

    IntervalState State() const { return _state; }
    /// Raised whenever the time window's state was worked out, even if it is the same as before.
    Event<IntervalState> StateChanged;
    /// When the time window starts: the stored time, or else that of the design data; 0 without either.
    std::int64_t StartTime() const;

    /// Works out anew whether the time window is open.
    virtual void SetState();
    /// Closes the time window if it is open but should not be any more, and raises an event only then.
    void CloseIfUnfit();
    /// Called at each new level of the player: opens the time window if only their lower level has kept it closed.
    void OnLevelUp();
    /// Starts the time window at this time in Unix seconds, whatever events the design data waits for.
    void StartAt(std::int64_t time);
    /// Counts what the player has done already towards the start of the time window, and starts it when that is enough.
    void CheckAutoComplete();
    /// Tells an offer which event of the game has brought its start nearer. Time windows other than offers ignore it.
    virtual void SetStartEventParams(const OfferStartParams&) {}
    void RemoveTimer();

    static bool IsPassedByTime(std::int64_t startTime, int duration);
    static bool RunsInThisWorld(const StartParamsData& params);
    /// Whether the player's level is high enough for the offer or gift. Those that start without an event are kept from
    /// new players.
    virtual bool MinLevelCondition() const;
    /// Whether a saved record belongs to this item of the design data. Classes that need more than the id for that hide
    /// this function and `MakeRecordOf` with their own.
    static bool IsRecordOf(const IntervalDrivenSaveData& record, const IntervalDrivenData& item) {
        return record.Id() == item.Id;
    }
    static void MakeRecordOf(IntervalDrivenSaveData& record, const IntervalDrivenData& item) { record.SetId(item.Id); }

protected:
    void Assign(IntervalState state);
    /// Whether the time window should be open now, from which `SetState` works out the state. Other code asks for
    /// `State`.
    virtual bool IsCurrent() const;

private:
    void RefreshTimer();

    IntervalState _state = IntervalState::Current;
    bool _hasTimer = false;
};

/// Base of one feature's time windows, such as those of offers, with its own classes for design data and saved records.
template <class TData, class TSave>
class IntervalStateOf : public IntervalStateData {
public:
    using Data = TData;
    using Save = TSave;
    IntervalStateOf(const TData& data, TSave& save) : IntervalStateData(data, save), OriginData(data), SaveData(save) {}

    const TData& OriginData;
    TSave& SaveData;
};
