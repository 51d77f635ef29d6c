#pragma once
#include "foundation/scene/singletons.h"
#include "social/platform.h"
#include "social/simulated/simulated_answer.h"

/// Copies what is to be shared, and says so.
class SimulatedShareSheet : public MonoSingleton<SimulatedShareSheet>, public IShareSheet {
public:
    SimulatedAnswer Mode = SimulatedAnswer::Ask;

    void Share(const std::string& text, const std::string& subject) override;
};
