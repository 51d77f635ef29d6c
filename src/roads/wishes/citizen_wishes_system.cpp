/*
 * Runs wishes from the choice to the reward. `WishesUpdate` repeats `StartWish`, which finds a
 * wish, a building and a citizen, and `SelectWish` records them in `_components`. A wish then
 * either runs out in `Expire`, or a tap leads through `ActivateWish`, `SendToBuilding`, `GoToWish`
 * and `Visit` to `Reward`. However it ends, it goes through `Remove`, which stops its routines.
 * `_activeWishes` is cleared separately, so that kinds can stay taken after their wish is gone.
 */
#include "roads/wishes/citizen_wishes_system.h"

#include <algorithm>
#include <glm/geometric.hpp>
#include <iterator>
#include <limits>

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/core/random.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/graph/road_cars_line.h"
#include "roads/tiles/road_help_service.h"
#include "roads/traffic/citizens/citizen_path_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/citizen_ad_system.h"
#include "roads/wishes/citizen_wishes_service.h"
#include "roads/wishes/wish_notification.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "social/visit_friend_service.h"
#include "tutorial/tutorial_manager.h"
#include "units/units_manager.h"

namespace {

/// A citizen this near to a building, in world units, gets a wish for it without a search for others who are nearer.
constexpr float NearEnough = 7;

bool HasOneAtRoad(int sid) {
    return std::ranges::any_of(UnitsManager::Cache().BySid(sid),
                               [](const UnitBase* unit) { return RoadHelpService::IsUnitConnectWithRoad(*unit); });
}

}  // namespace

void CitizenWishesSystem::StartWishesSystem() {
    if (!_wishesUpdate.IsRunning()) _wishesUpdate = _routines.Start(WishesUpdate());
}

void CitizenWishesSystem::StopSystem(bool isUnload) {
    // This also ends any `Expire` that still waits to free its kinds, and the next line drops the
    // timers that would wake resting wishes. Emptying `_activeWishes` at the end makes up for
    // both.
    _routines.StopAll();
    Timer::RemoveCallbacks(this);
    // `Remove` erases from the vector, so the loop takes the last wish until none is left instead
    // of iterating.
    while (!_components.empty()) {
        const CitizenWishesComponent wish = Remove(*_components.back().EntityBase);
        if (wish.IsGoingDirectly && !isUnload) CarsCitizenMoveManager::ReattachCitizen(*wish.EntityBase);
    }
    _activeWishes = {};
}

bool CitizenWishesSystem::IsHaveWish(const CitizenEntityBase& citizen) const {
    return std::ranges::any_of(_components, [&](const auto& wish) { return wish.EntityBase.Get() == &citizen; });
}
// The result points into `_components` and holds only until a wish is added or removed, so look it
// up again after each wait.
CitizenWishesComponent* CitizenWishesSystem::Find(const CitizenEntityBase& citizen) {
    for (CitizenWishesComponent& wish : _components)
        if (wish.EntityBase.Get() == &citizen) return &wish;
    return nullptr;
}

// ---- choosing who wishes for what

Routine CitizenWishesSystem::WishesUpdate() {
    constexpr int FirstLevel = 3;
    constexpr std::size_t MostShown = 7;
    for (;;) {
        while (VisitFriendService::IsVisitingFriend() || UserManager::UserLevel() < FirstLevel) co_await NextFrame();
        // With 7 wishes shown, 15 + 1 seconds pass before they are counted again.
        co_await Seconds(15);
        if (_components.size() < MostShown)
            co_await StartWish();
        else
            co_await Seconds(1);
    }
}

