/*
 * Ties the tree of quests to the saving, loading and unloading of the game. `_records` owns the
 * tree, and `_collection` and `_primary` are built on that same tree: the one answers questions,
 * the other moves quests through their states. `LoadData` fills the tree, `Load` waits for the
 * world, and `OnWorldLoaded` then restores the queue of finished quests and begins to listen to
 * events. `Unload` stops the handling of finished quests before it empties their queue.
 */
#include "progression/quest_manager.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "engine/core/log.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/design_data.h"
#include "progression/quests/quest_collection_save_service.h"
#include "progression/quests/quest_primary_save_migration.h"
#include "progression/quests/quest_services.h"
#include "progression/quests/quest_windows.h"
#include "tutorial/cut_scenes/cut_scene_event_listener.h"
#include "units/queries/owned_units.h"

void QuestSaveData::Describe(Fields<QuestSaveData>& f) {
    f("_viewedQuestsId", &QuestSaveData::_viewedQuestsId, IgnoreNull);
    f("_isQuestSaveMigrated", &QuestSaveData::_isQuestSaveMigrated);
}

// The early return adds no id twice, and leaves the record unmarked when nothing has changed.
void QuestSaveData::SetViewed(int questId) {
    if (IsViewed(questId)) return;
    _viewedQuestsId.push_back(questId);
    SetDirty();
}

// `_records` must stay declared before `_collection` and `_primary` in the class: members are
// built in that order, and the other two ask it for the tree.
QuestManager::QuestManager()
    : _records(std::make_unique<QuestCollectionSaveService>()),
      _collection(_records->Tree()),
      _primary(_records->Tree()) {}
// Defined here because the header only declares `QuestCollectionSaveService`, and the `unique_ptr`
// needs the whole type to delete it.
QuestManager::~QuestManager() = default;

// ---- what others ask

bool QuestManager::IsFinished(int questId) {
    // Without a manager, or for an unknown id, the answer is false.
    const QuestStateData* quest = Instance() ? Collection().GetById(questId) : nullptr;
    return quest && quest->IsFinished();
}

void QuestManager::AutoCompleteCurrentQuests() {
    if (!Instance()) return;
    // From here on `CreditWhatStands` has an effect, until `Unload` clears the flag.
    Instance()->_isOwnWorldLoaded = true;
    for (QuestStateData& quest : Instance()->_records->Tree().All()) {
        if (!quest.IsCurrent() || !quest.IsForCurrentWorld()) continue;
        // Raises the missions' counts first, so that the quest's state is worked out from the new
        // ones.
        quest.AutoCompletePoints();
        quest.UpdateState();
    }
}

void QuestManager::QuestChanged(const MergedData& data) {
    if (Instance()) QuestMergedService::QuestChanged(Instance()->_records->Tree(), data);
}

QuestStateData& QuestManager::AddUnsaved(QuestDataItem item) {
    return Instance()->_records->AddUnsaved(std::move(item));
}

QuestManager& QuestManager::UseDesign(const QuestDataModel& design) {
    Instance()->_otherDesign = &design;
    return *Instance();
}

// ---- the save

void QuestManager::CheckRecords() {
    SingleSavableRepresentative::CheckRecords();
    QuestPrimarySaveMigration::CheckRecord(QuestSaveData().GetSaveKey());
    QuestCollectionSaveService::CheckRecords();
}

void QuestManager::LoadData() {
    Initialize(this);  // code that hears of a quest's start may ask about it
    SingleSavableRepresentative::LoadData();
    const QuestDataModel* design = _otherDesign ? _otherDesign : PointerHelper::LoadModel<QuestDataModel>();
    if (!design) throw std::runtime_error("the design data has no quests");
    // The flag comes from the record loaded above. The conversion has to come before
    // `_records->LoadData`, which reads the quests' records.
    if (!SaveContainer.IsQuestSaveMigrated()) {
        Log::Info("Migrated quest");
        QuestPrimarySaveMigration::Migrate(SaveContainer.GetSaveKey(), *design);
        // Marks an older release's save as converted together with its new records: a second conversion would undo what
        // the player has done since.
        SaveContainer.SetQuestSaveMigrated();
    }
    _records->LoadData(*design);
    // Needs the tree filled and linked, since it goes down from finished quests to those that
    // follow.
    _primary.Update();
}

void QuestManager::SaveData() {
    // A load puts at least the starting quest into the tree. An empty tree means that no load has
    // got that far, and then nothing is written.
    if (!_collection.IsEmpty()) SingleSavableRepresentative::SaveData();
}

// ---- life

Routine QuestManager::Load(GameState state) {
    _onWorldLoaded = PlayState::OnWorldLoaded().Subscribe(this, [this, state] { OnWorldLoaded(state); });
    co_return;
}

void QuestManager::Unload(GameState state) {
    PlayState::OnWorldLoaded().Unsubscribe(_onWorldLoaded);
    _isOwnWorldLoaded = false;
    // Comes before the queue is dropped: a window that closes meanwhile may ask for the next one,
    // and gets none while this is off.
    _primary.SetWorking(false);
    _primary.DropCompletionQueue();
    // Keeps listening to events while the player travels to another world or visits a friend: both count for missions.
    if (state == GameState::LoadFriendWorld || state == GameState::TransitToNewWorld) return;
    EventListener::DataUpdate().Unsubscribe(std::exchange(_onEvent, 0));
    if (state == GameState::ReloadWithNewSave) _primary.ForgetLeftDialogs();
}

void QuestManager::OnWorldLoaded(GameState state) {
    // Has to come first, since `AddWindowByFirstCompletionQueue` returns at once while this is
    // off.
    _primary.SetWorking(true);
    if (state == GameState::LoadFriendWorld) return;
    // Queues the dialogs of this world that follow a quest whose reward was taken in another world.
    if (state == GameState::TransitToNewWorld)
        for (QuestStateData* dialog : _primary.Update()) _primary.SetQuestAsReadyToFinish(*dialog);
    _primary.RestoreCompletionQueue();
    _primary.AddWindowByFirstCompletionQueue();

    // The event subscription was kept on the way to the new world. A second one would count each
    // event twice, and the handle of the first would be lost.
    if (state == GameState::TransitToNewWorld) return;
    QuestRestoreOrderService::RestoreOrder(_records->Tree());
    BeginPlaying();
}

void QuestManager::BeginPlaying() {
    _onEvent = EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) {
        QuestHandleService::HandleEvent(_records->Tree(), event);
        if (ChangesOwnedUnits(event)) CreditWhatStands();
        CutSceneEventListener::HandleEvent(event);
    });
    // Current quests that only play a dialog have no mission to wait for, so they are ready at
    // once.
    for (QuestStateData* dialog : _collection.GetByMessage(QuestStateType::Current))
        if (dialog->IsForCurrentWorld()) _primary.SetQuestAsReadyToFinish(*dialog);
    _primary.AddWindowByFirstCompletionQueue();
    QuestWindows::RefreshQuestButton();

    // Goes through all finished quests at each start of play, so an interface element that the
    // design data has since added to an old quest is switched on too.
    for (const QuestStateData* quest : _collection.Get(QuestStateType::Finished)) {
        AvatarBannerFramePastReward::CheckAndAdd(*quest->Data);
        for (const MainInterfaceElement element : quest->Data->UnlockUi)
            UserManager::MainUi().SetEnabled(element, true);
    }
}
