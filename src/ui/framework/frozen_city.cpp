/*
 * Covers the city with one camera snapshot and removes it later in a coroutine; `_hiding` tells
 * whether that removal is under way.
 */
#include "ui/framework/frozen_city.h"

#include "foundation/scene/scene_navigator.h"
#include "interaction/interaction_system.h"

void FrozenCity::Show(const Camera& camera) {
    // A picture already on show is kept, but during a removal a new one is taken.
    if (_picture && !_hiding.IsRunning()) return;
    _hiding.Stop();
    _picture = camera.Snapshot();
    Get<RawImage>()->SetTexture(_picture.get());
    GetObject().SetActive(true);
}

void FrozenCity::Hide() {
    if (_picture && !_hiding.IsRunning()) _hiding = SceneNavigator::StartCoroutine(HideWhenPossible());
}

Routine FrozenCity::HideWhenPossible() {
    co_await Until(InteractionSystem::HasPictures);
    // The image holds a plain pointer, so it must let go before `reset` frees the picture.
    Get<RawImage>()->SetTexture(nullptr);
    _picture.reset();
    GetObject().SetActive(false);
}
