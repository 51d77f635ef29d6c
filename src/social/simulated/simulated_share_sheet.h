#pragma once
#include "foundation/scene/singletons.h"
#include "social/platform.h"
#include "social/simulated/simulated_answer.h"

/// Copies the shared text to the clipboard instead of sharing it, and says so.
class SimulatedShareSheet : public MonoSingleton<SimulatedShareSheet>, public IShareSheet {
public:
    SimulatedAnswer Mode = SimulatedAnswer::Ask;

    void Share(const std::string& text, const std::string& subject) override;
};
