#include "tutorial/tutorial_manager.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/lifecycle/doorkeeper.h"
#include "foundation/lifecycle/loading_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "gamedata/presentation/main_interface_data_model.h"
#include "legacy/tutorial_v2/main_tutorial_v2.h"
#include "save/save_system.h"
#include "server/configuration/app_config_root.h"
#include "tutorial/engine/dead_end.h"
#include "tutorial/engine/window_guard.h"
#include "tutorial/main/main_tutorial.h"
#include "tutorial/mini/mini_tutorials.h"
#include "ui/framework/ui_system.h"
#include "units/parts/units_look.h"

namespace {
template <class... T>
std::vector<std::unique_ptr<ITutorialTimeline>> MakeTimelines() {
    std::vector<std::unique_ptr<ITutorialTimeline>> timelines;
    (timelines.push_back(std::make_unique<T>()), ...);
    return timelines;
}

/// Of the player's account, whose manager loads later.
struct UnlockedElements {
    OrderedMap<MainInterfaceElement, bool> States;
    static void Describe(Fields<UnlockedElements>& f) {
        f("MainInterfaceElementsState", &UnlockedElements::States, RowsOrObject);
    }
};

/// A second witness, for a record that can be read but is wrong: only the main tutorial's end unlocks this element.
bool HasInterfaceOfOwnCity() {
    const std::string account = SaveKeys::User("UserManager");
    UnlockedElements elements;
    try {
        if (SaveSystem::Has(account)) FromJson(SaveSystem::ReadText(account), elements);
    } catch (const JsonError&) {
        return false;  // its own manager reports that
    }
    return elements.States.Get(MainInterfaceElement::RewardOnTimer);
}

/// A city that is older than the tutorial, or whose record of it was lost, must not be taken for a beginner's: the next
/// step of the load would replace it. The buildings are no witness, since they may be lost too; a beginner has a record
/// as soon as there is a version.
bool IsCityWithoutRecord(const TutorialManagerSave& record) {
    return HasInterfaceOfOwnCity() ||
           (SaveSystem::Has("SaveVersion") && !record.Collection.Contains(std::string(TutorialNames::Main)));
}
}  // namespace

TutorialManager::TutorialManager() = default;
TutorialManager::~TutorialManager() = default;

// ---- questions

ITutorialTimeline* TutorialManager::Timeline() {
    if (!Instance()) return nullptr;
    return Instance()->_current ? Instance()->_current : Pretend().Timeline.get();
}

int TutorialManager::StateIndex() {
    return Timeline() ? Timeline()->StateIndex() : 0;
}

bool TutorialManager::AreWorkersStaged() {
    constexpr int LastStagedStep = 35;
    return !IsMainTutorialComplete() && StateIndex() <= LastStagedStep;
}
bool TutorialManager::IsMainTutorialComplete() {
    return !Instance() || (!Pretend().IsMainIncomplete && TutorialIsComplete(TutorialNames::Main));
}

TutorialFocusV2* TutorialManager::TutorialFocus() {
    return UISystem::TutorialFocus();
}

ITutorialTimeline* TutorialManager::Find(std::string_view name) {
    if (Instance())
        for (const auto& timeline : Instance()->_timelines)
            if (timeline->GetName() == name) return timeline.get();
    return nullptr;
}

bool TutorialManager::TutorialStartCondition(std::string_view name) {
    const ITutorialTimeline* timeline = Find(name);
    return timeline && timeline->IsStartConditionPassed();
}

/// From the record, which also answers between two loads.
bool TutorialManager::TutorialIsComplete(std::string_view name) {
    if (Instance())
        for (const auto& [key, save] : Instance()->SaveContainer.Collection)
            if (key == name) return save.IsTutorialCompleted;
    return false;
}

bool TutorialManager::TryStartTimeline(std::string_view name) {
    if (!TutorialStartCondition(name)) return false;
    (Instance()->_current = Find(name))->Start();
    return true;
}

void TutorialManager::SendFirstStartStatistics(TutorialMainStateV3 state) {
    EventListener::OnDataUpdate(TutorialEventData(state));
    if (state != TutorialMainStateV3::TutorialStart) return;
    LoadingManager::OnIncrementProgress().Subscribe(&*Instance(), [](const LoadingStage& stage) {
        if (!IsMainTutorialComplete() && stage.LoadingSourceId >= LoadingStageType::LoadAssetBundlesStartup)
            SendFirstStartStatistics(TutorialMainStateV3(int(stage.LoadingSourceId) - 1));
    });
}

// ---- loading

Routine TutorialManager::Load(GameState) {
    Initialize(this);
    PlayState::Get().Tutorial = {IsTutorialActive, IsMainTutorialComplete};
    _timelines = MakeTimelines<TutorialTimeLineV3Controller, TutorialEditMode, MinitutorSocial, TutorialTransitionMap,
                               TutorialPort>();
    if (AppConfigRoot::Get().IsOlderTutorial) _timelines.front() = std::make_unique<TutorialTimeLineV2Controller>();
    PrepareRecord();
    const auto onStart = [this](ITutorialTimeline& timeline) {
        _current = &timeline;
        Save();
        _routines.Start(DeadEnd::WatchFor(&timeline));
        if (_guard) _guard->MindOpenWindows();
    };
    const auto onComplete = [this] {
        Save();
        _current = nullptr;
        if (UnitsLook::Exists()) UnitsLook::Get().RefreshBubbles();  // the steps have held some back
    };
    for (const auto& timeline : _timelines) {
        timeline->SetDependency(SaveContainer.Collection[std::string(timeline->GetName())], onStart, onComplete);
        timeline->Initialize();
        if (!_current && timeline->RunOnStart() && !timeline->IsCompleted()) _current = timeline.get();
    }
    _afterLoad = PlayState::OnWorldLoaded().Subscribe(this, [this] { OnWorldLoaded(); });
    co_return;
}

/// Makes all entries before any timeline points at its own.
void TutorialManager::PrepareRecord() {
    const bool skipsMain = !Doorkeeper::LetsIn(Unasked::MainTutorial) || IsCityWithoutRecord(SaveContainer);
    const bool skipsSmall = !Doorkeeper::LetsIn(Unasked::SmallTutorial);
    for (const auto& timeline : _timelines) {
        TutorialSaveData& save = SaveContainer.Collection[std::string(timeline->GetName())];
        if (timeline->GetName() == TutorialNames::Main ? skipsMain : skipsSmall) save.IsTutorialCompleted = true;
    }
}

void TutorialManager::OnWorldLoaded() {
    Save();  // what the load has mended has to reach the server too
    _guard = std::make_unique<WindowGuard>();
    if (_current) {
        _routines.Start(StartInCity());
    } else {
        // Also for those who were never led through it. The user's manager hears of the load's end later than this one.
        UserManager::MainUi().Initialize();
        TutorialTimeLineV3Controller::UnlockInterface();
    }
}

/// After the privacy terms, and whatever else greets the player.
Routine TutorialManager::StartInCity() {
    co_await NextFrame();
    WindowGuard::CloseStepWindows();
    co_await Until(WindowGuard::IsCityFree);
    if (_current && !_current->IsInProgress()) _current->Start();
}

void TutorialManager::Unload(GameState) {
    PlayState::OnWorldLoaded().Unsubscribe(_afterLoad);
    const bool wasGuiding = _current && _current->IsInProgress();
    _routines.StopAll();
    _current = nullptr;
    _timelines.clear();  // with their waits and timers
    _guard.reset();
    if (!wasGuiding) return;
    TutorialSteps::ClearMessage();
    TutorialSteps::CleanUp();
}
