#pragma once
#include <exception>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "tutorial/engine/tutorial_steps.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"

/// A chapter of a tutorial: a table of states, with what each of them does. Other states are left to the next chapter,
/// which is linked behind this one.
template <class TState>
class LinkedTutorialTimeline {
public:
    struct Row {
        TState State;
        void (*Act)(TutorialSteps& steps);
        /// Seconds until a spotlight shows by itself what the player may tap in the interface.
        float AutoFocus = RaycastBlocker::UsualAutoFocus;
    };

    /// `sid` is the kind of building that the chapter's steps are about.
    explicit LinkedTutorialTimeline(std::vector<Row> rows, int sid = 0) : _rows(std::move(rows)), _steps(sid) {}

    /// Links a chapter behind this one, and returns the new one: `head.Link(a).Link(b)`.
    LinkedTutorialTimeline& Link(std::vector<Row> rows, int sid = 0) {
        return *(_next = std::make_unique<LinkedTutorialTimeline>(std::move(rows), sid));
    }
    void Handle(TState state) {
        for (const Row& row : _rows) {
            if (row.State != state) continue;
            UISystem::UiRaycastBlocker().AutoFocus = row.AutoFocus;
            return row.Act(_steps);
        }
        if (_next) _next->Handle(state);
    }
    /// Ends the waits and timers of this chapter and of all that are linked behind it.
    void StopWaiting() {
        _steps.StopWaiting();
        if (_next) _next->StopWaiting();
    }

private:
    std::vector<Row> _rows;
    TutorialSteps _steps;
    std::unique_ptr<LinkedTutorialTimeline> _next;
};

/// Base of all tutorials: keeps the state and the record, and hands each new state to the chain of chapters.
template <class TState>
class TutorialTimelineController : public ITutorialTimeline {
public:
    bool IsStarted() const final { return _save->IsTutorialStarted; }
    bool IsCompleted() const final { return _save->IsTutorialCompleted; }
    bool RunOnStart() const override { return false; }
    bool RestartOnFail() const override { return true; }
    bool IsStartConditionPassed() const final {
        // A tutorial whose stored checkpoint is its end does not begin again: it has nothing left to show, and would
        // never complete.
        const bool isOver = IsCompleted() || _save->ReachedState == EndState || (IsStarted() && !RestartOnFail());
        return !isOver && !TutorialManager::IsTutorialActive() && ImplementedStartCondition();
    }

    void SetDependency(TutorialSaveData& save, std::function<void(ITutorialTimeline&)> onStartCallback,
                       std::function<void()> onCompleteCallback) final {
        _save = &save;
        _onStartCallback = std::move(onStartCallback);
        _onCompleteCallback = std::move(onCompleteCallback);
    }

    void Start() final {
        _save->IsTutorialStarted = true;
        SetState(FirstState());
        if (!IsCompleted()) _onStartCallback(*this);
    }
    void NextStep() override { SetState(StateIndex() + 1); }
    void Complete() final {
        _save->IsTutorialCompleted = true;
        SetState(EndState);
        _onCompleteCallback();
    }
    int StateIndex() const final { return int(_state); }
    void SetScipTo(int state) final {
        _save->ReachedState = state;
        TutorialManager::Save();
    }

protected:
    using Chapter = LinkedTutorialTimeline<TState>;
    using Rows = std::vector<typename Chapter::Row>;

    virtual bool ImplementedStartCondition() const = 0;
    virtual int FirstState() const { return _save->ReachedState != 0 ? _save->ReachedState : 1; }
    virtual void SendStatistic(TState) const {}

    /// Makes the tutorial's first chapter, to which `Initialize` links the others.
    Chapter& BeginChain(Rows rows) { return *(_handlerChain = std::make_unique<Chapter>(std::move(rows))); }
    void SetState(int state) {
        _state = TState(state);
        SendStatistic(_state);
        if (!_handlerChain) return;
        _handlerChain->StopWaiting();
        try {
            _handlerChain->Handle(_state);
        } catch (const std::exception& e) {
            Log::Error("{}", e.what());
            if (state != EndState) Complete();  // nothing would lead on from a step that has failed
        }
    }

private:
    TutorialSaveData* _save = nullptr;
    std::function<void(ITutorialTimeline&)> _onStartCallback;
    std::function<void()> _onCompleteCallback;
    std::unique_ptr<Chapter> _handlerChain;
    TState _state{};
};
