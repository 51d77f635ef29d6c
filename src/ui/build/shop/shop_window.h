#pragma once
#include <functional>
#include <optional>

#include "shop/shop_tab.h"
#include "ui/framework/windows/window.h"

class Image;
class ShopContentViewerPanel;

/// How a tutorial leads the player through the shop, where they can buy one item only.
struct ShopTutorialParams {
    float TapFingerDelay = 0;  // seconds until a finger taps on the item's price
    int LockOnBuySid = 0;
    std::function<void()> ClickCallback{};
};

struct ShopWindowParams : IWindowParams {
    ShopTab Tab = ShopTab::Living;  // for a shop that is open already: a new one opens where the `ShopManager` says
    std::optional<ShopTutorialParams> TutorialParams;
};

/// Where the player buys buildings, decorations and packs. `ShopManager` opens it on a tab or at an item.
class ShopWindow : public Window<ShopWindowParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::OfSteps; }
    using TutorialParams = ShopTutorialParams;

    bool IsShowDashboard() const override { return true; }
    void Show() override;

    void TabChangeButtonAction(ShopTab tab);
    /// Closes the shop, except during a tutorial.
    void CloseButtonAction();
    /// Closes the window if it is open, in a tutorial too.
    static void Close();

    static void Describe(Fields<ShopWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void Reinitialize(Params* params) override;
    void OnCleanUp() override;
    void OnClosed() override;
    std::string AssetKey() const override { return "ShopWindow"; }

private:
    Ref<ShopContentViewerPanel> _shopContentViewerPanel;
    Ref<Object> _closeButton;
    Ref<Image> _background;
};
