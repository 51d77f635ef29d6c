#include "ui/main/collect/collection_confirmation_subpanel.h"

void CollectionConfirmationSubpanel::Initialize(const CollectionConfirmationParams& params) {
    for (std::size_t i = 0; i < _icons.size(); ++i) {
        const bool isUsed = i < params.Icons.size();
        _icons[i]->SetSprite(isUsed ? params.Icons[i] : nullptr);
        _icons[i]->GetObject().Parent()->SetActive(isUsed);
    }
}

void CollectionConfirmationSubpanel::SetVisibility(bool isVisible) {
    _rise.Kill();
    float seconds = 0.2f;
    for (const auto& icon : _icons) {
        if (isVisible) {
            _rise.Insert(0, MoveAnchoredTo(icon, OnlyY(0), seconds).Ease(Ease::OutCubic));
            _rise.Insert(0, FadeTo(icon, 1, 0.2f));
        } else {
            icon->Area().SetAnchoredPosition({0, -20});
            icon->SetColor({1, 1, 1, 0});
        }
        if (!icon->GetObject().Parent()->IsActiveSelf()) break;
        seconds += 0.1f;
    }
}
