#pragma once
#include <exception>
#include <memory>
#include <string>
#include <vector>

#include "foundation/lifecycle/manager_type.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/scene/singletons.h"
#include "gamedata/world_name.h"
#include "save/save_system.h"

/// Starts the game: stands in the first scene, owns all managers, and runs every load, journeys into other worlds
/// included. What goes wrong in a load ends in `ExceptionHandler`. Code that only asks whether the world is loaded
/// includes `PlayState` instead.
///
///     co_await EntryPoint::StartProcess(Download());                           // a guarded step of a load
class EntryPoint : public HiddenSingleton<EntryPoint>, public PlayState {
public:
    EntryPoint();
    ~EntryPoint() override;

    /// The names of all managers, in the order of their creation.
    static std::vector<std::string> ManagerNames();
    /// Keeps only one map editor in the scene, which begins when the world has been loaded.
    static void DetectMapOperation();

    // ---- guarded steps
    /// `co_await EntryPoint::StartProcess(step)` runs a step of a load to its end. If the step fails, the player sees
    /// an error, and everything that runs on the entry point ends: the whole load, and the routine that waits for the
    /// step if it runs there too. A routine elsewhere goes on, and reads `Stopped` as the step's end.
    static RunWait StartProcess(Routine step);
    /// Handles the failure of a step of a load: ends the load and shows the error. Does nothing without an exception.
    static void ExceptionHandler(std::exception_ptr exception);

    // ---- loads
    /// Loads everything anew behind the loading screen, after the player's save was replaced.
    static Routine ReloadWithNewSave();
    /// Loads everything anew with a save that `arrival` has still to bring, once nobody can play in the old save any
    /// more.
    static Routine ReloadWithNewSave(Routine arrival);
    /// Loads the managers anew during the first load, after the player's save was replaced.
    static Routine ReloadManagersWithNewSave();
    /// Shows the loading screen before a load begins, while the server is asked whether the player can go to the other
    /// city.
    static Routine AnnounceLoad(GameState state, WorldName next);
    /// Takes the loading screen of `AnnounceLoad` away again when the player has to stay.
    static void CallOffLoad();
    /// Loads a friend's city, whose save has replaced the player's.
    static Routine LoadFromFriendSave();
    /// Takes the player to another one of their worlds, or home from a friend.
    static Routine LoadNewWorld(WorldName world);
    /// Loads the current world anew, without the loading screen.
    static Routine ReloadUnits();
    template <class T>
    static Routine ReloadManager() {
        return ReloadManager(TypeOfManager<T>());
    }

    // ---- saving
    /// Writes the records of every manager, or of the given one. Without one, does nothing during a reload or after a
    /// failed load, when managers may hold what belongs to another save.
    static void SaveManagerToPrefs();
    static void SaveManagerToPrefs(const ManagerType& type);
    /// Checks the stored records, and sets unreadable ones aside, also for managers that are not made yet.
    static void CheckAllRecords();
    /// The keys of all records that managers store and a server may see, whether they exist or not.
    static std::vector<std::string> RecordKeys();
    /// Returns the save as the server gets it: the player's records, and those of all worlds. One record may be in both
    /// parts. `PickUpSaveDataOfManager` returns only the player's record of one manager.
    static SaveSystem::Changed PickupAllSaveData();
    static SaveTexts PickUpSaveDataOfManager(const ManagerType& type);
    /// Saves the game, and sends the changes to the server without waiting for it.
    static void ForceSyncToServer();
    /// Stops the regular syncs until the next load, since the server does not answer. The device goes on saving.
    static void StopAutoSave();

protected:
    void OnStart() override;
    void OnPause(bool isPaused) override;
    void OnFocus(bool hasFocus) override;
    void OnQuit() override;

private:
    struct Game;

    RoutineHandle BeginLoad(GameState state, Routine preload, Routine load);
    RoutineHandle BeginReload(GameState state, WorldName world);
    Routine LoadingHandler(GameState state, Routine preload, Routine load);
    Routine StartIntroLoadingProcess();
    static Routine ReloadManager(const ManagerType& type);
    static Routine LeaveWorld(GameState state, WorldName next);
    Routine ShowEarlyFailure(std::exception_ptr exception);

    void WatchStore();
    void ApplicationPauseQuitFromApp(bool isQuitting);
    Routine ApplicationPauseReturnedToApp();

    std::unique_ptr<Game> _game;
};
