#pragma once
#include "engine/core/fields.h"

/// How a simulated service answers. Test scripts choose the answer; with `Ask`, the player is asked.
enum class SimulatedAnswer { Ask, Succeed, Cancel, Fail, Silent };
inline auto Names(SimulatedAnswer) {
    using enum SimulatedAnswer;
    return EnumNames<SimulatedAnswer>{
        {"ask", Ask}, {"succeed", Succeed}, {"cancel", Cancel}, {"fail", Fail}, {"silent", Silent}};
}
