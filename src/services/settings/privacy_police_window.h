#pragma once
#include <string>

#include "engine/ui/graphic.h"
#include "ui/framework/windows/window.h"

/// Asks a new player to accept the terms of use and the privacy policy. Accepting is the only way out.
class PrivacyPoliceWindow : public Window<> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<PrivacyPoliceWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    std::string AssetKey() const override { return "PrivacyPolicePanel"; }

private:
    void OnPrivacyPoliceButton();
    void OnAcceptButton();

    Ref<Image> _personage, _background;
};
