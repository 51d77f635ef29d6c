#pragma once
#include "engine/scene/routine.h"
#include "foundation/lifecycle/manager_type.h"

/// Keeps the game's state safe while it is played: every few seconds it writes the records of managers that do not save
/// them by themselves, in case of a crash, and every minute it tells the server what has changed.
class AutoSave {
public:
    static constexpr double AutoSaveInterval = 15, SyncInterval = 60;

    explicit AutoSave(Managers& managers) : _managers(managers) {}

    /// Begins the regular saving, once a world has been loaded.
    void Start();
    /// Ends the regular saving, before another load. A sync that is under way goes on to its end.
    void Stop() { _process.Stop(); }
    /// Stops the regular syncs with the server until the next `Start`, or until the player leaves. The device goes on
    /// saving.
    void StopSending() { _isSending = false; }

    /// Saves all managers at once, as when the game is about to leave the screen. A record that cannot be written does
    /// not stop the others.
    void ForceAutoSave();
    /// Sends the latest changes to the server, as soon as there is a network.
    Routine SyncProcess();
    /// Sends the save when the player leaves the game, even if the last syncs were lost: there may be a network again,
    /// and without these changes the player's other device would begin with an older city.
    void SendBeforeLeaving();
    void OnReturn();
    /// True when the last sync has reached the server.
    bool IsSynced() const { return _isSynced; }

private:
    Routine Process();

    Managers& _managers;
    RoutineHandle _process, _sync, _lastWords;
    bool _isSending = true, _isSynced = false;
    double _syncTimer = 0;  // seconds since the last sync; goes on over loads and tutorials
};

/// Notes every few seconds that the player is still here, so that a session has an end even if the game is killed.
/// Nothing starts this so far: sessions end when the game leaves the screen.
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
