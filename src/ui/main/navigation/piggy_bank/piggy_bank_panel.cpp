/*
 * Shows the player's piggy bank and sells its contents. `ShowPig` derives the texts, bar and
 * button from one `PiggyBankState`, and serves both opening and refreshing. A tap goes through
 * `OnBuyButton`, which checks the offer once more before handing the purchase to `_checkout`. The
 * help lies over the hub and locks its close button, so the section's `CleanUp` closes the help
 * too.
 */
#include "ui/main/navigation/piggy_bank/piggy_bank_panel.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "monetisation/iap_manager.h"
#include "monetisation/offer_manager.h"
#include "ui/framework/dialog/personage_season_service.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/main/navigation/navigation_window.h"

// ---- the help

void PiggyBankHelpPanel::Describe(Fields<PiggyBankHelpPanel>& f) {
    f("text", &PiggyBankHelpPanel::_mainText);
    f("banker", &PiggyBankHelpPanel::_zevid);
    f.Method("Initialize", &PiggyBankHelpPanel::Initialize);
    f.Method("CleanUp", &PiggyBankHelpPanel::CleanUp);
}

void PiggyBankHelpPanel::Initialize() {
    const PiggyBankState* pig = OfferManager::PiggyBank().ActivePiggyBank();
    // Leaves before the hub is blurred and locked, so that without a piggy bank the hub stays
    // usable.
    if (!pig) return;
    NavigationWindow& hub = *GetObject().GetAbove<NavigationWindow>();
    hub.ActivateBlur();
    hub.SetCleanUpLocked(true);
    GetObject().SetActive(true);

    const auto& bucks = pig->OriginData.PiggyBankOfferData.Bucks;
    // The text has three placeholders: `%n` takes the minimum, `%d` the maximum and `%x` the
    // `OrderPrice`.
    std::string text = PointerHelper::LoadLocale("flash:1615285381");
    text = Replace(text, "%n", std::to_string(bucks.Reward.First));
    text = Replace(text, "%d", std::to_string(bucks.Reward.Second));
    _mainText->SetText(Replace(text, "%x", std::to_string(bucks.OrderPrice)));
}

void PiggyBankHelpPanel::CleanUp() {
    // Undoes what `Initialize` did to the hub. It also runs when the section closes without the
    // help having been opened, so it must not rely on a lock or blur being there.
    NavigationWindow& hub = *GetObject().GetAbove<NavigationWindow>();
    GetObject().SetActive(false);
    hub.DisableBlur();
    hub.SetCleanUpLocked(false);
}

// ---- the section

void PiggyBankPanel::Describe(Fields<PiggyBankPanel>& f) {
    using P = PiggyBankPanel;
    f.Base<NavigationPanel>();
    f("board", &P::_mainPanel);
    f("minimum", &P::_bucksReward1);
    f("maximum", &P::_bucksReward2);
    f("text", &P::_mainText);
    f("price", &P::_priceText);
    f("saved", &P::_currentBucksText);
    f("savedIcon", &P::_currentBucksIcon);
    f("heap", &P::_bucks);
    f("button", &P::_buyButton);
    f("bar", &P::_progressbar);
    f("minimumMark", &P::_minimumMark);
    f("help", &P::_helpPanel);
    f("atlas", &P::_atlasReference);
    f.Method("OnBuyButton", &P::OnBuyButton);
}

Routine PiggyBankPanel::LoadDependency() {
    const Atlas* atlas = co_await AddressableManager::LoadAtlas(&_atlasReference, NavigationWindow::ArtKey);
    // If there is no atlas, the heap gets a null sprite and loading goes on to the banker.
    _bucks->SetSprite(atlas ? atlas->Find("PiggyMoney_sm") : nullptr);
    co_await LoadInto(&_helpPanel->Banker(), PersonageSeasonService::TryGetPersonage("Zevid_Confident"));
}

void PiggyBankPanel::Initialize() {
    const PiggyBankState* pig = OfferManager::PiggyBank().ActivePiggyBank();
    // Without a piggy bank the board is hidden and the error logged, yet the counter is still
    // arranged and the section still opens.
    if (ShowIfAny(*_mainPanel, pig))
        ShowPig(*pig);
    else
        Log::Error("the design data has no piggy bank");
    ShowBucksCounter();
    NavigationPanel::Initialize();
}

