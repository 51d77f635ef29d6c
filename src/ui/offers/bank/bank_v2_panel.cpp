/*
 * Fills the bank's three pages with cards from their services and steers what happens between a
 * tap on a card and the arrival of its goods. A tap runs the card's `FlyReward`, which notes the
 * icon and the sid and may block the panel. The events of the page's service later lead back here,
 * to start the flight or to lift the block. The panel subscribes to these events in
 * `InitialInitialize` and `CleanUp` does not end that, so an event can arrive while the bank is
 * closed; `_isInitialized` tells the two cases apart.
 */
#include "ui/offers/bank/bank_v2_panel.h"

#include <iterator>
#include <utility>

#include "economy/account/user_manager.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "monetisation/offers/offer_states.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/main_dashboard_panel.h"
#include "ui/offers/bank/bank_item.h"
#include "ui/offers/bank/navigation_currency_page_scrolling_panel.h"
#include "ui/offers/sale_informer.h"

namespace {
// Must list the pages in the enum's order, from 0 on, since `ShowNeighbour` checks an index
// against the size of this array and then casts it to `BankPage`.
constexpr BankPage AllBankPages[] = {BankPage::Coins, BankPage::Bucks, BankPage::Food};
}  // namespace

void BankV2Panel::InitialInitialize() {
    for (const BankPage page : AllBankPages) {
        BankBaseService& service = Service.Of(page);
        service.OnGoodsCame.Subscribe(this, [this] { PlayFxReward(); });
        service.OnNotStarted.Subscribe(this, [this] { SetBlocked(false); });
        service.OnVideoSkipped.Subscribe(this, [this] {
            SetBlocked(false);
            // The bank may have been closed while the video ran; without this check,
            // `Reinitialize` would fill and open a panel that nobody sees.
            if (!_isInitialized) return;
            SetParams({});
            Reinitialize();
        });
    }
}

void BankV2Panel::Initialize() {
    _isInitialized = true;
    FillPages();
    // Fills the pages anew when a video comes or goes, a sale begins or ends, or the player's record changes, which
    // says what free items they have had.
    ShowsWorld(*this, {Shown::Offers, Shown::Player}, [this] {
        FillPages();
        // Looks at the page in view only. A sale that begins on another page gets its countdown
        // when `OnPageChange` reaches that page.
        if (Service.Of(_currentPage).Sale()) StartSaleCountdown();
    });
    _scrollingPanel->InitAtPage(int(_param.Page), [this](int index) { OnPageChange(index); });
}

// Also serves the first opening, because `CleanUp` returns at once while the panel is not
// initialized.
void BankV2Panel::Reinitialize() {
    CleanUp();
    Initialize();
}

void BankV2Panel::CleanUp() {
    // Reads and clears the flag in one step, so a second call, or one before the first
    // `Initialize`, does nothing.
    if (!std::exchange(_isInitialized, false)) return;
    // If this stayed true after a flight was cut short, the close button would do nothing at the
    // next opening.
    _areGoodsFlying = false;
    _saleInformer->CleanUp();
    _scrollingPanel->Clear();
    UiRewardV2FxSystem::Stop();
    // Refreshes the counters of all currencies, since some goods, like those of a payment that was put off, come
    // without an icon that flies to the counter.
    for (const BankPage page : AllBankPages) StockManager::Transaction().ForceRefreshMaterial(Service.Of(page).Sid());
}

// ---- the pages

void BankV2Panel::FillPages() {
    for (const BankPage page : AllBankPages) FillPage(page);
}

void BankV2Panel::FillPage(BankPage page) {
    BankBaseService& service = Service.Of(page);
    BankSection& section = *_sections.at(std::size_t(page));

    std::vector<BankItemData> packs = service.GetParamsByDefault();
    // A pack with a price in bucks blocks the panel until the service reports goods or a failure.
    // A pack for real money has no `Price`, so its tap only notes the icon and the sid.
    for (BankItemData& pack : packs)
        pack.FlyReward = FlyRewardOf(service.Sid(), pack.Price ? FirstStep::Block : FirstStep::Nothing);
    section.InitializeByDefault(packs);

    // Goods of a free item fly straight from the tap. The card for a video blocks the panel
    // instead, and the service's events decide what follows.
    const BankBaseService::ActionType action = service.GetActionType();
    const bool isFree = action == BankBaseService::ActionType::Free;
    std::optional<BankItemData> extra = service.GetParams();
    if (extra) extra->FlyReward = FlyRewardOf(service.Sid(), isFree ? FirstStep::Fly : FirstStep::Block);
    section.Initialize(action, extra);
}

