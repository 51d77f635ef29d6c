/*
 * Puts story characters on the roads of the current world and passes game events to their stories.
 * Load clears what an earlier load left, spawns whoever qualifies and then listens for events; a
 * gain in player level runs the same spawning again. _spawned holds the figures made since the
 * last Unload, and reserved ones among them are passed over.
 */
#include "activities/smart_invader_manager.h"

#include <algorithm>

#include "activities/stories/smart_invader.h"
#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/progression/update_data_model.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/cars_citizen_move_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "world/world_manager.h"

namespace {
// The character's UpdateId leads to a record that lists world numbers in Lands. Without that
// record the character comes nowhere.
bool ComesToThisWorld(const SmartInvaderDataItem& character) {
    const UpdateData* update = PointerHelper::LoadData<UpdateDataModel>(character.UpdateId);
    return update && std::ranges::count(update->Lands, int(WorldManager::CurrentWorldName())) > 0;
}
}  // namespace

Routine SmartInvaderManager::Load(GameState state) {
    Initialize(this);
    // Clearing first keeps a second Load from doubling the subscription or the figures, and leaves
    // a friend's world without characters from the previous one.
    Unload(state);
    if (state == GameState::LoadFriendWorld) co_return;
    TrySpawnAll();
    EventListener::DataUpdate().Subscribe(this, [this](const EventData& event) { HandleEvent(event); });
}

void SmartInvaderManager::Unload(GameState) {
    EventListener::DataUpdate().Unsubscribe(this);
    for (const Ref<SmartInvader>& invader : _spawned)
        if (invader) CarsCitizenMoveManager::CitizenSpawnedSystem().DestroyCitizen(*invader, true);
    _spawned.clear();
}

// Since reserved figures do not count, TrySpawnAll may create a character anew while the old entry
// is still in _spawned.
SmartInvader* SmartInvaderManager::Walking(int sid) {
    for (const Ref<SmartInvader>& invader : Instance()->_spawned)
        if (!invader->IsReserved() && invader->OriginData().Sid == sid) return invader.Get();
    return nullptr;
}

void SmartInvaderManager::HandleEvent(const EventData& event) {
    const auto* levelUp = event.Event == EventType::LevelUp ? event.As<TargetEventData>() : nullptr;
    // Spawning precedes the loop below, so a character brought by this level also receives the
    // event in their story.
    if (levelUp && AdminDataHelper::IsExperience(levelUp->TargetId)) TrySpawnAll();
    for (const Ref<SmartInvader>& invader : _spawned)
        if (!invader->IsReserved()) _stories.HandleEvent(*invader, event);
}

// Safe to repeat, as Walking filters out characters already present. Someone who asks for level 5
// appears at level 5, not at 4.
void SmartInvaderManager::TrySpawnAll() {
    const CarsCitizenData* data = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!data) return;
    for (const SmartInvaderDataItem& character : data->SmartInvaders)
        if (UserManager::UserLevel() >= character.UserLevel && !Walking(character.Sid) && ComesToThisWorld(character))
            Create(character);
}

void SmartInvaderManager::Create(const SmartInvaderDataItem& character) {
    using Traffic = CarsCitizenMoveManager;
    SmartInvader::Params params;
    // The figure keeps this pointer, so the design data must outlive it. The params themselves are
    // local; SmartInvader::Initialize copies the pointer and the callback out of them.
    params.OriginData = &character;
    params.OnNotificationCLick = [stories = Ref<StoryService>(&_stories)](SmartInvader& invader) {
        if (stories) stories->OnStartViewStory(invader);
    };
    auto* invader = Traffic::CitizenSpawnedSystem().CreateCitizen<SmartInvader>(
        CitizenSpawnData{.EntityParams = &params,
                         .Name = character.Preview,
                         .Speed = Traffic::Chance().Float(character.MinSpeed, character.MaxSpeed)});
    // A failed creation leaves no entry, so the next TrySpawnAll tries this character again.
    if (!invader) return;
    _spawned.emplace_back(invader);
    Traffic::CarsCitizenMoveSystem().AddCitizen(*invader);
    _stories.Start(*invader);
}