/// Gives wishes to citizens until one of them is near the building of their wish. Citizens chosen before keep theirs.
Routine CitizenWishesSystem::StartWish() {
    // The loop ends when a tutorial is active or a wish went to a citizen within 7 units. If the
    // first one chosen is 12 units away and the next 5, one call gives two wishes, of different
    // kinds, as `SelectWish` takes the first one's kinds.
    while (!TutorialManager::IsTutorialActive()) {
        const std::optional<WishDataItem> wish = ChooseWish();
        // `ChooseWish` only made sure of a building at a road. Its level and its zone are tested
        // here, so the result can still be null, and the loop then waits 2 seconds.
        const Ref<UnitBase> building = wish ? CitizenWishesService::GetBuildForWish(FreeTargets(*wish)) : nullptr;
        if (building) {
            co_await NextFrame();
            const Candidate chosen = co_await ChooseCitizen(*wish, building);
            // Choosing can take many frames, in which the building may go or the citizen may
            // become busy, so both are checked again.
            if (building && chosen.Citizen && MayWish(*chosen.Citizen, *wish)) {
                SelectWish(*building, *chosen.Citizen, *wish);
                if (chosen.Distance <= NearEnough) co_return;
                continue;
            }
        }
        co_await Seconds(2);
    }
}

// Draws from a list in which each suitable wish stands once, however many buildings would fit it.
// Empty when there is no wish data or no wish qualifies.
std::optional<WishDataItem> CitizenWishesSystem::ChooseWish() const {
    const WishData* wishes = PointerHelper::LoadData<WishDataModel>({});
    if (!wishes) return std::nullopt;
    std::vector<const WishDataItem*> candidates;
    for (const WishDataItem& wish : wishes->Data)
        if (!_activeWishes.ActiveWishes.contains(wish.Id) && std::ranges::any_of(FreeTargets(wish), HasOneAtRoad))
            candidates.push_back(&wish);
    if (candidates.empty()) return std::nullopt;
    return *candidates[std::size_t(CarsCitizenMoveManager::Chance().Int(0, int(candidates.size())))];
}

// Targets {3, 5, 8} with 5 taken leave {3, 8}. The wish's own list stays as it is.
std::vector<int> CitizenWishesSystem::FreeTargets(const WishDataItem& wish) const {
    std::vector<int> sids = wish.Targets;
    std::erase_if(sids, [&](int sid) { return _activeWishes.ActiveBuilds.contains(sid); });
    return sids;
}

bool CitizenWishesSystem::MayWish(const CitizenEntity& citizen, const WishDataItem& wish) const {
    constexpr int RestSeconds = 20;
    // `Reward` sets `LastWishTime`. After a reward at second 100 the citizen is still busy at 120,
    // since 100 + 20 >= 120, and may wish again from 121.
    const bool isBusy = citizen.IsReserved() || IsHaveWish(citizen) ||
                        CarsCitizenMoveManager::CitizenAdSystem().IsHaveAds(citizen) ||
                        citizen.LastWishTime + RestSeconds >= UnixTime::NowTime();
    return !isBusy && std::ranges::count(wish.Sex, citizen.Sex) > 0 && std::ranges::count(wish.Ages, citizen.Age) > 0;
}

/// Chooses who gets a wish: the first citizen near enough to the building, or else the nearest who can get there.
Task<CitizenWishesSystem::Candidate> CitizenWishesSystem::ChooseCitizen(WishDataItem wish, Ref<UnitBase> building) {
    // A list of its own, because the search below waits between frames, while the list of spawned
    // citizens may change. Entries can be null, and are skipped.
    std::vector<Walker> citizens;
    for (CitizenEntityBase* walker : CarsCitizenMoveManager::CitizenSpawnedSystem().SpawnedCitizen())
        if (!dynamic_cast<ScoutCitizenEntity*>(walker)) citizens.emplace_back(dynamic_cast<CitizenEntity*>(walker));

    Candidate best{nullptr, std::numeric_limits<float>::max()};
    for (const Walker& citizen : citizens) {
        if (!building || best.Distance <= NearEnough) break;
        if (!citizen || citizen->IsMoveDirectly || !MayWish(*citizen, wish)) continue;
        const float distance = glm::distance(citizen->Position(), building->GetObject().WorldPosition());
        // The cheap straight distance goes first, so that a route is searched only for citizens
        // who would beat the best so far. Distances of 30, 40, 12 and 5 lead to searches for 30,
        // 12 and 5, if all have a route; then the loop stops, as 5 is within `NearEnough`.
        if (distance >= best.Distance) continue;
        Vec2 wishPoint;
        // The route only proves that the building can be reached. It is thrown away, and
        // `SendToBuilding` searches again from where the citizen is by then.
        if (CitizenWishesService::GetPathToBuild(*building, *citizen, wishPoint).empty())
            co_await NextFrame();  // a search in vain took long: it has been through all the roads
        else
            best = {citizen, distance};
    }
    co_return best;
}

