/*
 * Turns the citizen kinds of the design data into walkers from a pool, and takes them back into
 * it. The population follows from the dwellings: each level lists the sids of its citizens, so a
 * start sends out the lists of all dwellings, and a building change removes one list and adds
 * another. A new walker needs its kind's data and its clips before an entity leaves the pool;
 * SetUp then fills it, and AddCitizen takes it to the roads. The list of spawned walkers holds an
 * entity from SetUp until PushCitizenEntity, and DestroyCitizen ignores one that is not in it.
 */
#include "roads/traffic/citizens/citizen_spawn_system.h"

#include <algorithm>

#include "content/containers/animations_list.h"
#include "content/content_manager.h"
#include "engine/core/random.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "gamedata/units/levelled_kinds.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/building_change.h"
#include "roads/traffic/cars_citizen_move_system.h"
#include "roads/traffic/citizens/citizen_path_system.h"
#include "roads/wishes/citizen_ad_system.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"
#include "units/units_manager.h"

namespace {

const CitizenDataItem* KindOfCitizen(int sid) {
    const CarsCitizenData* data = PointerHelper::LoadData<CarsCitizenDataModel>({});
    if (!data) return nullptr;
    const auto kind = std::ranges::find(data->Citizens, sid, &CitizenDataItem::Sid);
    return kind == data->Citizens.end() ? nullptr : &*kind;
}

// No offset, or a level without living data, gives an empty list, so callers can loop over the
// result unchecked.
std::vector<int> CitizensOf(const UnitBase& dwelling, std::optional<int> levelOffset) {
    const auto* level = levelOffset ? dwelling.UnitAdminData->Level<LivingLevelItem>(*levelOffset) : nullptr;
    return level ? level->Citizens : std::vector<int>();
}

}  // namespace

// ---- who lives in the town

void CitizenSpawnSystem::SpawnCitizens() {
    for (const UnitBase* dwelling : UnitsManager::GetMany.ByType(UnitClass::LivingUnit))
        SendOut(CitizensOf(*dwelling, 0));
}

void CitizenSpawnSystem::HandleEvent(const EventData& event) {
    const auto change = BuildingChange::Of(event);
    if (!change || change->Unit.Class() != UnitClass::LivingUnit) return;
    // Whole lists are swapped, not their difference: going from {1, 2} to {1, 2, 3} removes two
    // walkers and makes three. Removal comes first, so entities that are pushed at once are back
    // in the pool when the new ones are made.
    for (const int sid : CitizensOf(change->Unit, change->Going)) DestroyCitizen(sid);
    SendOut(CitizensOf(change->Unit, change->Coming));
}

void CitizenSpawnSystem::SendOut(const std::vector<int>& sids) {
    for (const int sid : sids)
        if (auto* citizen = CreateCitizen<CitizenEntity>(sid))
            CarsCitizenMoveManager::CarsCitizenMoveSystem().AddCitizen(*citizen);
}

ScoutCitizenEntity* CitizenSpawnSystem::SpawnScoutEntity(int sid) {
    auto* scout = CreateCitizen<ScoutCitizenEntity>(sid);
    if (!scout) return nullptr;
    scout->WishNotification->Type = NotificationType::MissionHouse;
    CarsCitizenMoveManager::CarsCitizenMoveSystem().AddCitizen(*scout);
    return scout;
}

// ---- out of the pool

std::optional<CitizenSpawnData> CitizenSpawnSystem::GetSpawnDataForCitizen(int sid) const {
    const CitizenDataItem* kind = KindOfCitizen(sid);
    if (!kind) {
        CloudServicesManager::CrashReport.DoubleLog(fmt::format("Not found citizen data for sid:{}", sid));
        return std::nullopt;
    }
    // A kind counts as having no speeds only if both ends are zero: {0, 0} draws from the common
    // 0.25 to 0.3, but {0, 0.4} is used as it stands. The test switch overrules the kind's own
    // range.
    const auto draw = [&](Vec2 own, Vec2 common) {
        const Vec2 range = IsNeedSpeedFromTest || own == Vec2(0) ? common : own;
        return CarsCitizenMoveManager::Chance().Float(range.x, range.y);
    };
    return CitizenSpawnData{.Name = kind->Preview,
                            .Speed = draw({kind->MinSpeed, kind->MaxSpeed}, {MinSpeed, MaxSpeed}),
                            .RunSpeed = draw({kind->MinRunSpeed, kind->MaxRunSpeed}, {MinRunSpeed, MaxRunSpeed}),
                            .IsCanRun = kind->IsCanRun,
                            .Sex = kind->Sex,
                            .Age = kind->Age};
}

