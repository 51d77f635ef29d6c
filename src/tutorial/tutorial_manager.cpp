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

/// The unlocked parts of the main screen, read from the saved record of the player's account, whose manager loads
/// later.
struct UnlockedElements {
    OrderedMap<MainInterfaceElement, bool> States;
    static void Describe(Fields<UnlockedElements>& f) {
        f("MainInterfaceElementsState", &UnlockedElements::States, RowsOrObject);
    }
};

/// True when the player has a part of the main screen that only the end of the main tutorial unlocks: a check on the
/// tutorials' own record, which may be readable but wrong.
bool HasInterfaceOfOwnCity() {
    const std::string account = SaveKeys::User("UserManager");
    UnlockedElements elements;
    try {
        if (SaveSystem::Has(account)) FromJson(SaveSystem::ReadText(account), elements);
    } catch (const JsonError&) {
        return false;  // the account's own manager reports a broken record
    }
    return elements.States.Get(MainInterfaceElement::RewardOnTimer);
}

/// True for a city that is older than the main tutorial, or whose record of the tutorial was lost. Such a city must not
/// be taken for a beginner's, which the next step of the load would replace. Its buildings prove nothing, since they
/// may be lost too; but a beginner's save has a record of the tutorial as soon as it has a version.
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

/// Returns whether a tutorial is completed, by the saved record, which is there between two loads of the game, too.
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
        if (UnitsLook::Exists()) UnitsLook::Get().RefreshBubbles();  // the tutorial's steps have held some bubbles back
    };
    for (const auto& timeline : _timelines) {
        timeline->SetDependency(SaveContainer.Collection[std::string(timeline->GetName())], onStart, onComplete);
        timeline->Initialize();
        if (!_current && timeline->RunOnStart() && !timeline->IsCompleted()) _current = timeline.get();
    }
    _afterLoad = PlayState::OnWorldLoaded().Subscribe(this, [this] { OnWorldLoaded(); });
    co_return;
}

/// Makes the saved entries of all tutorials before any tutorial points at its own, since a further entry may move the
/// others in memory.
void TutorialManager::PrepareRecord() {
    const bool skipsMain = !Doorkeeper::LetsIn(Unasked::MainTutorial) || IsCityWithoutRecord(SaveContainer);
    const bool skipsSmall = !Doorkeeper::LetsIn(Unasked::SmallTutorial);
    for (const auto& timeline : _timelines) {
        TutorialSaveData& save = SaveContainer.Collection[std::string(timeline->GetName())];
        if (timeline->GetName() == TutorialNames::Main ? skipsMain : skipsSmall) save.IsTutorialCompleted = true;
    }
}

void TutorialManager::OnWorldLoaded() {
    Save();  // what the load has mended in the tutorials' record has to reach the server too
    _guard = std::make_unique<WindowGuard>();
    if (_current) {
        _routines.Start(StartInCity());
    } else {
        // Unlocks the main screen also for players who never did the main tutorial. `MainUi` is initialized first,
        // since the user's manager would only do so at the load's end.
        UserManager::MainUi().Initialize();
        TutorialTimeLineV3Controller::UnlockInterface();
    }
}

/// Starts the main tutorial once the player has closed the privacy terms, and whatever else greets them.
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
    _timelines.clear();  // their waits and timers go with them
    _guard.reset();
    if (!wasGuiding) return;
    TutorialSteps::ClearMessage();
    TutorialSteps::CleanUp();
}
