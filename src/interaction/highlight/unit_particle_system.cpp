/*
 * Creates particle systems below a unit's object from templates that the scene names. An empty
 * name, or a template that yields nothing, leaves the unit without that effect.
 */
#include "interaction/highlight/unit_particle_system.h"

#include "engine/render/components/particles.h"
#include "engine/scene/template.h"
#include "foundation/scene/scene_navigator.h"
#include "units/unit_base.h"
#include "units/views/sprite_renderer_view.h"

void UnitParticleSystem::Initialize() {
    const std::string& name = SceneNavigator::Instance().UnitProcessUpgradeParticleSystem;
    const auto* view = dynamic_cast<const SpriteRendererView*>(_unit.UnitView.get());
    // Only a `SpriteRendererView` offers the mesh to which these particles are attached.
    if (name.empty() || !view) return;
    _upgradeProcess = Templates::Get().Create<ParticleSystem>(name, &_unit.GetObject());
    if (!_upgradeProcess) return;
    view->AttachParticleSystemToMesh(*_upgradeProcess);
    _upgradeProcess->GetObject().SetActive(false);
}

void UnitParticleSystem::Play() {
    // After a failure the pointer stays null, so the next call tries again.
    if (!_upgradeReady) {
        const std::string& name = SceneNavigator::Instance().UpgradeCompleteParticle;
        if (name.empty()) return;
        _upgradeReady = Templates::Get().Create<ParticleSystem>(name, &_unit.GetObject());
        if (!_upgradeReady) return;
        // The radius is half the aim size: a size of 3 gives 1.5.
        if (_unit.UnitView) _upgradeReady->Effect.Radius = _unit.UnitView->AimTargetSize() * 0.5f;
    }
    _upgradeReady->Play();
}
