/*
 * Shows a text and a spinner while IapManager reports a purchase, asking it once a frame and
 * closing when it is over.
 */
#include "monetisation/store/purchase_validation_window.h"

#include "engine/ui/label.h"
#include "foundation/lookups/texts.h"
#include "monetisation/iap_manager.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/windows/shows_world.h"

void PurchaseValidationWindow::Initialize(Params*) {
    _text->SetText(PointerHelper::LoadLocale("flash:1583772795"));
    _spinner->Play();
    Start(CloseAfterPurchase());
}

Routine PurchaseValidationWindow::CloseAfterPurchase() {
    const WorldWaits untilPaid;  // or what is being bought might go from the window below
    // The wait comes before the check, so the window lasts until the next frame even when the
    // purchase has already ended.
    do co_await NextFrame();
    while (IapManager::IsPurchasing());
    CleanUp();
}

void PurchaseValidationWindow::Describe(Fields<PurchaseValidationWindow>& f) {
    using W = PurchaseValidationWindow;
    f.Base<IWindow>();
    f("text", &W::_text);
    f("spinner", &W::_spinner);
    f("disablesCamera", &W::_disablesCamera);
}
