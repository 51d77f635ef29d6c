/*
 * Fills the cards on the catalogue's front page and runs the time in its heading. The cards get
 * their states from the panel on every fill, keep no pointer to them, and answer a click through
 * the callback given with the fill. The heading picks the banner that ends first, counts whole
 * days with a plain timer, and hands the last day to a `SaleInformer`. The two free functions for
 * remaining time also serve other code of the catalogue.
 */
#include "ui/main/navigation/catalogue/banner_items.h"

#include <algorithm>
#include <optional>

#include "foundation/lookups/constant_lists.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "monetisation/offer_manager.h"
#include "server/time/timer.h"
#include "server/time/unix_time.h"
#include "ui/framework/fields/slots.h"
#include "ui/main/navigation/catalogue/offer_style.h"
#include "ui/offers/sale_informer.h"

// A remaining time of 0 or -30 seconds is raised to 2, so the countdown never starts with nothing
// left to count.
void CountDownToEnd(SaleInformer& countdown, std::int64_t secondsLeft, std::function<void()> onOver) {
    constexpr std::int64_t ShortestCountdown = 2;
    countdown.InitializeTimer(std::max(secondsLeft, ShortestCountdown), std::move(onOver));
}

// The end is the start plus the duration. With a duration of 0 the result would mean nothing, so
// callers test the duration first.
std::int64_t SecondsLeftOf(const BannerState& banner) {
    return UnixTime::GetRemainingTimeProcess(banner.StartTime() + banner.OriginData.Duration);
}

// ---- a banner

void BigBannerItem::Describe(Fields<BigBannerItem>& f) {
    f("picture", &BigBannerItem::_cardImage);
    f("title", &BigBannerItem::_title);
    f("tag", &BigBannerItem::_tag);
    f.Method("OnClick", &BigBannerItem::OnClick);
}

// Without an atlas, the card stands without a picture. The tag is set only here, so a click
// removes it at the next fill.
void BigBannerItem::Initialize(const BannerState& banner, const Atlas* pictures, std::function<void()> openPanel) {
    _id = banner.OriginData.Id;
    _openPanel = std::move(openPanel);
    GetObject().Name = fmt::format("banner{}", _id);
    _title->SetText(PointerHelper::LoadLocale(banner.OriginData.Title));
    _cardImage->SetSprite(pictures ? pictures->Find(banner.OriginData.View) : nullptr);
    _tag->SetActive(!banner.SaveData.IsReviewed());
}

void BigBannerItem::OnClick() {
    // The banner is looked up anew, as its state may have been replaced since the fill. If it is
    // gone, the panel's callback still runs.
    if (BannerState* banner = OfferManager::Banners().GetById(_id)) banner->SaveData.SetReviewed(true);
    if (const auto open = _openPanel) open();  // copied, since the call may fill this card anew
}

// ---- a pack

void SmallBannerItem::Describe(Fields<SmallBannerItem>& f) {
    f("sale", &SmallBannerItem::_tagSale);
    f("sold", &SmallBannerItem::_sold);
    f.Method("OnClick", &SmallBannerItem::OnClick);
}

void SmallBannerItem::Initialize(const OfferState& pack, std::function<void()> openPanel) {
    const OfferMaterialPackData& data = pack.OriginData.OfferMaterialPackData;
    _openPanel = std::move(openPanel);
    GetObject().Name = fmt::format("smallBanner{}", pack.OriginData.Id);
    Get<OfferStyle>()->SetStyle(data.BackType);
    Get<PackContents>()->Initialize(data.Materials);
    // A sold-out pack shows only the sold mark, even if it has a discount.
    _tagSale->SetActive(data.Discount && !pack.IsSoldByLimit());
    _sold->SetActive(pack.IsSoldByLimit());
}

void SmallBannerItem::OnClick() {
    if (const auto open = _openPanel) open();
}

// ---- the time

void BannersTimer::Describe(Fields<BannersTimer>& f) {
    f("text", &BannersTimer::_text);
    f("icon", &BannersTimer::_image);
    f("days", &BannersTimer::_days);
    f("countdown", &BannersTimer::_timer);
}

void BannersTimer::Initialize(std::function<void()> onOver) {
    std::optional<std::int64_t> left;
    // Endless banners, with a duration of 0, are passed over. `left` stays empty if no banner has
    // an end, which selects the other heading and starts no timer.
    for (const BannerState* banner : OfferManager::Banners().GetCollection())
        if (banner->OriginData.Duration > 0 && (!left || SecondsLeftOf(*banner) < *left)) left = SecondsLeftOf(*banner);

    // Stops both the day timer and the countdown of an earlier call, so that repeated calls never
    // leave two running.
    CleanUp();
    const int days = int(left.value_or(0) / UnixTime::TwentyFourHoursInSeconds);
    _text->SetText(PointerHelper::LoadLocale(left ? "flash:1594284052" : "flash:1579088862"));
    if (ShowIfAny(*_image, left)) ShowIcon(*_image, days > 0);
    if (ShowIfAny(*_days, days > 0)) {
        _days->SetText(CountedWords::Days(days));
        // The extra second carries the timer past the day's edge. With 200000 seconds left, 2 days
        // are shown and the timer waits 27201 seconds; then 172799 are left, which gives 1 day.
        // Below one day, the next call starts the countdown instead.
        const auto restOfDay = float(*left % UnixTime::TwentyFourHoursInSeconds + 1);
        Timer::StartTimer(
            this, [this, onOver] { Initialize(onOver); }, restOfDay, 0);
    } else if (left) {
        CountDownToEnd(*_timer, *left, std::move(onOver));
    }
}

void BannersTimer::CleanUp() {
    Timer::RemoveCallbacks(this);
    _timer->CleanUp();
}

void BannersTimer::ShowIcon(Image& image, bool isDays) {
    image.SetSprite(isDays ? PointerHelper::LoadSprite("calendar", AtlasPackingTag::IC)
                           : IconHelper::LoadIcon(ListConstant::Stopwatch));
}
