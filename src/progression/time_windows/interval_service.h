#pragma once
#include <algorithm>
#include <list>
#include <memory>
#include <ranges>
#include <vector>

#include "progression/time_windows/interval_state_data.h"

class EventData;

/// Base of the services that each run one family of time windows, such as offers or timed gifts. Keeps the windows'
/// states from one load to the next, and passes events on to windows that wait for their start. Features derive from
/// `IntervalService`.
class IIntervalDrivenService : public Watched {
public:
    /// What differs between the families of time windows (offers, timed gifts and others).
    struct Options {
        bool CreditsProgress = true;      // `CheckAutoComplete` when the world is loaded
        bool DropsAllThatPassed = false;  // also drops windows that an event could start again
        bool KeepsRecordsOfDropped = false;
        bool KeepsAllThatPassed = false;  // for windows that begin anew by a rule of their own
    };

    /// Builds the states of the time windows and begins to listen to events.
    virtual void Initialize() = 0;
    /// Stops listening to events and forgets the states of the time windows. Their saved records stay.
    virtual void CleanUp();

protected:
    explicit IIntervalDrivenService(Options options) : _options(options) {}

    bool IsDropped(const IntervalDrivenData& item) const;
    void Add(std::unique_ptr<IntervalStateData> state);
    virtual void Subscribe();
    virtual void UnSubscribe();
    virtual void HandleEvent(const EventData& event);
    virtual bool CalculateIntervalStartCondition(const IntervalDrivenSaveData& saveData,
                                                 const EventParams& eventParams) const;
    /// Whether a time window, such as an offer's, may begin now that the player has done what starts it. If not, this
    /// is asked again at each load and at each event that counts for it.
    virtual bool HasRoomFor(const IntervalStateData&) const { return true; }

    const Options _options;
    std::vector<std::unique_ptr<IntervalStateData>> _states;

private:
    bool IsWaitingForRoom(const IntervalStateData& state) const;
    void BeginWaiting();

    Subscription _events = 0, _afterLoad = 0;
};

/// One family of time windows. `TState` is the class of its states, an `IntervalStateOf`:
///
///     class AnnexService : public IntervalService<AnnexStateData> { ... };
///     service.SetDependency(model->AnnexCollection(), SaveContainer.AnnexData, [this] { OnSaveChange(); });
///     service.Initialize();
///     for (AnnexStateData& annex : service.States()) ...
template <class TState>
class IntervalService : public IIntervalDrivenService {
public:
    using TData = typename TState::Data;
    using TSave = typename TState::Save;

    explicit IntervalService(Options options = {}) : IIntervalDrivenService(options) {}

    /// Names the design items and the saved records of this family of time windows. Both lists have to stay as they are
    /// until `CleanUp`: the states point into them.
    void SetDependency(const std::vector<TData>& data, std::vector<TSave>& saveContainer,
                       std::function<void()> onSaveValueChange) {
        _data = &data;
        _saveContainer = &saveContainer;
        _onSaveValueChange = std::move(onSaveValueChange);
    }

    void Initialize() override {
        for (const TData& item : *_data)
            if (Belongs(item)) IsDropped(item) ? DropRecord(item) : EnsureRecord(item);
        for (TSave& record : *_saveContainer) record.ValueChange = _onSaveValueChange;
        for (const TData& item : *_data)
            if (Belongs(item) && !IsDropped(item)) AddState(item, *FindRecord(item));
        Subscribe();
    }

    /// The time windows of this family, in the order of the design data.
    auto States() const {
        return _states |
               std::views::transform([](const auto& state) -> TState& { return static_cast<TState&>(*state); });
    }
    /// The state of the time window with this id; null when there is none.
    TState* GetById(int id) const {
        for (TState& state : States())
            if (state.OriginData.Id == id) return &state;
        return nullptr;
    }

    /// Makes the states of the time windows from what is stored. Unlike `States`, this also works in a friend's world,
    /// where nothing follows the windows' time.
    std::vector<std::unique_ptr<TState>> Stored() const {
        std::vector<std::unique_ptr<TState>> stored;
        if (!_data) return stored;  // there is no design data
        for (const TData& item : *_data)
            if (const auto record = FindRecord(item);
                Belongs(item) && !IsDropped(item) && record != _saveContainer->end())
                stored.push_back(std::make_unique<TState>(item, *record));
        return stored;
    }

protected:
    /// Whether a design item belongs to this family of time windows, for families that share a list of items.
    virtual bool Belongs(const TData&) const { return true; }
    /// Called whenever a time window's state was worked out. At the first call `States` does not have the window yet.
    virtual void OnStateChanged(TState&) {}

    template <class Condition>
    std::vector<TState*> Where(Condition holds) const {
        std::vector<TState*> found;
        for (TState& state : States())
            if (holds(state)) found.push_back(&state);
        return found;
    }
    /// For developers: adds an unsaved time window, which lasts until the next load. The caller has to keep `item` for
    /// so long.
    void AddUnsaved(const TData& item) {
        _unsavedRecords.emplace_back().SetId(item.Id);
        AddState(item, _unsavedRecords.back());
    }

private:
    void AddState(const TData& item, TSave& record) {
        auto state = std::make_unique<TState>(item, record);
        state->StateChanged.Subscribe([this, made = state.get()](IntervalState) { OnStateChanged(*made); });
        Add(std::move(state));
    }
    auto FindRecord(const TData& item) const {
        const auto isItsRecord = [&](const TSave& record) { return TState::IsRecordOf(record, item); };
        return std::ranges::find_if(*_saveContainer, isItsRecord);
    }
    void EnsureRecord(const TData& item) {
        if (FindRecord(item) != _saveContainer->end()) return;
        TState::MakeRecordOf(_saveContainer->emplace_back(), item);
        _onSaveValueChange();
    }
    void DropRecord(const TData& item) {
        const auto record = FindRecord(item);
        if (record == _saveContainer->end() || _options.KeepsRecordsOfDropped) return;
        _saveContainer->erase(record);
        _onSaveValueChange();
    }

    const std::vector<TData>* _data = nullptr;
    std::vector<TSave>* _saveContainer = nullptr;
    std::list<TSave> _unsavedRecords;
    std::function<void()> _onSaveValueChange;
};
