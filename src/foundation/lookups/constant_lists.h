#pragma once
#include "engine/core/geometry.h"

/// Numbers that no designer's table holds.
namespace ListConstant {

/// The pieces into which the reward effect cuts an amount.
inline constexpr int Nominals[] = {500, 250, 100, 50, 25, 10, 5, 2, 1};
/// Quests after which the player may be asked for a rating.
inline constexpr int RateUsQuests[] = {43};
/// Chances in percent that a new order asks for 1, 2, 3 or 4 materials. What is missing to 100 counts as none.
inline constexpr int OrderCountProbability[] = {50, 35, 15, 15};
/// The sid whose icon stands for a wait.
inline constexpr int Stopwatch = 5318;

}  // namespace ListConstant

/// Colours of the arrows around a building that is being placed.
namespace ColorConstants {

inline constexpr Color GridArrowGreen{0.4f, 1, 0, 1};
inline constexpr Color GridArrowYellow{1, 0.9714512f, 0, 1};

}  // namespace ColorConstants
