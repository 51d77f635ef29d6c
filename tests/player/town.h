#pragma once
#include <optional>
#include <string>
#include <vector>

#include "units/queries/units_cache.h"

/// What a player sees of their own town and its shop.
namespace Town {

std::string TitleOf(int sid);
/// How much of a material the player has.
int Stock(int sid);
/// The sid of this world's coins.
int Coins();

/// The price in coins of the dearest thing that the player could buy, improve or open now.
int DearestOffer();

bool IsOpenZone(int sid);
/// True for a unit on open land, and for land itself.
bool IsWithinReach(const UnitBase& unit);
Units UnitsOf(const std::vector<int>& kinds);

/// A kind of building that knows a recipe, and from which level on.
struct Source {
    int Sid = 0, Level = 0;
};
/// The kinds of building that this world has or sells.
std::vector<Source> SourcesOf(int recipe);
/// Some building within reach knows the recipe.
bool IsKnown(int recipe);
/// The recipes that the unit knows at its level.
std::vector<int> RecipesOf(const UnitBase& unit);

/// The nearest place for a building, rather with a path around it, so that nothing hides behind it.
std::optional<Int2> PlaceNear(Int2 at, Int2 size);

}  // namespace Town
