/*
 * Slides the promo code field in from above, sends what the player enters and shows the answer on
 * a line that slides out below. The answer comes through a callback, by which time the panel may
 * be gone or the field may hold other text.
 */
#include "services/settings/panels/promo_code_panel.h"

#include "economy/audio/audio_manager.h"
#include "foundation/lookups/texts.h"
#include "services/settings/promo_codes.h"

namespace {
// Vertical anchored positions: the content moves from 155 down to 0, and the status from -65 down
// to -155.
constexpr float PromoAboveScreen = 155, StatusHidden = -65, StatusShown = -155;
}

void PromoCodePanel::Initialize() {
    constexpr float ShowTime = 0.5f, Dimming = 0.5f;
    // An unfinished closing would otherwise switch the panel off after it has been opened again.
    _sliding.Kill();
    _statusSliding.Kill();
    GetObject().SetActive(true);
    _content->SetAnchoredPosition({_content->AnchoredPosition().x, PromoAboveScreen});
    _statusRect->SetAnchoredPosition({_statusRect->AnchoredPosition().x, StatusHidden});
    // Stays off until `OnChangeStatus` has an answer to show.
    _statusRect->GetObject().SetActive(false);
    _inputField->SetPlaceholder(PointerHelper::LoadLocale("flash:1564497306"));
    _inputField->Select();
    _sliding.Append(FadeTo(_subFadeBackground, Dimming, ShowTime)).Join(MoveAnchoredTo(_content, OnlyY(0), ShowTime));
    AudioManager::SfxPlayer.Play("Button2");
}

void PromoCodePanel::CleanUp() {
    _sliding.Kill();
    // The fade takes 0.25 and the slide 0.2, so the panel is switched off after the longer of the
    // two.
    _sliding.Append(FadeTo(_subFadeBackground, 0, 0.25f))
        .Join(MoveAnchoredTo(_content, OnlyY(PromoAboveScreen), 0.2f))
        .Call([this] { GetObject().SetActive(false); })
        .EndWith(*this);
}

void PromoCodePanel::OnEnterComplete() {
    if (_inputField->Text().empty()) return;
    // The callback keeps its own copy of the code, because the field is emptied below.
    PromoCodes::Redeem(_inputField->Text(),
                       [self = Ref<PromoCodePanel>(this), code = _inputField->Text()](PromoCodes::Answer answer) {
                           if (self) self->OnChangeStatus(answer, code);
                       });
    _inputField->SetText({});
}

// A code given back with the answer `None` goes only into an empty field, so it never overwrites
// what the player has typed meanwhile.
void PromoCodePanel::OnChangeStatus(PromoCodes::Answer answer, const std::string& code) {
    using enum PromoCodes::Answer;
    _positiveLine->SetActive(answer == Accepted);
    _negativeLine->SetActive(answer == Refused);
    _silentLine->SetActive(answer == None);
    // Puts a promo code that the server has not looked at back into the field, so that the player can send it again.
    if (answer == None && _inputField->Text().empty()) _inputField->SetText(code);
    _statusRect->GetObject().SetActive(true);
    // Stops the slide of an earlier answer, so that two do not move the line at once.
    _statusSliding.Kill();
    // Slides the server's answer out from behind the line again, so that the player notices a second, equal answer.
    _statusSliding.Append(MoveAnchoredTo(_statusRect, OnlyY(StatusShown), 0.2f).From(Vec2(0, StatusHidden)));
}

void PromoCodePanel::Describe(Fields<PromoCodePanel>& f) {
    using P = PromoCodePanel;
    f("subFadeBackground", &P::_subFadeBackground);
    f("positiveLine", &P::_positiveLine);
    f("negativeLine", &P::_negativeLine);
    f("silentLine", &P::_silentLine);
    f("inputField", &P::_inputField);
    f("statusRect", &P::_statusRect);
    f("content", &P::_content);
    f.Method("OnEnterComplete", &P::OnEnterComplete);
    f.Method("CleanUp", &P::CleanUp);
}
