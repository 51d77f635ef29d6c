/*
 * Fills the right half of the dashboard and keeps it current. `Initialize` stores a full copy of
 * its params, and the subscriptions made in `InitialInitialize` read that copy at the moment of an
 * event to decide whether to act. `BindToWorld` gives the counters their sids, and the anchors, ad
 * markers and bank buttons later read the sids back from the counters, so it has to run before
 * these are asked for. Glows and ad markers are worked out anew from the bank's current sales at
 * each refresh.
 */
#include "ui/main/dashboard/main_dashboard_top_right_panel.h"

#include "economy/account/user_manager.h"
#include "economy/locale/locale_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/pictures.h"
#include "monetisation/ads/advertising_service.h"
#include "monetisation/offer_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/framework/windows/purpose.h"
#include "ui/framework/windows/second_taps.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/panel_slide.h"
#include "world/world_manager.h"

void MainDashboardTopRightPanel::Describe(Fields<MainDashboardTopRightPanel>& f) {
    using P = MainDashboardTopRightPanel;
    f("indicators", &P::_indicators);
    f("counters", &P::_counters);
    f("crossButton", &P::_crossButton);
    f("crossImage", &P::_crossImage);
    f("backImage", &P::_backImage);
    f("glowCoin", &P::_glowCoin);
    f("glowBucks", &P::_glowBucks);
    f("adsMarkerCoin", &P::_adsMarkerCoin);
    f("adsMarkerBucks", &P::_adsMarkerBucks);
    f("adsMarkerFood", &P::_adsMarkerFood);
    f.Method("OnCoinButton", &P::OnCoinButton);
    f.Method("OnBucksButton", &P::OnBucksButton);
    f.Method("OnFoodButton", &P::OnFoodButton);
    f.Method("OnCrossButton", &P::OnCrossButton);
}

void MainDashboardTopRightPanel::InitialInitialize() {
    OfferManager::Bank().BankOfferChanged.Subscribe(this, [this] { RefreshPromoBankState(); });
    // The flag is read when a material changes, not when subscribing, so a later `Initialize` can
    // pause or resume the counters without touching the subscription.
    _subscription.Begin(*this, [this](int sid) {
        if (_params.IsNeedAutoRefresh) RefreshIndicator(sid);
    });
    ShowsWorld(*this, {Shown::Offers}, [this] {
        if (_params.IsIndicatorsButtonActive) RefreshAdsMarkers();  // a video has come or gone
    });
    LocaleManager::OnChangedLanguage().Subscribe(this, [this] { RefreshAllIndicators(); });  // "98.7K" becomes "98,7K"
}

void MainDashboardTopRightPanel::BindToWorld() {
    const auto bind = [this](CurrencyType type, int sid) {
        Counter(type).InitialInitialize(sid, type == CurrencyType::Food);
        Counter(type).Icon->SetSprite(IconHelper::LoadIcon(sid));
    };
    // Coins and food take their sids from the current world's data, so a counter bound for another
    // world would follow the wrong material until this runs again.
    const WorldCharacteristicDataConstant& world = WorldManager::WorldData().Constant;
    bind(CurrencyType::Stock, StockManager::Volume);
    bind(CurrencyType::Coins, world.Coins);
    bind(CurrencyType::Dollars, StockManager::Bucks);
    bind(CurrencyType::Food, world.Food);
}

void MainDashboardTopRightPanel::Initialize(const Params& params) {
    // Has to be worked out before `_params` is overwritten. While auto refresh was off, the
    // subscription dropped changes, so going from off to on needs a full refresh, which follows
    // once the counters are initialized. From on to on nothing was missed.
    const bool hasMissedChanges = !_params.IsNeedAutoRefresh && params.IsNeedAutoRefresh;
    _params = params;
    _crossButton->SetActive(params.IsCrossButtonActive);
    // Tells the close button, which all windows share, which window it closes now, so that a double tap does not close
    // the next window too.
    const auto& windows = WindowManager::OpenedWindows();
    Purpose::Say(*_crossButton, windows.empty() ? nullptr : windows.back()->Type, params.PagesBack);
    // One of the two images shows as long as `PagesBack` is not negative: 0 gives the cross, 2
    // gives the arrow.
    _backImage->SetActive(params.PagesBack > 0);
    _crossImage->SetActive(params.PagesBack == 0);
    Get<CanvasGroup>()->IsInteractable = params.IsInteractable;
    RectTransform& area = *Get<RectTransform>();
    // Both horizontal offsets get the same value, so an indention of 40 puts both at -40 while the
    // vertical ones stay. The shift replaces the old offsets instead of adding to them, so
    // repeated calls do not push the panel further.
    const float shift = -float(params.IndentionInWidth);
    area.SetOffsets({shift, area.OffsetMin().y}, {shift, area.OffsetMax().y});

    Counter(CurrencyType::Coins).Initialize(params.IsCoinActive, params.IsIndicatorsButtonActive);
    Counter(CurrencyType::Dollars).Initialize(params.IsBucksActive, params.IsIndicatorsButtonActive);
    Counter(CurrencyType::Food).Initialize(params.IsFoodActive, params.IsIndicatorsButtonActive);
    Counter(CurrencyType::Stock).Initialize(params.IsStockActive, params.IsIndicatorsButtonActive);
    if (hasMissedChanges) RefreshAllIndicators();
    if (params.IsIndicatorsButtonActive) RefreshAdsMarkers();
    // Runs whether or not the plus buttons are active, because it also has to switch the glows off
    // when they are not.
    RefreshPromoBankState();
    // Overrides the params: when the main interface has this element disabled, the whole half is
    // hidden. The class reads the setting only here, so a change shows at the next `Initialize`.
    GetObject().SetActive(UserManager::MainUi().IsEnabled(MainInterfaceElement::TopRightIndicators));
}

