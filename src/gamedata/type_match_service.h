#pragma once
#include <string_view>

#include "engine/core/fields.h"

/// What kind of thing a sid, a number in the design data, stands for.
enum class EntityType { Undefined, Material, Unit, Road };

/// Tells what an entity is by the raw type that designers give it ("Currency", "Hut"). Letter case matters.
namespace TypeMatchService {

/// Returns the class of the buildings or roads with this raw type, such as "LivingUnit"; empty when there is none.
std::string_view GetType(std::string_view rawType);
EntityType GetEntityType(std::string_view rawType);

}  // namespace TypeMatchService