void CitizenWishesSystem::SelectWish(UnitBase& building, CitizenEntity& citizen, const WishDataItem& wish) {
    _activeWishes.ActiveBuilds.insert(building.UnitData.SId());
    _activeWishes.ActiveWishes.insert(wish.Id);
    const Sprite* icon = PointerHelper::LoadSprite(wish.Icon, AtlasPackingTag::IC);
    if (!icon) Log::Error("There is no sprite for {}", wish.Icon);
    citizen.WishNotification->SetEnable(true);
    citizen.WishNotification->SetIcon(icon);
    _components.push_back({&citizen, citizen.Transform, wish, &building, building.UnitData.SId()});
    // Started after the entry is stored, as `Expire` looks the wish up by its citizen. The handle
    // lets `Remove` stop the routine.
    _components.back().WaitForReselectRoutine = _routines.Start(Expire(&citizen));
}

// ---- a wish's way

Routine CitizenWishesSystem::Expire(Walker citizen) {
    co_await Seconds(60);
    // `Find` needs no null check: whatever removes the wish earlier also stops this routine.
    // `IsActivated` counts here, not `Activated`, so a wish that was tapped but got no route still
    // runs out.
    if (Find(*citizen)->IsActivated) co_return;
    Find(*citizen)->WaitForReselectRoutine = {};  // this routine outlives the wish
    // The kinds stay taken for 5 more seconds after the bubble is hidden, 65 seconds after the
    // wish began.
    const CitizenWishesComponent wish = Remove(*citizen);
    co_await Seconds(5);
    _activeWishes.ActiveBuilds.erase(wish.BuildingSid);
    _activeWishes.ActiveWishes.erase(wish.WishData.Id);
}

void CitizenWishesSystem::ActivateWish(const Object& citizenObject) {
    const auto wish =
        std::ranges::find_if(_components, [&](const auto& one) { return one.CitizenObj == &citizenObject; });
    // Only the first tap passes; later ones find `Activated` set already.
    if (wish == _components.end() || std::exchange(wish->Activated, true)) return;
    CitizenEntity& citizen = *wish->EntityBase;
    citizen.SetRunning(citizen.IsCanRun);
    if (citizen.IsMoveDirectly) {
        // `GetPathToBuild` starts from the citizen's line, so a citizen who moves directly is sent
        // off only when a new line has been set.
        citizen.CallbackSetNewLine = [this, &citizen] { SendToBuilding(citizen); };  // cleared with the wish
        return;
    }
    SendToBuilding(citizen);
}

void CitizenWishesSystem::SendToBuilding(const CitizenEntityBase& citizen) {
    // The citizen must have a wish. This also holds for the delayed call, because `Remove` clears
    // the callback.
    CitizenWishesComponent& wish = *Find(citizen);
    CitizenPathSystem& routes = CarsCitizenMoveManager::CitizenPathSystem();
    routes.RemoveComponent(citizen);
    if (!wish.WishBuilding) return;
    const auto route = CitizenWishesService::GetPathToBuild(*wish.WishBuilding, citizen, wish.WishPoint);
    // Leaving here or above keeps `IsActivated` false, so the wish can still expire.
    if (route.empty()) return;
    // The route leaves out junctions: which way the citizen goes there is decided at the crosswalk before.
    CitizenPathComponent path{{}, wish.EntityBase};
    // Nodes with 3 or more neighbours are junctions: a route with neighbour counts 2, 4, 2, 1
    // keeps its first, third and fourth nodes.
    std::ranges::copy_if(route, std::back_inserter(path.Path), [](auto* node) { return node->Neighbors.size() < 3; });
    routes.AddComponent(path);
    wish.IsActivated = true;
}

void CitizenWishesSystem::GoToWish(const CitizenEntityBase& citizen, RoadCarsLine* line) {
    CitizenWishesComponent* wish = Find(citizen);
    if (!wish) return Log::Warning("Can't go to wish ");
    // The flag keeps a repeated call from starting a second visit.
    if (!std::exchange(wish->IsGoingDirectly, true))
        wish->GoToWishRoutine = _routines.Start(Visit(wish->EntityBase, line));
}

