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

/// Starts the game: it stands in the first scene, owns all managers, and runs every load from the first one to the
/// journey into another world. What goes wrong in a load ends in its `ExceptionHandler`. Whoever only asks whether the
/// world is loaded includes `PlayState`.
///
///     co_await EntryPoint::StartProcess(Download());                           // a guarded step of a load
class EntryPoint : public HiddenSingleton<EntryPoint>, public PlayState {
public:
    EntryPoint();
    ~EntryPoint() override;

    /// In the order of their creation.
    static std::vector<std::string> ManagerNames();
    /// Keeps one map editor of the scene, which begins when the world has been loaded.
    static void DetectMapOperation();

    // ---- guarded steps
    /// `co_await EntryPoint::StartProcess(step)` runs a step to its end. A failure shows its window and ends everything
    /// that runs on the entry point: the whole load, with who waits here. Others go on, and read Stopped.
    static RunWait StartProcess(Routine step);
    /// What guarded steps do with their failure. Nothing happens without one.
    static void ExceptionHandler(std::exception_ptr exception);

    // ---- loads
    /// The player's save was replaced: everything is loaded anew behind the loading screen.
    static Routine ReloadWithNewSave();
    /// The same for a save that `arrival` has still to bring, when nobody can play in the old one any more.
    static Routine ReloadWithNewSave(Routine arrival);
    /// The same inside the first load.
    static Routine ReloadManagersWithNewSave();
    /// The loading screen comes before its load, while the server is asked whether the player can go there.
    static Routine AnnounceLoad(GameState state, WorldName next);
    /// He cannot, and stays.
    static void CallOffLoad();
    /// A friend's save has been put in place of the player's.
    static Routine LoadFromFriendSave();
    /// A journey to another world of the player, or home from a friend.
    static Routine LoadNewWorld(WorldName world);
    /// Loads the current world anew, without the loading screen.
    static Routine ReloadUnits();
    template <class T>
    static Routine ReloadManager() {
        return ReloadManager(TypeOfManager<T>());
    }

    // ---- saving
    /// Writes the records of every manager, or of one. Nothing happens during a reload or after a failed load, when
    /// managers hold what belongs to another save.
    static void SaveManagerToPrefs();
    static void SaveManagerToPrefs(const ManagerType& type);
    /// Sets aside what cannot be read of the stored save, also for managers that are not made yet.
    static void CheckAllRecords();
    /// The keys of all records that managers store and a server may see, whether they are there or not.
    static std::vector<std::string> RecordKeys();
    /// What the server gets of the save: its parts overlap. `PickUpSaveDataOfManager`: the player's record of one
    /// manager.
    static SaveSystem::Changed PickupAllSaveData();
    static SaveTexts PickUpSaveDataOfManager(const ManagerType& type);
    /// Saves, and tells the server without waiting for it.
    static void ForceSyncToServer();
    /// The server does not answer: until the next load nothing is sent. The device goes on saving.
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
