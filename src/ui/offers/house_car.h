#pragma once

class Sprite;
struct MovableDataItem;

/// Finds the car that comes with a kind of house from its first level on, so that offers can show it.
namespace HouseCar {

/// `Of` and `PictureOf` return null for a house that comes without a car.
const MovableDataItem* Of(int unitSid);
const Sprite* PictureOf(int unitSid);

}  // namespace HouseCar
