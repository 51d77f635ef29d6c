#include "ui/framework/frozen_city.h"

void FrozenCity::Show(const Camera& camera) {
    if (_picture) return;
    _picture = camera.Snapshot();
    Get<RawImage>()->SetTexture(_picture.get());
    GetObject().SetActive(true);
}

void FrozenCity::Hide() {
    GetObject().SetActive(false);
    Get<RawImage>()->SetTexture(nullptr);
    _picture.reset();
}
