/*
 * Lets test scripts look at the traffic and change it. StartTraffic registers questions, which
 * read the spawn, wish and advert systems and answer in JSON, and actions, which put cars and
 * citizens on the roads, give a wish or move the camera. The actions work through the traffic's
 * own systems and throw a runtime error when a request cannot be met. Nothing is stored here
 * between calls, so citizens are looked up by name each time.
 */
#include "roads/traffic/traffic_start.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/app/operations.h"
#include "engine/motion/animator.h"
#include "foundation/lookups/design_data.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/cars/cars_spawn_system.h"
#include "roads/traffic/cars_citizen_move_system.h"
#include "roads/traffic/citizens/citizen_spawn_system.h"
#include "roads/wishes/citizen_ad_system.h"
#include "roads/wishes/citizen_wishes_service.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "roads/wishes/wish_notification.h"

namespace {

using Traffic = CarsCitizenMoveManager;

// T narrows the search: with CitizenEntityBase a walker of any class can match. A name is that of
// a kind, so several walkers may share it, and the one spawned earliest among those present is
// returned.
template <class T = CitizenEntity>
T& CitizenCalled(const std::string& name) {
    for (CitizenEntityBase* walker : Traffic::CitizenSpawnedSystem().SpawnedCitizen())
        if (auto* citizen = dynamic_cast<T*>(walker); citizen && citizen->Name() == name) return *citizen;
    throw std::runtime_error("nobody in town is called that");
}

// ---- questions

template <class T>
Json SeenOfTravellers(const std::vector<T*>& travellers) {
    Json all = Json::array();
    for (const Traveller* one : travellers) {
        // The cell is reported to a tenth, so 3.14 becomes 3.1. The conversion to double comes
        // before the rounding, since a float's 3.1 would be printed with stray digits.
        const Vec2 cell = VectorExtension::toGridDimension(one->Position());
        // The place is tested first, because the movement flag says nothing about a traveller who
        // is still waiting for a road.
        const char* state = !one->IsPlaced() ? "unplaced" : one->IsMoveDirectly ? "node" : "line";
        // A placed traveller is still not shown while the whole traffic is hidden, so state and
        // shown can differ.
        all.push_back({{"name", one->Name()},
                       {"state", state},
                       {"shown", one->Transform->IsActive()},
                       {"cell", {std::round(double(cell.x) * 10) / 10, std::round(double(cell.y) * 10) / 10}},
                       {"side", FactsOf(one->MoveSide).Name},
                       {"clip", one->Animator->State()}});
    }
    return all;
}

Json SeenOfTraffic() {
    const auto& cars = Traffic::CarSpawnSystem().SpawnedCars();
    const auto& citizens = Traffic::CitizenSpawnedSystem().SpawnedCitizen();
    // Travellers multiply their steps and clip speeds by this same factor, so zero means that they
    // stand still.
    return {{"paused", Traffic::DeltaTime() == 0},
            {"carCount", cars.size()},
            {"carsAway", Traffic::CarSpawnSystem().CarsAway().size()},
            {"citizenCount", citizens.size()},
            {"cars", SeenOfTravellers(cars)},
            {"citizens", SeenOfTravellers(citizens)}};
}

// The order of the tests decides: a bubble that has begun to fill is reported as filling even if
// it also waits for a tap, and Activated counts only when neither holds.
const char* StageOf(const CitizenWishesComponent& wish) {
    const WishNotification& bubble = *wish.EntityBase->WishNotification;
    if (bubble.Filled() > 0) return "filling";
    if (bubble.IsWaitingForTap()) return "waiting";
    return wish.Activated ? "going" : "shown";
}

Json SeenOfWishes() {
    Json wishes = Json::array();
    for (const CitizenWishesComponent& wish : Traffic::CitizenWishSystem().Components())
        wishes.push_back({{"citizen", wish.EntityBase->Name()},
                          {"id", wish.WishData.Id},
                          {"building", wish.BuildingSid},
                          {"stage", StageOf(wish)}});
    // The loop does not stop at a match, so if several walkers had adverts the last one spawned
    // would be named.
    std::string advert = "none";
    for (const CitizenEntityBase* walker : Traffic::CitizenSpawnedSystem().SpawnedCitizen())
        if (Traffic::CitizenAdSystem().IsHaveAds(*walker)) advert = walker->Name();
    return {{"count", wishes.size()}, {"wishes", wishes}, {"advert", advert}};
}

// ---- setting the scene

void AddCars(const Words& words) {
    // Names are handled one by one: if the second is unknown, the first car is already in the
    // traffic and stays there when the error is thrown.
    for (const std::string& name : words.All()) {
        CarEntity* car = Traffic::CarSpawnSystem().SpawnCar(name);
        if (!car) throw std::runtime_error("there is no such car");
        Traffic::ReattachCar(*car);
    }
}

void AddCitizens(const Words& words) {
    for (std::size_t at = 0; at < words.Count(); ++at) {
        auto* citizen = Traffic::CitizenSpawnedSystem().CreateCitizen<CitizenEntity>(words.Int(at));
        // Null covers both a sid without data and a kind without clips; the crash report tells
        // which it was.
        if (!citizen) throw std::runtime_error("there is no such citizen");
        Traffic::CarsCitizenMoveSystem().AddCitizen(*citizen);
    }
}

void GiveWish(const Words& words) {
    CitizenEntity& citizen = CitizenCalled(words.Text(0));
    const auto& wishes = PointerHelper::LoadData<WishDataModel>({})->Data;
    const auto wish = std::ranges::find(wishes, words.Int(1), &WishDataItem::Id);
    // The test for end() keeps an unknown id from being dereferenced. It leaves the building null,
    // so it ends in the same error as a wish for which no building is found.
    UnitBase* building = wish == wishes.end() ? nullptr : CitizenWishesService::GetBuildForWish(wish->Targets);
    // A citizen whose bubble is already enabled is refused, so a script cannot put a second wish
    // on top of it.
    if (!building || citizen.WishNotification->Enable()) throw std::runtime_error("this citizen cannot wish for that");
    Traffic::CitizenWishSystem().SelectWish(*building, citizen, *wish);
}

}  // namespace

void StartTraffic() {
    ComponentTypes::Get().Register<WishNotification>();
    ComponentTypes::Get().Register<CutSceneNotif>();

    // The capitals in a pattern stand for arguments, counted from zero after the action's own
    // name: in "wish CITIZEN ID", Text(0) is the citizen and Int(1) the wish.
    Operations& operations = Operations::Get();
    operations.AddQuestion("traffic", SeenOfTraffic);
    operations.AddQuestion("wishes", SeenOfWishes);
    operations.AddAction("cars VIEW...", AddCars);
    operations.AddAction("citizens SID...", AddCitizens);
    operations.AddAction("wish CITIZEN ID", GiveWish);
    // Moves the view to a citizen, so that a test script can tap their bubble: "tap grandpa/bubble".
    operations.AddAction("look-at-citizen NAME", [](const Words& words) {
        InteractionSystem::CameraControl().AimMovementImmediate(
            CitizenCalled<CitizenEntityBase>(words.Text(0)).Position());
    });
}
