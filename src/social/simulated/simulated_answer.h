#pragma once
#include "engine/core/fields.h"

/// What a simulated service does when it is asked. Drives choose; players are asked.
enum class SimulatedAnswer { Ask, Succeed, Cancel, Fail, Silent };
inline auto Names(SimulatedAnswer) {
    using enum SimulatedAnswer;
    return EnumNames<SimulatedAnswer>{
        {"ask", Ask}, {"succeed", Succeed}, {"cancel", Cancel}, {"fail", Fail}, {"silent", Silent}};
}
