#pragma once
#include "ui/framework/windows/window.h"

class Label;
class RotateByDegree;

/// Keeps the player's fingers off the game while a purchase is under way. It closes by itself when there is none any
/// more, so no outcome can leave it standing.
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
