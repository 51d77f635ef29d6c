#pragma once
#include "ui/facilities/purchase/purchasing_service.h"

class UnitInteractionV3PurchasingPanel;

/// A window in which the player buys the goods that they lack for something, for screens that have no buy panel of
/// their own. It lasts for one request:
///
///     PurchasingWindow::Params request;
///     request.Requirements = cost;
///     request.OnCompleted = Unload;
///     if (PurchasingWindow::CheckStock(std::move(request))) Unload();
class PurchasingWindow : public Window<PurchasingService::ExternalParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return _isNeedDisableCameraComponent; }
    static void Describe(Fields<PurchasingWindow>& f);

    /// True when the stock has all that the request needs. Otherwise opens the window, in which the player can buy what
    /// is missing. Without `OnCompleted` nothing more happens when they have bought it.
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
