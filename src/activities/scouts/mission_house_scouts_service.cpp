/*
 * Runs a scout's trip from departure to reward. SendScout takes the provisions and stores a record
 * with the end time and the reward already rolled; the timer tick marks records whose time is up;
 * PickUpScout erases the record and pays. The walkers in _walkers merely show the records and may
 * be absent without stopping a trip. Questions about state go by the clock, so they can be ahead
 * of the stored State until the next tick. SetDependency has to supply the save data first, since
 * without it no scout is found or sent.
 */
#include "activities/scouts/mission_house_scouts_service.h"

#include <algorithm>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/formulas/formula_keeper.h"
#include "economy/stock/stock_manager.h"
#include "economy/transactions/probability_service.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/units/facility_kinds.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/wish_notification.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "ui/facilities/scouts/scout_info_window.h"
#include "ui/framework/windows/window_manager.h"
#include "units/unit_base.h"
#include "units/units_manager.h"

// ---- loading and leaving a world

void MissionHouseScoutsService::Initialize() {
    Timer::OnTick().Subscribe(this, [this] { OnTimerTick(); });
}

// Once _saveData is null, AllRecords is empty and StateOf answers Inactive for any key. Forgetting
// _adminItem lets the first camp of the next world register its own data.
void MissionHouseScoutsService::CleanUp() {
    Timer::OnTick().Unsubscribe(this);
    _saveData = nullptr;
    _adminItem = nullptr;
    _walkers.clear();  // the walkers go to their pool with the roads
}

// The first registration wins until CleanUp; later calls, such as the one in SendScout, change
// nothing.
void MissionHouseScoutsService::RegisterAdminData(const MissionHouseAdminItem* adminItem) {
    if (!_adminItem) _adminItem = adminItem;
}

// Can be repeated, because CreateEntity skips keys that already have an entry in _walkers.
void MissionHouseScoutsService::RestoreProgress() {
    for (const MissionHouseScoutSave* scout : AllRecords()) CreateEntity(*scout);
}

// ---- the records

const std::vector<MissionHouseScoutSave>* MissionHouseScoutsService::ScoutsOf(int unitId) const {
    const auto* scouts = _saveData ? _saveData->UnitsSave.Find(unitId) : nullptr;
    // An empty list counts as none, so callers need to test only for null.
    return scouts && !scouts->empty() ? scouts : nullptr;
}

// The pointers lead into the vectors of the save data. Adding or erasing a scout can invalidate
// them, so use them before the records change.
std::vector<MissionHouseScoutSave*> MissionHouseScoutsService::AllRecords() const {
    std::vector<MissionHouseScoutSave*> records;
    if (!_saveData) return records;
    for (auto& [unitId, scouts] : _saveData->UnitsSave)
        for (MissionHouseScoutSave& scout : scouts) records.push_back(&scout);
    return records;
}

MissionHouseScoutSave* MissionHouseScoutsService::Record(ScoutKey key) const {
    for (MissionHouseScoutSave* scout : AllRecords())
        if (scout->Key() == key) return scout;
    return nullptr;
}

ScoutState MissionHouseScoutsService::StateOf(ScoutKey key) const {
    const MissionHouseScoutSave* scout = Find(key);
    if (!scout) return ScoutState::Inactive;
    // The clock or the stored state is enough. With EndTime 1000 and the time 1000, a record still
    // marked InProgress is already ReadyForPickUp; one that a tick has marked stays ready even if
    // the clock is set back.
    return SecondsLeft(key) == 0 || scout->State == ScoutState::ReadyForPickUp ? ScoutState::ReadyForPickUp
                                                                               : ScoutState::InProgress;
}

int MissionHouseScoutsService::SecondsLeft(ScoutKey key) const {
    const MissionHouseScoutSave* scout = Find(key);
    // With EndTime 1000 and the time 940 this gives 60; from 1000 on it gives 0. A missing record
    // also gives 0, which is why StateOf tests for the record first.
    return scout ? int(std::max<std::int64_t>(0, scout->EndTime - UnixTime::NowTime())) : 0;
}

std::vector<int> MissionHouseScoutsService::GetScoutsSids() const {
    std::vector<int> sids;
    for (const MissionHouseScoutSave* scout : AllRecords()) sids.push_back(scout->ScoutSid);
    return sids;
}

