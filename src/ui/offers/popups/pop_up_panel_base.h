#pragma once
#include <string>
#include <vector>

#include "monetisation/offers/offer_states.h"
#include "monetisation/store/checkout.h"
#include "ui/framework/elements/window_picture.h"
#include "ui/framework/lists/horisontal_scroll_with_dots.h"

class Label;
class SaleInformer;

/// Base of the pages of `PopUpOfferWindow`: a page grows as it comes into view, puts its countdown and the close button
/// on the dashboard along the screen's upper edge, and buys its offer. Its template holds the fixed words and pictures,
/// and may lack some of the class's labels. When the design data lacks what a page shows, the page throws, and the
/// window does not open.
class PopUpPanelBase : public IHorisontalScrollWithDotsElement {
public:
    // ---- for the window, which sets the two fields and then calls the functions in their order
    PopUpPrefabType PrefabType = PopUpPrefabType::Default;
    Ref<::OfferState> OfferState;

    virtual Routine LoadDependency() { return WindowPicture::LoadAll(&_art, _referenceKey); }
    /// Fills the page for this offer, each time that the page comes into view.
    void Initialize(int offerId);
    void CleanUp();
    /// True when the offer's time is over, or it is sold, even by a payment that is still on its way.
    virtual bool HasEnded() const;

    int PopUpId = 0;
    void Reinitilize() override;
    virtual void InitializeDashboard();
    virtual void PurchaseButtonAction();

    /// Shrinks the page, then closes the window.
    void Hide(bool delay = false);
    void SetDefaultScaleAndKillSequence();
    Sequence DoMoveScalableRoot(const Object& endPos);

    /// The text, followed by the offer's id if the debug options ask for ids.
    static std::string WithId(const std::string& text, int offerId);
    static void Describe(Fields<PopUpPanelBase>& f);

protected:
    virtual void Fill() = 0;
    /// Whether the dashboard shows the offer's countdown. A page with a countdown of its own may do without.
    virtual bool NeedDashboardTimer() const { return true; }
    /// The icons that fly when the purchase is paid; `PurchaseComplete` is called when they have landed.
    virtual std::vector<RewardFX::Params> Goods() { return {}; }
    virtual void PurchaseComplete() { CloseWindow(); }

    const PopUpOfferData& Offer() const { return OfferState->OriginData.PopUpOfferData; }
    void CloseWindow() const;
    /// Loads a sprite into an image, if the template has the image; `CleanUp` releases the sprite.
    Routine LoadInto(Ref<Image> image, std::string sprite) const;
    /// Writes into a label that only some templates have.
    static void Write(const Ref<Label>& label, std::string_view text);

    Ref<SaleInformer> _saleInformer;

private:
    void Show();
    std::string OnTimerUpdate() const;

    Ref<Object> _scalableRoot;
    Ref<Button> _button;
    Ref<Label> _header, _price;
    std::string _referenceKey;  // the key under which the page's own art is loaded; "" for none
    std::vector<WindowPicture> _art;
    float _showScaleTime = 0.3f, _hideScaleTime = 0.05f, _delayBeforeHide = 2;

    Sequence _sequence;
    Checkout _checkout;
};
