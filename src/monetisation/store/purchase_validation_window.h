#pragma once
#include "ui/framework/windows/window.h"

class Label;
class RotateByDegree;

/// Keeps the player from tapping on the game during a purchase. The window closes by itself when no purchase is under
/// way any more, so no outcome can leave it open.
class PurchaseValidationWindow : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return _disablesCamera; }
    static void Describe(Fields<PurchaseValidationWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    Routine CloseAfterPurchase();

    Ref<Label> _text;
    Ref<RotateByDegree> _spinner;
    bool _disablesCamera = false;
};