// Prefers the design data of the camp itself and falls back on the registered one. The result is
// null when neither exists, so callers must check it.
const MissionHouseAdminItem* MissionHouseScoutsService::AdminItemOf(int unitId) const {
    const UnitBase* camp = UnitsManager::GetSingle.ById(unitId);
    const auto* own = camp ? camp->UnitAdminData->AdminDataByCast<MissionHouseAdminItem>() : nullptr;
    return own ? own : _adminItem;
}

void MissionHouseScoutsService::CleanUpData(ScoutKey key) {
    for (auto& [unitId, scouts] : _saveData->UnitsSave)
        std::erase_if(scouts, [key](const MissionHouseScoutSave& scout) { return scout.Key() == key; });
    // The camp's entry goes when its last scout does. This waits until the loop is over, as
    // removing an entry would disturb the iteration over UnitsSave.
    if (!ScoutsOf(key.UnitId)) _saveData->UnitsSave.Remove(key.UnitId);
    _saveData->SetDirty();
}

// ---- a scout's life

bool MissionHouseScoutsService::SendScout(ScoutKey key, const MissionHouseAdminItem& adminItem) {
    // A negative Id becomes a huge number in the cast and fails the range test too. Payment comes
    // after these tests, so a refused call takes nothing from the stock.
    if (!_saveData || Find(key) || std::size_t(key.Id) >= adminItem.Researchers.size()) return false;
    const MissionHouseScoutAdminItem& design = adminItem.Researchers[std::size_t(key.Id)];
    if (!StockManager::Transaction().Remove({.Materials = design.Requirements})) return false;

    RegisterAdminData(&adminItem);
    // The reward is rolled now and saved with the record, so loading the game again cannot change
    // it. A Time of 600 at second 1000 gives EndTime 1600.
    const MissionHouseScoutSave scout{.UnitId = key.UnitId,
                                      .Id = key.Id,
                                      .EndTime = UnixTime::NowTime() + design.Time,
                                      .ScoutSid = design.Sid,
                                      .State = ScoutState::InProgress,
                                      .Reward = ProbabilityService::CalculateReward(design.Reward, 1, 0)};
    _saveData->UnitsSave[key.UnitId].push_back(scout);
    _saveData->SetDirty();
    CreateEntity(scout);
    EventListener::OnDataUpdate(MissionHouseEventData(EventType::StartMissionHouse, key.UnitId, key.Id, adminItem));
    return true;
}

int MissionHouseScoutsService::GetSpeedUpPrice(int remainingTime) {
    return FormulaKeeper::GetPriceForSpeedUp(remainingTime);
}

bool MissionHouseScoutsService::SpeedUp(ScoutKey key) {
    // A scout whose time is up is refused even before the tick has marked them, so nobody pays for
    // zero seconds. Passing this test also proves that the record exists, which the lines below
    // rely on.
    if (StateOf(key) != ScoutState::InProgress) return false;
    const Transaction price{
        .Materials = {{StockManager::Bucks, GetSpeedUpPrice(SecondsLeft(key))}},
        .TransactionContext = {{.EventType = EventType::SpeedUpCrafting, .Target = Find(key)->ScoutSid}}};
    if (!StockManager::Transaction().Remove(price)) return false;
    // State stays InProgress on purpose: the next tick then changes the bubble and raises the
    // event, just as for a scout who returns in time.
    Record(key)->EndTime = UnixTime::NowTime();
    _saveData->SetDirty();
    return true;
}

void MissionHouseScoutsService::OnTimerTick() {
    // Camps are collected first and announced after the loop, because a handler that picks up a
    // scout would erase records that the loop still points to. A camp with two scouts back in the
    // same tick is announced twice.
    std::vector<int> camps;
    for (MissionHouseScoutSave* scout : AllRecords()) {
        if (scout->State == ScoutState::ReadyForPickUp || UnixTime::NowTime() < scout->EndTime) continue;
        scout->State = ScoutState::ReadyForPickUp;
        _saveData->SetDirty();
        ShowBubble(*scout);
        camps.push_back(scout->UnitId);
    }
    for (const int unitId : camps) OnMissionHouseProcessFinishEvent.Raise(unitId);
}

