#pragma once
#include <string>
#include <vector>

#include "monetisation/offers/offer_states.h"
#include "monetisation/store/checkout.h"
#include "ui/framework/elements/window_picture.h"
#include "ui/framework/lists/horisontal_scroll_with_dots.h"

class Label;
class SaleInformer;

/// Base of the pages of `PopUpOfferWindow`: a page grows as it comes into view, puts its countdown and the cross on the
/// dashboard, and buys its offer. Fixed words and pictures are its template's business, and so is which of a class's
/// labels it has. A page throws when the design data lacks what it shows; the window then does not open.
class PopUpPanelBase : public IHorisontalScrollWithDotsElement {
public:
    // ---- the window sets these two, and then calls the three below in their order
    PopUpPrefabType PrefabType = PopUpPrefabType::Default;
    Ref<::OfferState> OfferState;

    virtual Routine LoadDependency() { return WindowPicture::LoadAll(&_art, _referenceKey); }
    /// Also each time that it comes into view.
    void Initialize(int offerId);
    void CleanUp();
    /// Its time is over, or a payment that had been put off has sold it, or will.
    virtual bool HasEnded() const;

    int PopUpId = 0;
    void Reinitilize() override;
    virtual void InitializeDashboard();
    virtual void PurchaseButtonAction();

    /// Shrinks, and closes the window.
    void Hide(bool delay = false);
    void SetDefaultScaleAndKillSequence();
    Sequence DoMoveScalableRoot(const Object& endPos);

    /// With the offer's id, while the debug options ask for ids.
    static std::string WithId(const std::string& text, int offerId);
    static void Describe(Fields<PopUpPanelBase>& f);

protected:
    /// Writes what the page says about its offer.
    virtual void Fill() = 0;
    /// A page with a countdown of its own may do without the dashboard's.
    virtual bool NeedDashboardTimer() const { return true; }
    /// What flies when the purchase is paid, and what happens when it has landed.
    virtual std::vector<RewardFX::Params> Goods() { return {}; }
    virtual void PurchaseComplete() { CloseWindow(); }

    const PopUpOfferData& Offer() const { return OfferState->OriginData.PopUpOfferData; }
    void CloseWindow() const;
    /// Under the page's own key. Nothing is loaded for an image that the template lacks.
    Routine LoadInto(Ref<Image> image, std::string sprite) const;
    /// For labels that only some templates have.
    static void Write(const Ref<Label>& label, std::string_view text);

    Ref<SaleInformer> _saleInformer;

private:
    void Show();
    std::string OnTimerUpdate() const;

    Ref<Object> _scalableRoot;
    Ref<Button> _button;
    Ref<Label> _header, _price;
    std::string _referenceKey;  // the owner of its own art; "" for none
    std::vector<WindowPicture> _art;
    float _showScaleTime = 0.3f, _hideScaleTime = 0.05f, _delayBeforeHide = 2;

    Sequence _sequence;
    Checkout _checkout;
};