void MainDashboardTopRightPanel::SlideTo(Vec2 position) {
    SlidePanel(_animation, *_indicators, position);
}

// ---- the counters

void MainDashboardTopRightPanel::RefreshIndicator(int sid) {
    for (const auto& counter : _counters) counter->OnMaterialChange(sid);
}

void MainDashboardTopRightPanel::RefreshAllIndicators() {
    for (const auto& counter : _counters) counter->RefreshIndicator(true);
}

// A type without a counter is ignored here, whereas `Counter` would throw from `at`.
void MainDashboardTopRightPanel::LimitAnimation(CurrencyType type) {
    if (std::size_t(type) < _counters.size()) Counter(type).LimitAnimation();
}

// Stock is not among the types searched, so its sid gives null. A sid of 0 is turned away first,
// so that it cannot match a counter whose own sid is 0.
Object* MainDashboardTopRightPanel::AnchorOf(int sid) const {
    for (const auto type : {CurrencyType::Coins, CurrencyType::Dollars, CurrencyType::Food})
        if (sid != 0 && Counter(type).Sid() == sid) return &Counter(type).Icon->GetObject();
    return nullptr;
}

// ---- what the bank has to offer

void MainDashboardTopRightPanel::RefreshPromoBankState() {
    // A glow needs active plus buttons, a sale, and at least 2 seconds left on it: with 2 seconds
    // left it still glows, with 1 it does not.
    const auto glows = [this](const Ref<BankState>& sale) {
        return _params.IsIndicatorsButtonActive && sale && sale->SecondsLeft() >= 2;
    };
    const ActiveBankOffer sales = OfferManager::Bank().Sales();
    _glowCoin->SetActive(glows(sales.Coins));
    _glowBucks->SetActive(glows(sales.Bucks));
}

void MainDashboardTopRightPanel::RefreshAdsMarkers() {
    // Level 3 is not enough, level 4 is. When this is false, `waits` returns before it asks the
    // advertising service.
    const bool areOffered = !TutorialManager::IsTutorialActive() && UserManager::UserLevel() > 3;
    const auto waits = [&](CurrencyType type, bool isBankLimit) {
        return areOffered && AdvertisingService::GetCurrencyWatchAddData(Counter(type).Sid(), isBankLimit);
    };
    const MainInterfaceService& marks = UserManager::MainUi();
    const ActiveBankOffer sales = OfferManager::Bank().Sales();
    // A sale on coins or bucks hides the ad marker of that currency, even in its last second, when
    // the glow is already off. Food has no sale to look at, so only its mark setting and a waiting
    // video count.
    _adsMarkerCoin->SetActive(marks.IsEnableDashboardMarkCoin && !sales.Coins && waits(CurrencyType::Coins, true));
    _adsMarkerBucks->SetActive(marks.IsEnableDashboardMarkBucks && !sales.Bucks && waits(CurrencyType::Dollars, true));
    _adsMarkerFood->SetActive(marks.IsEnableDashboardMarkFood && waits(CurrencyType::Food, false));
}

// ---- the buttons. Their callbacks are copied, since they may arrange the dashboard anew.

void MainDashboardTopRightPanel::OpenBank(CurrencyType type) {
    if (SecondTaps::IsMeantForCross()) return;  // many windows have their cross where a plus button appears
    // Taken before the bank opens, since a window that opens may call `Initialize` and replace
    // `_params`. The callback that runs is the one that was set when the player tapped.
    const auto callback = _params.OpenBankCallback;
    WindowManagerHelper::OpenBank(Counter(type).Sid());
    if (callback) callback();
}

void MainDashboardTopRightPanel::OnCrossButton() {
    // The copy lives until the call returns, so an `Initialize` from inside the callback replaces
    // the function in `_params` and not the one that is running.
    if (const auto callback = _params.CrossButtonCallback) callback();
}
