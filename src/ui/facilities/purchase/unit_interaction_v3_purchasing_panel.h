#pragma once
#include "engine/motion/sequence.h"
#include "ui/facilities/purchase/purchasing_service.h"
#include "ui/framework/fields/material_subscription.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/framework/panel_base.h"

class BackgroundBlurRenderer;
class CanvasGroup;
class Image;
class Label;
class PurchasingBuyEverythingElement;
class PurchasingItemElement;

/// The buy panel, on which the builder slides in and offers what is missing. A window has the panel as its last child,
/// and tells it how to close the window:
///
///     { "name": "purchasing", "use": "parts/purchase/panel", "on": { "windowCleanUp": "Barn.CloseButtonAction" } }
class UnitInteractionV3PurchasingPanel : public NPanelBase<PurchasingService> {
public:
    using ExternalParams = PurchasingService::ExternalParams;
    using NPanelBase::Initialize;
    using NPanelBase::Reinitialize;

    /// True when the window shows only this buy panel, and closes with it. Holds until the next `CleanUp`.
    bool IsHaveWindow = false;

    Routine LoadDependency();
    void ReleaseDependency();
    void InitialInitialize() override;
    /// Called at each opening of the buy panel's window: the panel waits off the screen for requests, and calls this
    /// one's `OnSearch` whenever the player asks where to get a material.
    void Initialize(const ExternalParams& request);
    /// Shows a request to buy. False when bucks are missing: the bank opens, and none of the request's callbacks runs.
    bool Reinitialize(ExternalParams request);
    /// Called when the panel's window closes: cancels the request to buy, and hides the panel.
    void CleanUp() override;

    bool IsShown() const { return _isShown; }
    /// `callback` runs when the panel is off the screen, and not at all when the panel was not shown.
    void Hide(std::function<void()> callback = {});
    void OnCancel();

    static void Describe(Fields<UnitInteractionV3PurchasingPanel>& f);

protected:
    void OnDisable() override { _isShown = false; }

private:
    void ContentInitialize();
    void ReturnRows();
    void Show();
    void ShowBlur();
    void PutAway();
    void OnStockMaterialUpdate(int sid);

    Ref<PurchasingBuyEverythingElement> _buyEverythingElement;
    Ref<Label> _titleTextMesh;
    Ref<Image> _character;
    Ref<RectTransform> _cloud, _content, _list;
    Ref<BackgroundBlurRenderer> _backgroundUiBlur, _backgroundWorldBlur;
    Ref<CanvasGroup> _shade;
    Ref<Object> _shield;  // takes the taps while the panel leaves
    ItemPool<PurchasingItemElement> _items;
    Event<> _windowCleanUp;

    ExternalParams _externalParams;
    MaterialSubscription _subscription;
    Sequence _showSequence, _hideSequence;
    bool _isShown = false;
};
