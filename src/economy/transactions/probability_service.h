#pragma once
#include <vector>

#include "gamedata/common/probability_element.h"
#include "gamedata/pairs.h"

/// Rolls the dice for rewards that are not certain.
namespace ProbabilityService {

/// The materials won, each listed once, in amounts multiplied by `combo`; `probabilityBoost` adds to each chance, in
/// percent.
std::vector<ScriptableIntInt> CalculateReward(const std::vector<ProbabilityElement>& elements, int combo,
                                              int probabilityBoost);

}  // namespace ProbabilityService
