/*
 * Crossfades between two images that take turns. `Initialize` tints the first into view; after
 * that `ChangeOnIndex` puts the new picture on the hidden image and fades out the other above it.
 * `_isFirstBackActive` tells which one shows, and `Clear` empties both images and forgets the tab.
 */
#include "ui/framework/elements/changable_background.h"

#include "engine/motion/tween.h"

namespace {
constexpr Color TransparentWhite{1, 1, 1, 0}, NoColor{0, 0, 0, 0};
}

/// Whether a tab has its own picture and colour to show; otherwise the background stays as it is.
bool ChangableBackground::CanShow(int index) const {
    // An empty `_activeIndex` equals no index, so any tab passes that test after `Clear`. A
    // negative index fails before its huge converted value is used.
    const auto i = std::size_t(index);
    return index >= 0 && index != _activeIndex && i < _colorsRelatedToBankTabs.size() &&
           _colorsRelatedToBankTabs[i] != NoColor && i < _spritesRelatedToBankTabs.size() &&
           !_spritesRelatedToBankTabs[i].empty();
}

void ChangableBackground::Initialize(int index) {
    if (!CanShow(index)) return;
    _activeIndex = index;
    _isFirstBackActive = false;
    _background0->SetSprite(_spritesRelatedToBankTabs[std::size_t(index)]);
    _sequence =
        Sequence().Append(TintTo(_background0, _colorsRelatedToBankTabs[std::size_t(index)], _firstAppearDuration));
}

void ChangableBackground::ChangeOnIndex(int index) {
    if (!CanShow(index)) return;
    _activeIndex = index;
    if (!_isFirstBackActive) return;
    const auto& outgoing = *_isFirstBackActive ? _background1 : _background0;
    const auto& incoming = *_isFirstBackActive ? _background0 : _background1;
    _isFirstBackActive = !*_isFirstBackActive;
    // The image that comes in now is the one the last fade made transparent; an unfinished fade
    // would go on tinting it.
    _sequence.Complete();
    incoming->SetSprite(_spritesRelatedToBankTabs[std::size_t(index)]);
    incoming->SetColor(_colorsRelatedToBankTabs[std::size_t(index)]);
    incoming->GetObject().SetFirst();  // below the outgoing picture, which uncovers it
    _sequence = Sequence().Append(TintTo(outgoing, TransparentWhite, _changeDuration));
}

void ChangableBackground::Clear() {
    // With the index forgotten as well, the same tab can be shown again.
    _isFirstBackActive.reset();
    _activeIndex.reset();
    for (const auto& image : {_background0, _background1}) {
        image->SetSprite(nullptr);
        image->SetColor(TransparentWhite);
    }
}

void ChangableBackground::Describe(Fields<ChangableBackground>& f) {
    using B = ChangableBackground;
    f("background0", &B::_background0);
    f("background1", &B::_background1);
    f("changeDuration", &B::_changeDuration);
    f("firstAppearDuration", &B::_firstAppearDuration);
    f("sprites", &B::_spritesRelatedToBankTabs);
    f("colors", &B::_colorsRelatedToBankTabs);
}