Routine CitizenWishesSystem::Visit(Walker citizen, Ref<RoadCarsLine> line) {
    // A copy, since entries of `_components` can move or vanish while this routine waits.
    const CitizenWishesComponent wish = *Find(*citizen);
    // If the building is gone, the citizen goes on to the place in front of it and turns to
    // `wishPoint` instead.
    const Vec2 building = wish.WishBuilding ? wish.WishBuilding->GetObject().WorldPosition() : wish.WishPoint;
    co_await CitizenWishesService::GoToWish(citizen, wish.WishPoint, building);

    // A wish that ends early brings no reward: its bubble is hidden, and then calls neither `fill` nor `reward`.
    const std::function<void()> reward = [this, citizen, line] { Reward(*citizen, line.Get()); };
    const std::function<void()> fill = [citizen, reward] { citizen->WishNotification->StartFilling(1, reward); };
    // With `IsStopWatch` the one second of filling begins after the next tap, otherwise at once.
    // `Reward` follows when the bubble is full.
    if (wish.WishData.IsStopWatch)
        citizen->WishNotification->SetWaitingNotification(fill);
    else
        fill();
}

void CitizenWishesSystem::Reward(const CitizenEntityBase& citizen, RoadCarsLine* line) {
    // The entry is gone after this, so everything below works on the returned wish.
    const CitizenWishesComponent wish = Remove(citizen);
    const int id = wish.WishData.Id;
    const RewardVisualizationParams shown{
        .WorldPosition = wish.EntityBase->WishNotification->GetObject().WorldPosition(), .Id = id};
    // The kind of building is free at once, but the kind of wish rests for 0.5 to 1.5 times its
    // interval: an interval of 100 gives 50 to 150.
    _activeWishes.ActiveBuilds.erase(wish.BuildingSid);
    const float rest = float(wish.WishData.Interval) * CarsCitizenMoveManager::Chance().Float(0.5f, 1.5f);
    const auto wake = [this, id] { _activeWishes.ActiveWishes.erase(id); };
    Timer::StartTimer(this, wake, rest, 0);
    wish.EntityBase->LastWishTime = UnixTime::NowTime();
    CitizenWishesService::ReturnToTraffic(*wish.EntityBase, wish.WishPoint, line);

    // Pay the reward last: whoever hears of it may pause the traffic, which ends all wishes.
    StockManager::Transaction().Add({.Materials = wish.WishData.Reward,
                                     .RewardParams = shown,
                                     .TransactionContext = {{.EventType = EventType::WishComplete, .Target = id}}});
    WishEventData event(id);
    event.RewardVisualizationParams = shown;
    EventListener::OnDataUpdate(event);
}

// ---- its end

CitizenWishesComponent CitizenWishesSystem::Remove(const CitizenEntityBase& citizen) {
    // The citizen must have a wish, as the position is computed from the pointer that `Find`
    // returns.
    const auto at = _components.begin() + (Find(citizen) - _components.data());
    const CitizenWishesComponent wish = std::move(*at);
    _components.erase(at);
    wish.WaitForReselectRoutine.Stop();
    wish.GoToWishRoutine.Stop();

    // Takes back what a tap set up: the waiting callback, the route and the running. A wish that
    // was never tapped goes the same way.
    CitizenEntity& walker = *wish.EntityBase;
    walker.WishNotification->SetEnable(false);
    walker.CallbackSetNewLine = nullptr;
    CarsCitizenMoveManager::CitizenPathSystem().RemoveComponent(walker);
    walker.SetRunning(false);
    return wish;
}

// Frees both kinds at once, whereas `Expire` holds them for 5 seconds and `Reward` lets the wish
// rest. Nothing happens to a walker without a wish.
void CitizenWishesSystem::DropWish(const CitizenEntityBase& walker) {
    if (!IsHaveWish(walker)) return;
    const CitizenWishesComponent wish = Remove(walker);
    _activeWishes.ActiveBuilds.erase(wish.BuildingSid);
    _activeWishes.ActiveWishes.erase(wish.WishData.Id);
}