const AnimatorController* CitizenSpawnSystem::FindClips(const std::string& name) {
    const AnimatorController* clips = ContentManager::LoadedBundles<AnimationsList>().GetCitizensAnimator(name);
    if (!clips) CloudServicesManager::CrashReport.DoubleLog("Not found animation for citizen" + name);
    return clips;
}

void CitizenSpawnSystem::SetUp(CitizenEntityBase& entity, const CitizenSpawnData& data,
                               const AnimatorController& clips) {
    // Dress also replaces the reserved name that a pooled entity may still carry; otherwise the
    // first road would send the walker straight back.
    entity.Dress(data.Name, &clips);
    entity.Speed = data.Speed;
    entity.RunSpeed = data.RunSpeed;
    entity.IsCanRun = data.IsCanRun;
    entity.Sex = data.Sex;
    entity.Age = data.Age;
    // The entity may have served as another citizen, so the state of that life is reset here.
    entity.IsRun = false;
    entity.LastWishTime = 0;
    const CitizenEntityParams none;
    // Data looked up by sid carries no parameters, so default ones are passed.
    entity.Initialize(data.EntityParams ? *data.EntityParams : none);
    entity.AnimationState = CitizenAnimationState::Walk;
    _spawnedCitizen.push_back(&entity);
}

// ---- and back

void CitizenSpawnSystem::DestroyCitizen(CitizenEntityBase& entity, bool isNeedImmediatelyPush) {
    if (std::ranges::find(_spawnedCitizen, &entity) == _spawnedCitizen.end()) return;
    // The reserved name tells SetNewCitizen to finish the removal later. It also hides the walker
    // from the search by sid, so removing the same sid twice takes two different walkers, even
    // while the first is still turning.
    entity.Reserve();
    CarsCitizenMoveManager::CitizenWishSystem().DropWish(entity);
    CarsCitizenMoveManager::CitizenAdSystem().DropAd(entity);
    CarsCitizenMoveManager::CitizenPathSystem().RemoveComponent(entity);
    // A callback left here could fire when the entity walks again as somebody else.
    entity.CallbackSetNewLine = nullptr;
    // A walker who is still turning at a node is only marked as reserved: this function is called again when they come
    // to the next road.
    if (isNeedImmediatelyPush || !entity.RotateRoutine.IsRunning()) PushCitizenEntity(entity);
}

void CitizenSpawnSystem::DestroyCitizen(int sid) {
    const CitizenDataItem* kind = KindOfCitizen(sid);
    if (!kind) return;
    // Walkers are matched by the name that Dress gave them, so kinds with the same Preview stand
    // in for each other.
    const auto first = std::ranges::find_if(_spawnedCitizen, [&](const CitizenEntityBase* entity) {
        return entity->Name() == kind->Preview && typeid(*entity) == typeid(CitizenEntity);  // scouts do not count
    });
    if (first != _spawnedCitizen.end()) DestroyCitizen(**first, false);
}

void CitizenSpawnSystem::DestroyAllCitizens() {
    while (!_spawnedCitizen.empty()) DestroyCitizen(*_spawnedCitizen.back(), true);
}

void CitizenSpawnSystem::PushCitizenEntity(CitizenEntityBase& entity) {
    std::erase(_spawnedCitizen, &entity);
    entity.AnimationState = CitizenAnimationState::Stop;
    entity.CleanUp();
    _pool.Push(entity);
}