void PiggyBankPanel::Refresh() {
    const PiggyBankState* pig = OfferManager::PiggyBank().CurrentPiggyBank();
    if (!pig) return Hub().CleanUp();  // the piggy bank's time is over
    ShowPig(*pig);
    NavigationPanel::Refresh();
}

void PiggyBankPanel::CleanUp() {
    // The purchase was given callbacks that hold `this`, so the checkout is told to forget it as
    // the section closes.
    _checkout.Forget();
    _helpPanel->CleanUp();
    NavigationPanel::CleanUp();
}

void PiggyBankPanel::ShowPig(const PiggyBankState& pig) {
    using PointerHelper::LoadLocale;
    const PiggyBankOfferData& data = pig.OriginData.PiggyBankOfferData;
    const int saved = pig.SaveData.BucksInPiggyBank(), least = data.Bucks.Reward.First, most = data.Bucks.Reward.Second;
    // The share of the bar to fill, capped at 1. The divisor is at least 1, so a maximum of 0 does
    // not divide by zero. With a maximum of 200, 50 bucks give 0.25 and 250 give 1.
    const auto partOfFull = [most](int bucks) { return std::min(1.0f, float(bucks) / float(std::max(most, 1))); };
    const bool isForSale = pig.IsForSale(), isOnItsWay = pig.IsPaymentOnItsWay();

    _bucksReward1->SetText(fmt::format("x{}", least));
    _bucksReward2->SetText(fmt::format("x{}", most));
    _currentBucksText->SetText(fmt::format("x{}", saved));
    _progressbar->SetValue(partOfFull(saved));
    // Both anchors share one point, which puts the mark at the minimum's share of the bar's width
    // and half its height.
    _minimumMark->SetAnchors({{partOfFull(least), 0.5f}, {partOfFull(least), 0.5f}});
    _bucks->GetObject().SetActive(isForSale || isOnItsWay);

    // A pig that is for sale takes the first text even if a payment is on its way as well.
    _mainText->SetText(LoadLocale(isForSale    ? "flash:1615296096"
                                  : isOnItsWay ? "purchase:onItsWay"
                                               : "flash:1615296151"));
    _priceText->SetText(LoadLocale("flash:1615296339") + " " +
                        Checkout::PriceOn(*_priceText, data.PlatformPriceKey, pig.OriginData.Id));
    // While a payment is on its way and the pig is not for sale, the button stays visible but
    // cannot be pressed. In neither state is it shown.
    _buyButton->GetObject().SetActive(isForSale || isOnItsWay);
    _buyButton->SetInteractable(isForSale);

    // Starts from the present padding so that the other three values stay as they are. The fourth
    // depends on whether the button is shown, and the layout is rebuilt once it is set.
    glm::vec4 padding = _mainPanel->Padding();
    padding[3] = isForSale || isOnItsWay ? 40 : 120;
    _mainPanel->SetPadding(padding);
    _mainPanel->Area().Rebuild();
}

/// Shows only the counter of bucks. It does not follow the stock, but waits for the bucks that fly to it.
void PiggyBankPanel::ShowBucksCounter() const {
    MainDashboardPanel::Params params;
    params.TopRightParams = {.IsIndicatorsButtonActive = false,
                             .IsGlowActive = false,
                             .IsCoinActive = false,
                             .IsFoodActive = false,
                             .IndentionInWidth = 300,
                             .IsNeedAutoRefresh = false};
    Hub().ArrangeDashboard(std::move(params));
}

void PiggyBankPanel::OnBuyButton() {
    const PiggyBankState* pig = OfferManager::PiggyBank().ActivePiggyBank();
    if (!pig) return;
    const PiggyBankOfferData& data = pig->OriginData.PiggyBankOfferData;
    // The offer may have changed since the button was drawn. `Refresh` then redraws the pig, or
    // closes the hub if there is none left.
    if (!OfferManager::IsForSale(pig->OriginData.Id, data.PlatformPriceKey)) return Refresh();  // the pig as it is now
    // Handed over as a function, so the icon's parameters are worked out when the checkout calls
    // it and not at this point.
    const auto goods = [this] {
        return std::vector{UiRewardV2FxSystem::GetParamsFromIcon(StockManager::Bucks, *_currentBucksIcon, true)};
    };
    _checkout.Buy({.ProductKey = data.PlatformPriceKey,
                   .OfferId = pig->OriginData.Id,
                   .OnPaid = [this] { _buyButton->SetInteractable(false); },
                   .Goods = goods});
}
