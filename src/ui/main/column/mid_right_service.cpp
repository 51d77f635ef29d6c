#include "ui/main/column/mid_right_service.h"

#include <algorithm>
#include <deque>

#include "economy/account/user_manager.h"
#include "foundation/debug/debug_options.h"
#include "monetisation/ads_manager.h"
#include "monetisation/offer_manager.h"
#include "monetisation/popup_window_manager.h"
#include "progression/daily_reward_manager.h"

namespace MidRightService {

namespace {
/// The offers that may have an icon. Those for the player's first payment come before all other pop-up offers; of
/// several, the last one in the list comes first.
std::deque<const OfferState*> Candidates(const std::vector<OfferState*>& offers) {
    std::deque<const OfferState*> candidates;
    for (const OfferState* offer : offers) {
        const OffersDataItem::Type type = offer->OriginData.OfferType;
        if (type == OffersDataItem::Type::PopUp) candidates.push_back(offer);
        if (type == OffersDataItem::Type::FirstPayment && !offer->IsSoldByLimit()) candidates.push_front(offer);
    }
    return candidates;
}
}  // namespace

Due WhatIsDue() {
    using enum MainInterfaceElement;
    const MainInterfaceService& elements = UserManager::MainUi();
    Due due;
    due.HasTimeBonus = elements.IsEnabled(TimeBonus) && DailyRewardManager::IsTimeBonusActive();
    if (elements.IsEnabled(RewardOnTimer)) due.TimedRewards = PopupWindowManager::RewardOnTimer().CurrentStates();
    due.BucksSale = OfferManager::Bank().Sales().Bucks.Get();
    if (elements.IsEnabled(Offer)) {
        due.Offers = OfferManager::Offers().GetOffersMainUiBubblePanel();
        const int hidden = std::clamp(DebugOptions::Current().NumberOfOffersToHide, 0, int(due.Offers.size()));
        due.Offers.erase(due.Offers.begin(), due.Offers.begin() + hidden);
    }
    due.PiggyBank = OfferManager::PiggyBank().CurrentPiggyBank();
    due.HasFoodVideo = AdsManager::BonusVideo().IsFoodAdsAvailable();
    due.HasRateUs = UserManager::RateUs().IsShowRateUse && !UserManager::RateUs().IsDontShowAgain();
    due.HasRewardedAd = UserManager::UserLevel() > 3 && elements.IsEnabled(Ads) && AdsManager::RewardedAd().IsReady() &&
                        AdsManager::Limit().Check(AdsType::Ads);
    return due;
}

std::vector<Icon> GetIconsQueue(const Due& due) {
    using enum IconType;
    std::vector<Icon> icons;
    const auto add = [&](IconType type, int id = 0) {
        if (icons.size() < MostIcons) icons.push_back({type, id});
    };
    if (due.HasTimeBonus) add(TimeBonus);
    for (const RewardOnTimerState* reward : due.TimedRewards) {
        if (reward->OriginData.Type != WindowType::RewardOnTime) break;
        add(RewardOnTimer, reward->OriginData.Id);
    }
    if (due.BucksSale && due.BucksSale->OriginData.Duration > 0) add(BankSale, due.BucksSale->OriginData.Id);
    for (const OfferState* offer : Candidates(due.Offers)) add(Offer, offer->OriginData.Id);
    if (due.PiggyBank) add(PiggyBank, due.PiggyBank->OriginData.Id);
    if (due.HasFoodVideo) {  // this offer lasts only a minute, so it always gets a place
        if (icons.size() == MostIcons) icons.pop_back();
        add(EatVideo);
    }
    if (due.HasRateUs) add(RateUs);
    if (due.HasRewardedAd) add(Ads);
    return icons;
}

}  // namespace MidRightService
