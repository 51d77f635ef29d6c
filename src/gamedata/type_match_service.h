#pragma once
#include <string_view>

#include "engine/core/fields.h"

/// What kind of thing a sid stands for.
enum class EntityType { Undefined, Material, Unit, Road };

/// Tells from the raw type that designers give an entity ("Currency", "Hut") what it is. Letter case matters.
namespace TypeMatchService {

/// The class of its buildings: "LivingUnit". Empty for what has none.
std::string_view GetType(std::string_view rawType);
EntityType GetEntityType(std::string_view rawType);

}  // namespace TypeMatchService
