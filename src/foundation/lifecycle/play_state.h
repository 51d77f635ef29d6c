#pragma once
#include <functional>
#include <string>

#include "engine/core/current.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/scene/one_time_event.h"

/// What all of the game may ask about the moment: is the world loaded, and for what, does a tutorial run, is the player
/// a guest. The entry point is it as long as the game runs; tests of single managers make their own.
///
///     PlayState::OnWorldLoaded().Subscribe(this, [this] { Refresh(); });      // once, at the end of this load
///     PlayState::WhenWorldLoaded(this, [this] { Refresh(); });                // at once when the player is playing
class PlayState : public Current<PlayState> {
public:
    PlayState() = default;

    /// True while the player can play. Otherwise the game loads.
    static bool IsWorldLoaded() { return Exists() && !IsLoading(); }
    /// The managers hold half of what they should, or what belongs to another save; also after a failed load.
    static bool IsLoading() { return CurrentGameState() != GameState::GameSession; }
    /// Back from a pause, and the server has not been heard yet. The player plays on meanwhile.
    static bool IsReturning() { return IsWorldLoaded() && Get()._isReturning; }
    /// What the load is for, or `GameSession` when none runs.
    static GameState CurrentGameState() { return Get()._gameState; }

    /// Raised once at the end of every load, just before `IsWorldLoaded`, and of every return from a pause, when the
    /// server has been heard or does not answer.
    static OneTimeEvent& OnWorldLoaded() { return Get()._onWorldLoaded; }
    /// Now if the player can play, or else when he can: after all that `OnWorldLoaded` brings.
    static void WhenWorldLoaded(std::function<void()> action);
    static void WhenWorldLoaded(const Watched* owner, std::function<void()> action);
    /// Nothing that this owner still waits to do is done.
    static void ForgetWhenWorldLoaded(const Watched* owner) { Get()._onPlaying.Unsubscribe(owner); }

    // ---- of the tutorials. Before their manager is there, none runs and none is left.
    static bool IsTutorialActive() { return Exists() && Get().Tutorial.IsActive && Get().Tutorial.IsActive(); }
    static bool IsMainTutorialComplete() {
        return !Exists() || !Get().Tutorial.IsMainComplete || Get().Tutorial.IsMainComplete();
    }

    static bool IsVisitingFriend() { return Exists() && !Get().Host.empty(); }
    /// Designers may move and remove everything.
    static bool AdministrationModeEnabled() { return Get().IsAdministrationMode; }
    /// What is in memory may be written.
    static bool CanSave() { return !IsLoading() && !Get()._isSaveGone; }

    // ---- told by those who know
    void SetLoading(GameState reason) { _gameState = reason; }
    void SetReturning(bool isReturning) { _isReturning = isReturning; }
    void SetPlaying() {
        _gameState = GameState::GameSession;
        _isReturning = false;
        _onPlaying.Raise();
    }
    /// The stored save was wiped: the game ends without writing what it still has in memory.
    void SetSaveGone() { _isSaveGone = true; }

    struct {
        bool (*IsActive)();
        bool (*IsMainComplete)();
    } Tutorial{};
    std::string Host;  // the id of the friend whose world it is; empty at home
    bool IsAdministrationMode = false;
    /// The next load of the manager with this name fails, so that drives see what the player sees then.
    std::string FailingManager;

private:
    OneTimeEvent _onWorldLoaded, _onPlaying;
    GameState _gameState = GameState::LoadingFromStart;
    bool _isReturning = false, _isSaveGone = false;
};