bool MissionHouseScoutsService::PickUpScout(ScoutKey key, bool needAnimation) {
    if (StateOf(key) != ScoutState::ReadyForPickUp) return false;
    // The reward and the walker's position must be read here, before the calls below remove the
    // walker and the record that hold them.
    Transaction reward{.Materials = Find(key)->Reward, .IsUnlimited = true, .TransactionContext = TransactionContext{}};
    if (const ScoutCitizenEntity* walker = needAnimation ? WalkerOf(key) : nullptr)
        reward.RewardParams = {.WorldPosition = walker->WishNotification->GetObject().WorldPosition()};
    DestroyScoutEntity(key);
    // The record goes before the reward is paid and the events are sent, so a handler that asks
    // for the same scout again is refused and cannot collect twice.
    CleanUpData(key);

    StockManager::Transaction().Add(reward);
    if (const MissionHouseAdminItem* camp = AdminItemOf(key.UnitId))
        EventListener::OnDataUpdate(MissionHouseEventData(EventType::FinishMissionHouse, key.UnitId, key.Id, *camp));
    OnMissionHouseProcessFinishEvent.Raise(key.UnitId);
    return true;
}

// ---- a scout's walker

ScoutCitizenEntity* MissionHouseScoutsService::WalkerOf(ScoutKey key) const {
    const auto found = _walkers.find(key);
    // Null means either no entry or an entry whose walker could not be spawned or is gone.
    return found == _walkers.end() ? nullptr : found->second.Get();
}

void MissionHouseScoutsService::CreateEntity(const MissionHouseScoutSave& scout) {
    const ScoutKey key = scout.Key();
    if (_walkers.contains(key)) return;
    ScoutCitizenEntity* walker = CarsCitizenMoveManager::CitizenSpawnedSystem().SpawnScoutEntity(scout.ScoutSid);
    // Stored even when null, so a failed spawn is not tried again while the entry remains. The
    // scout's record is unaffected.
    _walkers[key] = walker;
    if (!walker) return Log::Error("Scout entity is null for {}", scout.Id);
    walker->WishNotification->ClickCallback = [self = Ref<MissionHouseScoutsService>(this), key] {
        // A click first tries to collect; if that is refused because the scout is still out, it
        // opens the scout's window instead.
        if (self && !self->PickUpScout(key, true)) self->OpenScoutInfo(key);
    };
    ShowBubble(scout);
}

void MissionHouseScoutsService::ShowBubble(const MissionHouseScoutSave& scout) {
    const ScoutCitizenEntity* walker = WalkerOf(scout.Key());
    if (!walker) return;
    // Goes by the stored State and not by the clock, so OnTimerTick sets State before it calls
    // this. A scout who came back while the game was closed shows the walking icon until the first
    // tick.
    const char* icon = scout.State == ScoutState::ReadyForPickUp ? "QX_Scout_Reward" : "QX_Scout_walks";
    walker->WishNotification->SetEnable(true);
    walker->WishNotification->SetIcon(PointerHelper::LoadSprite(icon, AtlasPackingTag::IC));
}

void MissionHouseScoutsService::DestroyScoutEntity(ScoutKey key) {
    if (ScoutCitizenEntity* walker = WalkerOf(key)) {
        walker->WishNotification->SetEnable(false);
        CarsCitizenMoveManager::CitizenSpawnedSystem().DestroyCitizen(*walker, false);
    }
    // Erased even without a living walker, so that CreateEntity can give this key a new one on the
    // next trip.
    _walkers.erase(key);
}

void MissionHouseScoutsService::OpenScoutInfo(ScoutKey key) const {
    const MissionHouseScoutSave* scout = Find(key);
    const MissionHouseAdminItem* camp = AdminItemOf(key.UnitId);
    if (!scout || !camp) return;
    // Searches by kind and not by the place key.Id, so the right design is found even if
    // AdminItemOf answered with another camp's data, where the order may differ.
    const auto design = std::ranges::find(camp->Researchers, scout->ScoutSid, &MissionHouseScoutAdminItem::Sid);
    if (design == camp->Researchers.end()) return Log::Error("the camp has no scout {}", scout->ScoutSid);
    ScoutInfoWindow::Params params;
    params.AdminData = *design;
    params.Scout = key;
    WindowManager::AddUnique<ScoutInfoWindow>(WindowPriority::High, std::move(params));
}
