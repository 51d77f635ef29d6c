#pragma once

class Sprite;
struct MovableDataItem;

/// The car that comes with a kind of house from its first level on, which offers like to show.
namespace HouseCar {

/// Both are null for a building without one.
const MovableDataItem* Of(int unitSid);
const Sprite* PictureOf(int unitSid);

}  // namespace HouseCar
