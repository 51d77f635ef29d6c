/*
 * Follows a house's first level to its first transport and looks that sid up in the list of cars.
 */
#include "ui/offers/house_car.h"

#include <algorithm>

#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "gamedata/units/levelled_kinds.h"

const CarsDataItem* HouseCar::Of(int unitSid) {
    const auto* house = PointerHelper::LoadData<LivingDataModel>(unitSid);
    // The order of the checks matters: `Level(0)` needs a level, and `front()` below needs a
    // transport.
    if (!house || house->Levels.empty() || house->Level(0).Transport.empty()) return nullptr;
    const auto& cars = PointerHelper::LoadData<CarsCitizenDataModel>({})->Cars;
    const auto car = std::ranges::find(cars, house->Level(0).Transport.front(), &CarsDataItem::Sid);
    // Points into the loaded list of cars, so the caller must not delete it.
    return car == cars.end() ? nullptr : &*car;
}

const Sprite* HouseCar::PictureOf(int unitSid) {
    const CarsDataItem* car = Of(unitSid);
    return car ? PointerHelper::LoadSprite(car->Preview) : nullptr;
}
