#pragma once
#include <functional>

#include "engine/ui/label.h"
#include "monetisation/offers/offer_states.h"

class SaleInformer;

// The cards on the front page of the catalogue of offers. They keep only ids of offers and banners, since every load
// replaces their states.

/// The card of a banner, which leads to its offers.
class BigBannerItem : public Component {
public:
    void Initialize(const BannerState& banner, const Atlas* pictures, std::function<void()> openPanel);
    static void Describe(Fields<BigBannerItem>& f);

private:
    void OnClick();

    Ref<Image> _cardImage;
    Ref<Label> _title;
    Ref<Object> _tag;
    int _id = 0;
    std::function<void()> _openPanel;
};

/// A pack of materials in the row below the banners.
class SmallBannerItem : public Component {
public:
    void Initialize(const OfferState& pack, std::function<void()> openPanel);
    static void Describe(Fields<SmallBannerItem>& f);

private:
    void OnClick();

    Ref<Object> _tagSale, _sold;
    std::function<void()> _openPanel;
};

/// The heading of the catalogue's front page, with the time left of the banner that ends first.
class BannersTimer : public Component {
public:
    /// Starts the countdown. `onOver` is called when the banner that ends first is over.
    void Initialize(std::function<void()> onOver);
    void CleanUp();
    static void Describe(Fields<BannersTimer>& f);

    /// Shows a calendar for a time in days, and a stopwatch for less.
    static void ShowIcon(Image& image, bool isDays);

private:
    Ref<Label> _text, _days;
    Ref<Image> _image;
    Ref<SaleInformer> _timer;
};

/// Counts down to the end of an offer or a banner, even if that is this very second.
void CountDownToEnd(SaleInformer& countdown, std::int64_t secondsLeft, std::function<void()> onOver);
/// The seconds until a banner ends, below 1 when it is over. Not for endless banners.
std::int64_t SecondsLeftOf(const BannerState& banner);
