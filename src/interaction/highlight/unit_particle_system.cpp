#include "interaction/highlight/unit_particle_system.h"

#include "engine/render/components/particles.h"
#include "engine/scene/template.h"
#include "foundation/scene/scene_navigator.h"
#include "units/unit_base.h"

void UnitParticleSystem::Play() {
    if (!_upgradeReady) {
        const std::string& name = SceneNavigator::Instance().UpgradeCompleteParticle;
        if (name.empty()) return;
        _upgradeReady = Templates::Get().Create<ParticleSystem>(name, &_unit.GetObject());
        if (!_upgradeReady) return;
        if (_unit.UnitView) _upgradeReady->Effect.Radius = _unit.UnitView->AimTargetSize() * 0.5f;
    }
    _upgradeReady->Play();
}
