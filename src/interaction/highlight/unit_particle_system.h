#pragma once
#include "engine/core/ref.h"

class ParticleSystem;
class UnitBase;

/// The particles that fly up from a building when its upgrade is done.
class UnitParticleSystem {
public:
    explicit UnitParticleSystem(const UnitBase& unit) : _unit(unit) {}
    /// Called once the unit has its view: prepares the hidden particles of a running upgrade, if the scene has a
    /// template.
    void Initialize();
    void Play();

private:
    const UnitBase& _unit;
    Ref<ParticleSystem> _upgradeReady;  // made when first played: few buildings ever need it
    Ref<ParticleSystem> _upgradeProcess;
};