void BankV2Panel::OnPageChange(int index) {
    _currentPage = BankPage(index);
    InitializeDashboard();
    StartSaleCountdown();
    ShowNeighbour(*_previousGoods, index - 1);
    ShowNeighbour(*_nextGoods, index + 1);
    MainInterfaceService& marks = UserManager::MainUi();
    if (_currentPage == BankPage::Coins) marks.IsEnableDashboardMarkCoin = false;
    if (_currentPage == BankPage::Bucks) marks.IsEnableDashboardMarkBucks = false;
    if (_currentPage == BankPage::Food) marks.IsEnableDashboardMarkFood = false;
}

/// Shows on an arrow what its page sells, since the left arrow would otherwise pass for a way back.
void BankV2Panel::ShowNeighbour(Image& goods, int index) {
    // At page 0 the left index is -1, and at page 2 the right one is 3. Both are skipped, so that
    // arrow keeps the picture it had.
    if (index >= 0 && index < std::ssize(AllBankPages))
        goods.SetSprite(IconHelper::LoadIcon(Service.Of(BankPage(index)).Sid()));
}

void BankV2Panel::InitializeDashboard() {
    IWindow& window = *GetObject().GetAbove<IWindow>();
    // Refuses to close during a flight, because closing runs `CleanUp`, which stops the effect.
    const auto close = [this, &window] {
        if (!_areGoodsFlying) window.CleanUp();
    };
    // The food page shows the counter of bucks beside that of food, since food is paid for in
    // bucks.
    UISystem::MainDashboardPanel()->Initialize(window,
                                               {.TopRightParams = {{.IsIndicatorsButtonActive = false,
                                                                    .IsCoinActive = _currentPage == BankPage::Coins,
                                                                    .IsBucksActive = _currentPage != BankPage::Coins,
                                                                    .IsFoodActive = _currentPage == BankPage::Food,
                                                                    .IsCrossButtonActive = true,
                                                                    .CrossButtonCallback = close}}});
}

void BankV2Panel::StartSaleCountdown() {
    const BankState* sale = Service.Of(_currentPage).Sale();
    _saleInformer->InitializeTimer(sale ? sale->SecondsLeft() : 0, {},
                                   PointerHelper::LoadLocale("flash:1584121567") + "   ");
}

// ---- the goods

std::function<void(Image&)> BankV2Panel::FlyRewardOf(int sid, FirstStep step) {
    // The service's events carry no data, so `PlayFxReward` relies on the icon and the sid noted
    // here by the latest tap. They must be set before the `Fly` step, which uses them at once.
    return [this, sid, step](Image& icon) {
        _activeIcon = &icon;
        _activeSid = sid;
        if (step == FirstStep::Block) SetBlocked(true);
        if (step == FirstStep::Fly) PlayFxReward();
    };
}

void BankV2Panel::PlayFxReward() {
    // Goods that come after the bank has closed have no card in view to fly from, so only their
    // counter is brought up to date.
    if (!_isInitialized) return StockManager::Transaction().ForceRefreshMaterial(_activeSid);
    // Needed even after a tap that did not block the panel, such as one on a pack for real money.
    SetBlocked(true);
    _areGoodsFlying = true;
    // The flight may outlast the panel, so the callback checks `self` before it touches a member.
    // It holds its own copy of the sid, which lets it refresh the right counter even when the
    // panel is gone.
    UiRewardV2FxSystem::Play(_activeSid, *_activeIcon, true, [self = Ref<BankV2Panel>(this), sid = _activeSid] {
        StockManager::Transaction().ForceRefreshMaterial(sid);
        if (!self) return;
        self->SetBlocked(false);
        self->_areGoodsFlying = false;
    });
}

void BankV2Panel::Describe(Fields<BankV2Panel>& f) {
    f("sections", &BankV2Panel::_sections);
    f("pager", &BankV2Panel::_scrollingPanel);
    f("saleInformer", &BankV2Panel::_saleInformer);
    f("darkScreen", &BankV2Panel::_darkScreen);
    f("previousGoods", &BankV2Panel::_previousGoods);
    f("nextGoods", &BankV2Panel::_nextGoods);
}
