#pragma once
#include <functional>
#include <string>

#include "engine/core/current.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/scene/one_time_event.h"

/// Tells all of the game what is going on: whether the world is loaded or why it is loading, whether a tutorial runs,
/// whether the player visits a friend. The entry point is the game's `PlayState`; tests of single managers make their
/// own.
///
///     PlayState::OnWorldLoaded().Subscribe(this, [this] { Refresh(); });      // once, at the end of this load
///     PlayState::WhenWorldLoaded(this, [this] { Refresh(); });                // at once when the player is playing
class PlayState : public Current<PlayState> {
public:
    PlayState() = default;

    /// True while the player can play.
    static bool IsWorldLoaded() { return Exists() && !IsLoading(); }
    /// True while the game loads, and after a failed load: managers may hold half of their data, or another save's.
    static bool IsLoading() { return CurrentGameState() != GameState::GameSession; }
    /// True after a pause until the server has answered. The player can play all the while.
    static bool IsReturning() { return IsWorldLoaded() && Get()._isReturning; }
    /// Why the game is loading, or `GameSession` when it is not.
    static GameState CurrentGameState() { return Get()._gameState; }

    /// Raised once at the end of every load, just before `IsWorldLoaded` becomes true, and after every pause, when the
    /// server has answered or failed to.
    static OneTimeEvent& OnWorldLoaded() { return Get()._onWorldLoaded; }
    /// Runs the action now if the player can play, or else as soon as they can: after everything that `OnWorldLoaded`
    /// sets off.
    static void WhenWorldLoaded(std::function<void()> action);
    static void WhenWorldLoaded(const Watched* owner, std::function<void()> action);
    /// Drops the actions of this owner that still wait for the world to be loaded.
    static void ForgetWhenWorldLoaded(const Watched* owner) { Get()._onPlaying.Unsubscribe(owner); }

    // ---- the tutorials. Before their manager exists, none is running and the main one counts as complete.
    static bool IsTutorialActive() { return Exists() && Get().Tutorial.IsActive && Get().Tutorial.IsActive(); }
    static bool IsMainTutorialComplete() {
        return !Exists() || !Get().Tutorial.IsMainComplete || Get().Tutorial.IsMainComplete();
    }

    static bool IsVisitingFriend() { return Exists() && !Get().Host.empty(); }
    /// True while designers may move and remove everything in the world.
    static bool AdministrationModeEnabled() { return Get().IsAdministrationMode; }
    /// True when managers may store their records: not during a load, nor after the save was wiped.
    static bool CanSave() { return !IsLoading() && !Get()._isSaveGone; }

    // ---- for the code that loads the game, pauses it and wipes its save
    void SetLoading(GameState reason) { _gameState = reason; }
    void SetReturning(bool isReturning) { _isReturning = isReturning; }
    void SetPlaying() {
        _gameState = GameState::GameSession;
        _isReturning = false;
        _onPlaying.Raise();
    }
    /// Notes that the stored save was wiped: the game ends without writing what it still has in memory.
    void SetSaveGone() { _isSaveGone = true; }

    struct {
        bool (*IsActive)();
        bool (*IsMainComplete)();
    } Tutorial{};
    std::string Host;  // the id of the friend whose world the player visits; empty at home
    bool IsAdministrationMode = false;
    /// The name of a manager whose next load fails on purpose, so that drives (scripted runs) see what players would
    /// see.
    std::string FailingManager;

private:
    OneTimeEvent _onWorldLoaded, _onPlaying;
    GameState _gameState = GameState::LoadingFromStart;
    bool _isReturning = false, _isSaveGone = false;
};
