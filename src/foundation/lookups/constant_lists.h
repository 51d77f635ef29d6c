#pragma once
#include "engine/core/geometry.h"

/// Constants of the game that are in no designer's table.
namespace ListConstant {

/// The sizes of the piles into which the effect of a reward splits its amount: 75 coins fly as piles of 50 and 25.
inline constexpr int Nominals[] = {500, 250, 100, 50, 25, 10, 5, 2, 1};
/// Quests after which the player may be asked to rate the game.
inline constexpr int RateUsQuests[] = {43};
/// Chances in percent that a new order asks for 1, 2, 3 or 4 materials. The rest up to 100 asks for none; what is
/// beyond 100 never comes, so no order asks for 4.
inline constexpr int OrderCountProbability[] = {50, 35, 15, 15};
/// The sid of the stopwatch, whose icon stands for waiting time.
inline constexpr int Stopwatch = 5318;

}  // namespace ListConstant

/// Colours of the arrows around a building that is being placed.
namespace ColorConstants {

inline constexpr Color GridArrowGreen{0.4f, 1, 0, 1};
inline constexpr Color GridArrowYellow{1, 0.9714512f, 0, 1};

}  // namespace ColorConstants
