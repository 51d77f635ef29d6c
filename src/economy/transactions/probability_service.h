#pragma once
#include <vector>

#include "gamedata/common/probability_element.h"
#include "gamedata/pairs.h"

/// The dice for rewards that are not certain.
namespace ProbabilityService {

/// What is won, each material once. Everything is multiplied by `combo`; the boost adds to each chance, in percent.
std::vector<ScriptableIntInt> CalculateReward(const std::vector<ProbabilityElement>& elements, int combo,
                                              int probabilityBoost);

}  // namespace ProbabilityService
