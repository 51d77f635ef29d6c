/*
 * Builds the cards' movements on one shared sequence. Before each one, the running sequence is
 * completed and the card put back at its resting place, so offsets from interrupted movements
 * can't add up.
 */
#include "ui/build/shop/cards/shop_card.h"

namespace {
constexpr Punch OneSwing{.Vibrato = 1, .Elasticity = 1};
const Vec2 RestingPlace{0, 50};
}  // namespace

void ShopCardMotion::Reset(const Component& card) {
    _sequence.Complete();
    card.Get<RectTransform>()->SetAnchoredPosition(RestingPlace);
}

Sequence& ShopCardMotion::Begin(const Component& card, float delay) {
    Reset(card);
    return _sequence = Sequence().Wait(delay + 0.04f);
}

void ShopCardMotion::Show(const Component& card, float delay) {
    Begin(card, delay)
        .Append(MoveAnchoredTo(card, RestingPlace, 0.1f))
        .Append(PunchPosition(card, {0, 10}, 0.3f, OneSwing));
    // Must follow Begin, which has just put the card at 50: it now starts at -20 and has 70 to
    // rise.
    card.Get<RectTransform>()->SetAnchoredPosition({0, -20});
}

void ShopCardMotion::Change(const Component& card, float delay) {
    Begin(card, delay).Append(PunchPosition(card, {0, -50}, 0.45f, OneSwing));
}

Sequence& ShopCardMotion::Accent(const Component& card, float delay, float seconds) {
    return Begin(card, delay).Append(PunchScale(card, {0.08f, 0.15f}, seconds, OneSwing).Ease(Ease::OutSine));
}
