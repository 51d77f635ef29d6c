/*
 * Plays the two animations of a bar button, a single appearance and an endless flash. They run in
 * separate sequences, so restarting one leaves the other alone.
 */
#include "ui/main/screen/main_interface_icon_element.h"

#include "ui/framework/effects/tween_helper.h"

void MainInterfaceIconElement::Describe(Fields<MainInterfaceIconElement>& f) {
    f("element", &MainInterfaceIconElement::Element);
    f("bg", &MainInterfaceIconElement::_bg);
    f("icon", &MainInterfaceIconElement::_icon);
    f("shine", &MainInterfaceIconElement::_shine);
}

void MainInterfaceIconElement::Play() {
    _sequence.Complete();  // else the next animation would take a place on the way for the button's own
    _sequence = TweenHelper::DoIconAppear(*Get<CanvasGroup>(), *_bg, *_icon);
}

void MainInterfaceIconElement::PlayShine() {
    if (!_shine) return;
    _sequenceShine.Kill();
    _shine->SetActive(true);
    // The material is taken at the first shine and reused afterwards.
    Material* material = _shineMaterial.Get() ? _shineMaterial.Get() : _shineMaterial.TakeFrom(*_shine);
    // A killed loop can stop at any brightness, so each new one starts from dark.
    material->Set("_Intensity", 0.0f);
    // One round takes 0.2 + 1 = 1.2 seconds and ends at 0, where the next begins, so the loop has
    // no jump.
    _sequenceShine.Append(ChangeParameter(material, "_Intensity", 1.0f, 0.2f).Ease(Ease::OutSine))
        .Append(ChangeParameter(material, "_Intensity", 0.0f, 1).Ease(Ease::InSine))
        .Loop();
}

void MainInterfaceIconElement::StopShine() {
    _sequenceShine.Kill();
    if (_shine) _shine->SetActive(false);
}
