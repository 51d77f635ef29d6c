#include "economy/transactions/probability_service.h"

#include <algorithm>

#include "engine/core/random.h"

namespace {

/// Rolls the dice for a reward as often as its design data says, and answers how many times it is won.
int Roll(const ProbabilityElement& element, int boost) {
    if (element.Probability == 100) return 1;  // a certain reward is given once
    int wins = 0;
    for (int i = 0; i < element.Try; ++i) wins += Random::Get().Int(0, 100) <= element.Probability + boost;
    return wins;
}

}  // namespace

std::vector<ScriptableIntInt> ProbabilityService::CalculateReward(const std::vector<ProbabilityElement>& elements,
                                                                  int combo, int probabilityBoost) {
    std::vector<ScriptableIntInt> reward;
    for (const ProbabilityElement& element : elements) {
        const int amount = Roll(element, probabilityBoost) * combo * element.Count;
        if (amount == 0) continue;
        const auto same = std::ranges::find(reward, element.Sid, &ScriptableIntInt::Key);
        if (same == reward.end())
            reward.push_back({element.Sid, amount});
        else
            same->Value += amount;
    }
    return reward;
}
