#pragma once
#include <memory>
#include <string_view>
#include <vector>

#include "foundation/lifecycle/manager.h"
#include "save/savable.h"
#include "tutorial/tutorial_timeline.h"

class TutorialFocusV2;
class WindowGuard;
enum class TutorialMainStateV3;

/// The progress of all tutorials, by their save names.
class TutorialManagerSave final : public SaveRecord<TutorialManagerSave> {
public:
    OrderedMap<std::string, TutorialSaveData> Collection;

    std::string GetSaveKey() const override { return SaveKeys::User("TutorialManager"); }
    static void Describe(auto& f) { f("Collection", &TutorialManagerSave::Collection, RowsOrObject); }
};

/// Directs the tutorials: the main one begins by itself in a new player's city, the small ones when their feature asks.
/// At most one runs, and meanwhile much of the game waits.
class TutorialManager final : public SingleSavableRepresentative<TutorialManager, TutorialManagerSave>,
                              public IManager {
public:
    TutorialManager();
    ~TutorialManager() override;

    /// Null while none runs. The main one is current from the loading screen on, before it has started.
    static ITutorialTimeline* Timeline();
    static bool IsTutorialActive() { return Timeline(); }
    /// Of the current one; 0 without one.
    static int StateIndex();
    static bool IsMainTutorialComplete();
    /// The main tutorial's first steps send workers out before it explains them: until then all counters show the four
    /// that a new town has as free.
    static bool AreWorkersStaged();
    static constexpr int StagedWorkers = 4;
    static TutorialFocusV2* TutorialFocus();

    // ---- by save name
    static bool TutorialStartCondition(std::string_view name);
    static bool TryStartTimeline(std::string_view name);
    static bool TutorialIsComplete(std::string_view name);

    /// Tells the bus how far a first start has come; after `TutorialStart` the stages of the load follow by themselves.
    static void SendFirstStartStatistics(TutorialMainStateV3 state);
    static void Save() { Instance()->SaveData(); }

    /// What drives make the game believe, to see how a feature behaves during a tutorial.
    struct Pretence {
        std::unique_ptr<ITutorialTimeline> Timeline;
        bool IsMainIncomplete = false;
    };
    static Pretence& Pretend() { return Instance()->_pretence; }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;
    bool IsNeedSaveAuto() const override { return false; }

private:
    static ITutorialTimeline* Find(std::string_view name);
    void PrepareRecord();
    void OnWorldLoaded();
    Routine StartInCity();

    std::vector<std::unique_ptr<ITutorialTimeline>> _timelines;  // the main one first
    ITutorialTimeline* _current = nullptr;
    std::unique_ptr<WindowGuard> _guard;
    Pretence _pretence;
    Subscription _afterLoad = 0;
    RoutineHost _routines;
};
