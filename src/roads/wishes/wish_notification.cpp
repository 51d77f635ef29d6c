/*
 * Shows the bubble over a walker and turns taps and time into callbacks. `SetEnable` stops the
 * running routines at each change, so a filling or a wait for a tap ends without its callback.
 * `Click` acts by `Type`; for a wish it tells the wishes system and clears `_waitForFilling`,
 * which `WaitForTap` watches. The mask's `Cutoff` holds the progress, from 1 when empty to 0 when
 * full. `Initialize` has to set the walker before a wish can be tapped.
 */
#include "roads/wishes/wish_notification.h"

#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/render/components/particles.h"
#include "engine/render/components/sorting_group.h"
#include "engine/scene/picking.h"
#include "interaction/highlight/illumination_component.h"
#include "interaction/interaction_system.h"
#include "interaction/rearranging.h"
#include "roads/cars_citizen_move_manager.h"
#include "roads/traffic/citizens/citizen_entity_base.h"
#include "roads/wishes/citizen_wishes_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/navigation/navigation_window.h"
#include "units/parts/fitted_sprite.h"

namespace {
constexpr float HiddenSize = 0.09f, ScalingSeconds = 0.2f;
}

WishNotification::WishNotification() = default;
WishNotification::~WishNotification() = default;

void WishNotification::Describe(Fields<WishNotification>& f) {
    f.Base<Component>();
    f("background", &WishNotification::_background);
    f("field", &WishNotification::_field);
    f("mask", &WishNotification::_maskSprite);
    f("icon", &WishNotification::_icon);
    f("iconSize", &WishNotification::_iconSize);
    f("glow", &WishNotification::_glowParticle);
}

/// Hides the bubble while the player rearranges the city, as it would cover their buttons. Only its pictures and its
/// collider are switched off, so that a bubble that is filling goes on.
void WishNotification::OnCreate() {
    const auto see = [this](bool isRearranging) {
        for (Renderable* part : GetObject().AllBelow<Renderable>(true)) part->SetEnabled(!isRearranging);
        Get<Collider>()->SetEnabled(!isRearranging);
    };
    // Applied at once as well, so that a bubble made while the player is rearranging starts out
    // unseen.
    see(Rearranging::IsOn());
    Rearranging::OnChanged().Subscribe(this, see);
}

// Sets the hidden state directly, without the shrinking that `SetEnable(false)` would play.
void WishNotification::Initialize(CitizenEntityBase& walker) {
    _citizenEntityBase = &walker;
    _scaling.Kill();
    _isShown = false;
    GetObject().SetActive(false);
    GetObject().SetScale(HiddenSize);
}

void WishNotification::CleanUp() {
    _citizenEntityBase = nullptr;
    Type = NotificationType::DefaultWish;
    ClickCallback = nullptr;
}

// ---- its look

void WishNotification::SetEnable(bool isShown) {
    // Asking for the present state ends here, so it neither restarts the scaling nor stops a
    // filling.
    if (std::exchange(_isShown, isShown) == isShown) return;
    StopAll();
    _waitForFilling = false;
    _scaling.Kill();
    _scaling.Append(ScaleTo(this, isShown ? Size : HiddenSize, ScalingSeconds)).EndWith(*this);
    if (isShown) {
        _maskSprite->Cutoff = 1;
        GetObject().SetActive(true);
        return;
    }
    StopIlluminate();
    _glowParticle->GetObject().SetActive(false);
    // The object stays active until it has shrunk, as the shrinking would not be seen otherwise.
    _scaling.OnComplete([this] { GetObject().SetActive(false); });
}

void WishNotification::SetIcon(const Sprite* sprite, Vec2 place) {
    _icon->SetSprite(sprite);
    FitSprite(*_icon, _iconSize, place);
}

void WishNotification::SetSortingOrder(int order) {
    // An order of 10 puts glow and background at 10, field and mask at 11, and the icon at 12.
    if (order == 0) order = _background->SortingOrder();
    _glowParticle->SetSortingOrder(order);
    _background->SetSortingOrder(order);
    _field->SetSortingOrder(order + 1);
    _maskSprite->SetSortingOrder(order + 1);
    _icon->SetSortingOrder(order + 2);
}

void WishNotification::StartIlluminate() {
    constexpr float CameraLeeway = 0.5f;
    if (!_illumination) _illumination = std::make_unique<OutlineIlluminationComponent>(GetObject());
    _illumination->Start(true);
    // When the bubble glows already, the old subscription goes first, and the leeway is measured
    // from the camera's present position.
    if (_watchedCamera) _watchedCamera->CameraMovement.Unsubscribe(this);
    _isIlluminated = true;
    _watchedCamera = &InteractionSystem::CameraControl();
    _watchedCamera->CameraMovement.Subscribe(this, [this, start = _watchedCamera->Position()](Vec2 position) {
        // The distance counts from the start, not along the way: 0.3 out and back keeps the glow,
        // while 0.6 away ends it.
        if (glm::distance(position, start) > CameraLeeway) StopIlluminate();
    });
}

void WishNotification::StopIlluminate() {
    // `_isIlluminated` is set only after `_illumination` has been made, so the pointer is not null
    // below.
    if (!std::exchange(_isIlluminated, false)) return;
    _illumination->Stop();
    if (const auto camera = std::exchange(_watchedCamera, nullptr)) camera->CameraMovement.Unsubscribe(this);
}

// ---- taps and filling

void WishNotification::Click() {
    if (!_isShown || Type == NotificationType::MissionHouse) return;
    if (Type == NotificationType::Ads)
        return WindowManager::AddUniqueWithBlock<NavigationWindow>(
            WindowPriority::OverOtherWindows, NavigationWindow::Params(SidePanelService::Sections::WatchAds, 0));
    if (!_citizenEntityBase) return Log::Error("WishNotification.Click _citizenEntityBase == null");

    CarsCitizenMoveManager::CitizenWishSystem().ActivateWish(*_citizenEntityBase->Transform);
    // A tap may come while the bubble is still scaling. Ending that and setting the full size
    // gives the punch the same starting scale each time.
    _scaling.Kill();
    GetObject().SetScale(Size);
    _scaling.Append(PunchScale(this, Vec2(0.2f), ScalingSeconds, {.Vibrato = 0, .Elasticity = 0}));
    _waitForFilling = false;
    _glowParticle->GetObject().SetActive(true);
}

float WishNotification::Filled() const {
    return 1 - _maskSprite->Cutoff;
}

void WishNotification::StartFilling(float time, std::function<void()> callback) {
    Start(Fill(time, std::move(callback)));
}
Routine WishNotification::Fill(float time, std::function<void()> callback) {
    // With a time of 1, `Cutoff` is 0.75 after 0.25 seconds. A time of 0 skips the loop, and with
    // it the division, and fills the bubble at once.
    for (float elapsed = 0; elapsed < time; elapsed += Clock::Get().FrameTime()) {
        _maskSprite->Cutoff = 1 - elapsed / time;
        co_await NextFrame();
    }
    // The last frame can step past `time` without drawing a full bubble, so the end value is set
    // here before the callback runs.
    _maskSprite->Cutoff = 0;
    callback();
}

void WishNotification::SetWaitingNotification(std::function<void()> callback) {
    // Set before the routine starts, or `WaitForTap` would run the callback without a tap.
    _waitForFilling = true;
    Start(WaitForTap(std::move(callback)));
}
Routine WishNotification::WaitForTap(std::function<void()> callback) {
    while (_waitForFilling) co_await NextFrame();
    callback();
}
