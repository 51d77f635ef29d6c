#pragma once
#include "engine/scene/routine.h"
#include "foundation/lifecycle/manager_type.h"

/// Keeps the game's state safe while it is played: every few seconds it writes the records of managers that do not ask
/// for it themselves, so that a crash costs the player little, and every minute it tells the server what has changed.
class AutoSave {
public:
    static constexpr double AutoSaveInterval = 15, SyncInterval = 60;

    explicit AutoSave(Managers& managers) : _managers(managers) {}

    /// A world has been loaded.
    void Start();
    /// Another load begins. A sync that is under way goes to its end.
    void Stop() { _process.Stop(); }
    /// Only the device saves from now on, until the next `Start`, or until the player leaves.
    void StopSending() { _isSending = false; }

    /// All at once: the game is about to leave the screen. One record that cannot be written does not stop the others.
    void ForceAutoSave();
    /// Brings the server up to date, as soon as there is a network.
    Routine SyncProcess();
    /// Also when the last syncs were lost: the line may be back, and his other device would begin without all that.
    void SendBeforeLeaving();
    void OnReturn();
    /// The last sync has got there.
    bool IsSynced() const { return _isSynced; }

private:
    Routine Process();

    Managers& _managers;
    RoutineHandle _process, _sync, _lastWords;
    bool _isSending = true, _isSynced = false;
    double _syncTimer = 0;  // since the last sync; goes on over loads and tutorials
};

/// Notes every few seconds that the player is still here, so that the visit of a game that is killed has an end too.
/// Nobody starts it so far: visits end when the game leaves the screen.
class AutoSaveProcess {
public:
    explicit AutoSaveProcess(RoutineHost& host) : _host(host) {}
    AutoSaveProcess(const AutoSaveProcess&) = delete;
    ~AutoSaveProcess() { Stop(); }
    void Start();
    void Stop() { _process.Stop(); }

    unsigned Frequency = 15;  // seconds between two notes; 0 makes none

private:
    Routine Process();

    RoutineHost& _host;
    RoutineHandle _process;
};
