#pragma once
#include "engine/motion/sequence.h"
#include "ui/facilities/purchase/purchasing_service.h"

class DoubleClickEventHandler;
class Image;
class Label;

/// A row of the buy panel: one material, how much of it is missing, where to get it, and its price.
class PurchasingItemElement : public Component {
public:
    void Initialize(PurchasingService::PurchaseItemParam params);
    void CleanUp();
    int Sid() const { return _params.Sid; }

    void SearchButtonAction();
    void SinglePurchasingCheckAvailability();
    void SinglePurchasingButtonAction();

    static void Describe(Fields<PurchasingItemElement>& f);

private:
    Ref<Object> _button, _mark, _loop;
    Ref<Image> _previewImage, _buttonIcon;
    Ref<Label> _titleTextMesh, _amountTextMesh, _buttonTextMesh;
    Ref<DoubleClickEventHandler> _doubleClickEventHandler;
    PurchasingService::PurchaseItemParam _params;
};

/// The button that buys all that is missing at once, for less.
class PurchasingBuyEverythingElement : public Component {
public:
    using Params = PurchasingService::EverythingParams;
    void Initialize(Params params);
    void Clear();

    void PurchasingEverythingCheckAvailability();
    void PurchasingEverythingButtonAction();

    static void Describe(Fields<PurchasingBuyEverythingElement>& f);

private:
    Ref<DoubleClickEventHandler> _doubleClickEventHandler;
    Ref<Object> _labelRectTransform;  // the discount's tag
    Ref<Label> _discountTextMesh, _buttonTextMesh;
    Ref<Image> _buttonIcon;
    Params _params;
    Sequence _sequence;
};
