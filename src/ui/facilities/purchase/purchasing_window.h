#pragma once
#include "ui/facilities/purchase/purchasing_service.h"

class UnitInteractionV3PurchasingPanel;

/// The buy panel for screens that have none of their own. It lasts for one request:
///
///     PurchasingWindow::Params request;
///     request.Requirements = cost;
///     request.OnCompleted = Unload;
///     if (PurchasingWindow::CheckStock(std::move(request))) Unload();
class PurchasingWindow : public Window<PurchasingService::ExternalParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return _isNeedDisableCameraComponent; }
    static void Describe(Fields<PurchasingWindow>& f);

    /// False, and the window opens, when the stock does not cover the request. Without `OnCompleted`, whoever has
    /// bought what was missing is back where he was.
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
