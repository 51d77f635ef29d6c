#include "interaction/interaction_system.h"

#include "engine/render/renderer.h"
#include "engine/sound/sound_player.h"
#include "foundation/lifecycle/play_state.h"
#include "interaction/effects/outline_renderer.h"
#include "interaction/effects/vignette.h"

CameraControlBase& InteractionSystem::CameraControl() {
    InteractionSystem& self = Instance();
    return self._travelMapControl ? *self._travelMapControl : *self._cameraMainControl;
}
bool InteractionSystem::HasPictures() {
    return Renderer::Get().HasPicturesFor(*CameraControl().GetCamera());
}
Vignette& InteractionSystem::Vignette() {
    return Instance().GetObject().GetOrAdd<::Vignette>();
}
OutlineRenderer& InteractionSystem::OutlineRenderer() {
    return Instance().GetObject().GetOrAdd<::OutlineRenderer>();
}

void InteractionSystem::OnCreate() {
    _cameraMainControl = std::make_unique<CameraControlBase>(&GetObject().GetOrAdd<Camera>());
    _screenSize = Renderer::Get().ScreenSize();
    _input.BeganInputEvent.Subscribe(this, [] {
        // A touch on the map stops a camera that only drifts, but not one that aims at something the player is to see.
        if (!CameraControl().IsContainsTarget()) CameraControl().ResetAim();
    });
}

void InteractionSystem::OnUpdate() {
    if (!PlayState::IsWorldLoaded()) return;
    if (_screenSize != Renderer::Get().ScreenSize()) {
        _screenSize = Renderer::Get().ScreenSize();
        _cameraMainControl->OnScreenChanged();
        if (_travelMapControl) _travelMapControl->OnScreenChanged();
    }
    _input.Update();
    CameraControl().Update();
    // Sounds are heard from above the middle of the screen, and from higher up the more of the city is seen.
    SoundPlayer::Get().ListenerPlace = _cameraMainControl->Position();
    SoundPlayer::Get().ListenerHeight = _cameraMainControl->OrthographicSize() / 2;
}
