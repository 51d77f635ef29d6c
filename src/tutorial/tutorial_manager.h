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

/// The stored progress of all tutorials, by their save names.
class TutorialManagerSave final : public SaveRecord<TutorialManagerSave> {
public:
    OrderedMap<std::string, TutorialSaveData> Collection;

    std::string GetSaveKey() const override { return SaveKeys::User("TutorialManager"); }
    static void Describe(auto& f) { f("Collection", &TutorialManagerSave::Collection, RowsOrObject); }
};

/// Directs the tutorials: the main one begins by itself in a new player's city, the small ones when the feature that
/// they explain asks for them. Only one tutorial runs at a time, and much of the game waits for its end.
class TutorialManager final : public SingleSavableRepresentative<TutorialManager, TutorialManagerSave>,
                              public IManager {
public:
    TutorialManager();
    ~TutorialManager() override;

    /// The running tutorial, or null. The main tutorial counts as running from the loading screen on.
    static ITutorialTimeline* Timeline();
    static bool IsTutorialActive() { return Timeline(); }
    /// The running tutorial's state; 0 without one.
    static int StateIndex();
    static bool IsMainTutorialComplete();
    /// True while all counters show a new town's four workers as free: the main tutorial's first steps send workers out
    /// before it explains them.
    static bool AreWorkersStaged();
    static constexpr int StagedWorkers = 4;
    static TutorialFocusV2* TutorialFocus();

    // ---- tutorials by save name
    static bool TutorialStartCondition(std::string_view name);
    static bool TryStartTimeline(std::string_view name);
    static bool TutorialIsComplete(std::string_view name);

    /// Reports to the event bus how far a new player's first start has come. After `TutorialStart` the stages of the
    /// load report themselves.
    static void SendFirstStartStatistics(TutorialMainStateV3 state);
    static void Save() { Instance()->SaveData(); }

    /// What test scripts make the game believe about tutorials, to see how a feature behaves during one.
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

    std::vector<std::unique_ptr<ITutorialTimeline>> _timelines;  // the main tutorial first
    ITutorialTimeline* _current = nullptr;
    std::unique_ptr<WindowGuard> _guard;
    Pretence _pretence;
    Subscription _afterLoad = 0;
    RoutineHost _routines;
};
