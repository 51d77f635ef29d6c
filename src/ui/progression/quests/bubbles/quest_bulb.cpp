/*
 * Shows one quest as a pooled bubble and hands its touches to the panel above it. Initialize fills
 * it from BubbleParams and can run again on the same bubble; the panel then sets the opacity of
 * its parts as the wheel moves. The search button is handled here, through the static search of
 * the service.
 */
#include "ui/progression/quests/bubbles/quest_bulb.h"

#include "engine/motion/motion.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/elements/simple_elements.h"
#include "ui/progression/quests/bubbles/quest_bubbles_panel.h"

void QuestBulb::Initialize(const BubbleParams& params) {
    _questId = params.QuestId;
    _icon->SetSprite(params.IconSprite.Get());
    _icon->Area().SetSize(Vec2(params.IsMaterial ? 70 : 90));
    _backdrop->SetSprite(params.Palette == BubbleParams::ColorPalette::Yellow ? _mainSprite : _secondarySprite);
    // Passes the enum's number, Blue 0 and Yellow 1, so the order of ColorPalette matters.
    _palette->Initialize(int(params.Palette));
    _head->SetText(params.InformHead);
    _body->SetText(params.InformDescription);
    _counter->SetActive(params.IsNeedCounter);
    _counterText->SetText(params.MissionCount);

    _sign->SetActive(params.IsNeedSign);
    _sign->SetScale(1);
    // Ends the pulse of an earlier filling, which would otherwise go on beside the new one or on a
    // hidden sign.
    _signPulse.Kill();
    if (!params.IsNeedSign) return;
    // One round takes 0.6 seconds of stretching and a random wait of 3 to 4, so several signs do
    // not pulse in step.
    _signPulse.Append(ScaleTo(_sign, OnlyY(1.3f), 0.3f))
        .Append(ScaleTo(_sign, OnlyY(1), 0.3f))
        .Wait(Motion::Get().Chance.Float(3, 4))
        .Loop();
}

void QuestBulb::SetElementsOpaque(float alpha) {
    _loupe->SetAlpha(alpha);
    // Below 0.1 the faded glass lets touches through to what lies under it.
    _loupe->BlocksPointers = alpha >= 0.1f;
    _glow->SetAlpha(alpha);
}

void QuestBulb::SetAlphaMissions(float alpha, bool useAnimation) {
    // A running fade would overwrite the alpha set here, for the panel calls this without
    // animation whenever the wheel moves.
    _informFade.Kill();
    if (useAnimation)
        _informFade.Append(FadeTo(_inform, alpha, 0.3f));
    else
        _inform->SetAlpha(alpha);
}

void QuestBulb::OnSearchButtonAction() {
    if (!TutorialManager::IsTutorialActive()) QuestBubblesService::Search(_questId);
}

unsigned QuestBulb::PointerKinds() const {
    using enum PointerKind;
    return KindBit(Press) | KindBit(Release) | KindBit(BeginDrag) | KindBit(Drag) | KindBit(EndDrag);
}

void QuestBulb::OnPointer(const PointerEvent& event) {
    QuestBubblesPanel& panel = *GetObject().GetAbove<QuestBubblesPanel>();
    if (event.Kind == PointerKind::Press) panel.BubbleDownEvent(*this);
    if (event.Kind == PointerKind::Release) panel.BubleUpEvent(*this);
    if (event.Kind == PointerKind::Drag) panel.OnDragBubble(event);
    if (event.Kind == PointerKind::EndDrag) panel.OnDragEndBubble(event);
}

void QuestBulb::Describe(Fields<QuestBulb>& f) {
    using B = QuestBulb;
    f("content", &B::_content);
    f("backdrop", &B::_backdrop);
    f("icon", &B::_icon);
    f("glow", &B::_glow);
    f("palette", &B::_palette);
    f("loupe", &B::_loupe);
    f("inform", &B::_inform);
    f("sign", &B::_sign);
    f("counter", &B::_counter);
    f("head", &B::_head);
    f("body", &B::_body);
    f("counterText", &B::_counterText);
    f("mainSprite", &B::_mainSprite);
    f("secondarySprite", &B::_secondarySprite);
    f.Method("OnSearchButtonAction", &B::OnSearchButtonAction);
}
