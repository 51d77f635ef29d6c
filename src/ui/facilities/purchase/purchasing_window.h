#pragma once
#include "ui/facilities/purchase/purchasing_service.h"

class UnitInteractionV3PurchasingPanel;

/// Sells the player the goods that they lack, on screens without a buy panel of their own. The window lasts for one
/// request:
///
///     PurchasingWindow::Params request;
///     request.Requirements = cost;
///     request.OnCompleted = Unload;
///     if (PurchasingWindow::CheckStock(std::move(request))) Unload();
class PurchasingWindow : public Window<PurchasingService::ExternalParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return _isNeedDisableCameraComponent; }
    static void Describe(Fields<PurchasingWindow>& f);

    /// True when the stock has all that the request needs. Otherwise opens the window, which sells what is missing.
    /// Without `OnCompleted` nothing happens after the purchase.
    [[nodiscard]] static bool CheckStock(Params request);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void HideAnimation(std::function<void()> done) override;

private:
    Ref<UnitInteractionV3PurchasingPanel> _purchasingPanel;
    bool _isNeedDisableCameraComponent = true;
};
