#include "ui/framework/rewards/celebration_controller.h"

#include <algorithm>

#include "economy/account/user_manager.h"
#include "engine/render/components/particles.h"
#include "engine/render/components/sprite_renderer.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lifecycle/same_city.h"
#include "interaction/interaction_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"
#include "units/unit_base.h"
#include "world/zones/territory_view_component.h"
#include "world/zones/triangulator.h"

void CelebrationController::Initialize(const TerritoryViewComponent& territory) {
    const Object& zone = territory.ZoneMeshRenderer().GetObject();
    Mesh land;
    if (const auto& paths = zone.Get<PolygonCollider>()->Paths; !paths.empty()) land.Vertices = paths.front();
    land.Triangles = Triangulator(land.Vertices).Triangulate();
    _sparks->EmitFrom(land, zone);
    Begin(territory.AimTargetPosition(), territory.AimTargetSize(), zone.Get<UnitBase>()->UnitData.SId());
}

void CelebrationController::Initialize(const SpriteRenderer& tile) {
    _sparks->EmitFrom(&tile);
    Begin(tile.GetObject().WorldPosition(), 1, 0);
}

void CelebrationController::Begin(Vec2 position, float size, int sid) {
    _confetti->GetObject().SetScale(_scaleMultiplier * std::max(size, 1.f));  // a zone without a centre has size 0
    for (ParticleSystem* system : {_fireworks.Get(), _confetti.Get(), _sparks.Get()}) {
        system->GetObject().SetWorldPosition(position);
        system->GetObject().SetActive(true);
        system->Play();
    }
    Start(Celebrate(position, sid));
}

Routine CelebrationController::Celebrate(Vec2 position, int sid) {
    constexpr int ZoneThatAsksForNotifications = 429;
    const SameCity city;
    const int celebration = ++_count;
    co_await Seconds(3);
    if (celebration == _count) End();  // else a later celebration still goes on
    if (sid != ZoneThatAsksForNotifications) co_return;
    const bool isLesson = PlayState::IsTutorialActive();  // the tutorial turns the view elsewhere
    const auto isFree = [city] { return !city || !PlayState::IsTutorialActive(); };
    co_await Until(isFree);
    if (!city) co_return;
    if (UserManager::Permission().GetPermission(PermissionService::PermissionType::Notifications)) co_return;
    WindowManager::AddQueue<PopupWindow>(WindowPriority::Low, PopupWindowParams(WindowType::Notification));
    // Moves the view to the new zone only if the question whether the game may send notifications has opened at once.
    // If it has to wait, as behind a building that is being placed, the player needs the view for something else.
    if (isLesson || WindowManager::IsWindowInQueue<PopupWindow>()) co_return;
    InteractionSystem::CameraControl().AimMovement({.TargetPosition = position, .Duration = 1});
}

void CelebrationController::End() {
    for (ParticleSystem* system : {_fireworks.Get(), _confetti.Get(), _sparks.Get()}) {
        system->Clear();
        system->GetObject().SetActive(false);
    }
}

void CelebrationController::Describe(Fields<CelebrationController>& f) {
    f("fireworks", &CelebrationController::_fireworks);
    f("confetti", &CelebrationController::_confetti);
    f("sparks", &CelebrationController::_sparks);
    f("scaleMultiplier", &CelebrationController::_scaleMultiplier);
}
