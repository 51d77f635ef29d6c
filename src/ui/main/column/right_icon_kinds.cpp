#include "ui/main/column/right_icon_kinds.h"

#include <fmt/format.h>

#include <stdexcept>

#include "economy/account/user_manager.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads_manager.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/popup_window_manager.h"
#include "progression/daily_reward_manager.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/offers/offer_windows.h"
#include "ui/progression/bonuses/time_bonus_window.h"
#include "ui/progression/popups/popup_window.h"

namespace {

using LabelColor = OfferMainUiBubble::ColorType;

// ---- gifts

/// The icon of a gift that the player waits for. From the last second on it says "Take it!"
RightIconFace GiftFace(std::vector<std::string> pictures, std::int64_t secondsLeft, std::string countdown) {
    const bool isReady = secondsLeft < 2;
    return {.Pictures = std::move(pictures),
            .Text = isReady ? PointerHelper::LoadLocale("flash:1491399820574") : std::move(countdown),
            .Color = isReady ? LabelColor::Green : LabelColor::Blue,
            .IsActive = isReady};
}

RightIconFace TimeBonusFace(int) {
    if (!DailyRewardManager::IsTimeBonusActive()) return {.IsOver = true};
    const int left = DailyRewardManager::GetTimeBonusTime();
    return GiftFace({}, left, CountedWords::TimeLeft(left));
}

RightIconFace TimedRewardFace(int id) {
    const RewardOnTimerState* gift = PopupWindowManager::RewardOnTimer().GetById(id);
    if (!gift || gift->State() != IntervalState::Current) return {.IsOver = true};
    const std::int64_t left = UnixTime::GetRemainingTimeProcess(gift->EndTime());
    return GiftFace({"RewardOnTimeIcon"}, left, CountedWords::TimeLeft(left));
}

void OpenTimedReward(int id) {
    if (RewardOnTimerState* gift = PopupWindowManager::RewardOnTimer().GetById(id))
        WindowManager::AddUniqueWithBlock<PopupWindow>(WindowPriority::OverOtherWindows,
                                                       RewardOnTimerPanelParams(gift));
}

// ---- offers

std::string MaterialPreview(int sid) {
    if (AdminDataHelper::IsFood(sid)) return "QX_Food_Pack_L";
    if (AdminDataHelper::IsCoin(sid)) return "Coins_L";
    return AdminDataHelper::isBuck(sid) ? "Bucks_L" : IconHelper::GetSpriteName(sid);
}

std::vector<std::string> PreviewsOf(const std::vector<ScriptableIntInt>& materials) {
    std::vector<std::string> previews;
    for (const ScriptableIntInt& material : materials) previews.push_back(IconHelper::GetSpriteName(material.Key));
    if (previews.empty()) previews.emplace_back("gift");
    return previews;
}

std::vector<std::string> OfferPictures(const OffersDataItem& offer) {
    if (const std::string& own = offer.OfferMainUiBubble.OverrideIconOnMainUI; !own.empty()) return {own};
    switch (offer.OfferType) {
        using enum OffersDataItem::Type;
        case MaterialsPack:
            return PreviewsOf(offer.OfferMaterialPackData.Materials);
        case Unit:
            return {IconHelper::GetSpriteName(offer.OfferUnitData.UnitSid)};
        case ThemedMaterial:
            return {MaterialPreview(offer.OfferThemedMaterialData.MaterialSid)};
        case Bank:
            return {MaterialPreview(offer.BankOfferData.MaterialSid)};
        case PopUp:
            return PreviewsOf(offer.PopUpOfferData.Rewards);
        case FirstPayment:
            return {"FirstPaymentIcon"};
        default:
            throw std::invalid_argument(fmt::format("offer {} is of a type that has no icon", offer.Id));
    }
}

std::string OfferText(const OfferState& offer) {
    using enum OfferMainUiBubble::TextType;
    const OfferMainUiBubble::TextType type = offer.OriginData.OfferMainUiBubble.Text;
    if (type == Stars5) return {};
    if (offer.OriginData.Duration <= 0) return PointerHelper::LoadLocale("main:offer");
    if (type == TextSale) return PointerHelper::LoadLocale("main:sale");
    if (type == TextNew && !offer.SaveData.IsReviewed()) return PointerHelper::LoadLocale("main:new");
    return CountedWords::TimeLeft(offer.SecondsLeft());
}

RightIconFace OfferFace(int id) {
    const OfferState* offer = OfferManager::Offers().GetById(id);
    if (!offer || offer->State() != IntervalState::Current) return {.IsOver = true};
    const OfferMainUiBubble& bubble = offer->OriginData.OfferMainUiBubble;
    return {.Pictures = OfferPictures(offer->OriginData),
            .Text = OfferText(*offer),
            .Color = bubble.Color,
            .HasStars = bubble.Text == OfferMainUiBubble::TextType::Stars5,
            .IsActive = !offer->SaveData.IsReviewed(),
            .IsGlowing = !offer->SaveData.IsReviewed() && bubble.IsGlowOnActive};
}

void OpenOffer(int id) {
    WindowManager::AddUniqueWithBlock<PopUpOfferWindow>(WindowPriority::Low, PopUpOfferWindow::Params(id));
}

// ---- the bank

RightIconFace BankSaleFace(int) {
    const Ref<BankState> sale = OfferManager::Bank().Sales().Bucks;
    if (!sale) return {.IsOver = true};
    return {.Pictures = {"Bucks_L"}, .Text = CountedWords::TimeLeft(sale->SecondsLeft()), .Color = LabelColor::Red};
}

RightIconFace PiggyBankFace(int) {
    const PiggyBankState* pig = OfferManager::PiggyBank().CurrentPiggyBank();
    if (!pig) return {.IsOver = true};
    const bool isFull = pig->IsFull();
    RightIconFace face{.Pictures = {"piggy_bank"}, .Color = LabelColor::Pink, .IsActive = isFull};
    if (isFull)
        face.Text = PointerHelper::LoadLocale("main:full");
    else if (pig->SecondsLeft() > 0)
        face.Text = CountedWords::TimeLeft(pig->SecondsLeft());
    return face;
}

void OpenStoreOffer(int id) {
    if (IapManager::IsInitialized())
        WindowManager::AddQueue<PopUpOfferWindow>(WindowPriority::High, PopUpOfferWindow::Params(id));
}

// ---- videos and the rating

RightIconFace FoodVideoFace(int) {
    const BonusVideoService& video = AdsManager::BonusVideo();
    return {.Pictures = {"QX_Food_Video"},
            .Text = CountedWords::TimeLeft(video.FoodTimer()),
            .Color = LabelColor::Purple,
            .IsGlowing = true,
            .IsOver = !video.IsFoodAdsAvailable()};
}

RightIconFace VideoFace(int) {
    return {.Pictures = {"IconVideo"},
            .IsOver = !AdsManager::Limit().Check(AdsType::Ads) || !AdsManager::RewardedAd().IsOffered()};
}

/// The icon that asks the player to rate the game. It stays until they have answered.
RightIconFace RatingFace(int) {
    return {.Pictures = {"Star_RateUs"}, .IsActive = false, .IsOver = UserManager::RateUs().IsDontShowAgain()};
}

void OpenCinema(int) {
    WindowManager::AddUniqueWithBlock<NavigationWindow>(
        WindowPriority::OverOtherWindows, NavigationWindow::Params(SidePanelService::Sections::WatchAds, 0));
}

template <class TWindow>
void OpenPlainly(int) {
    WindowManager::AddUnique<TWindow>(WindowPriority::High);
}

}  // namespace

const RightIconKind& RightIconKind::Of(MidRightService::IconType type) {
    // All kinds of icon in the right column, in the order of `IconType`.
    static constexpr RightIconKind Kinds[] = {
        {TimeBonusFace, OpenPlainly<TimeBonusWindow>},
        {OfferFace, OpenOffer},
        {VideoFace, OpenCinema},
        {FoodVideoFace, OpenPlainly<FoodAdsVideoWindow>},
        {RatingFace, [](int) { UserManager::RateUs().CheckAndShow(); }},
        {TimedRewardFace, OpenTimedReward},
        {BankSaleFace, OpenStoreOffer},
        {PiggyBankFace, OpenStoreOffer},
    };
    static_assert(std::size(Kinds) == std::size_t(MidRightService::IconType::PiggyBank) + 1);
    return Kinds[std::size_t(type)];
}
