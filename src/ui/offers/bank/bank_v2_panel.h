#pragma once
#include <vector>

#include "ui/framework/panel_base.h"
#include "ui/offers/bank/bank_page_services.h"

class BankSection;
class NavigationCurrencyPageScrollingPanel;
class SaleInformer;

/// The bank's pages with a sale's countdown. The panel takes no taps while it waits for goods or while goods fly.
class BankV2Panel : public NPanelBase<BankV2PanelService> {
public:
    struct Param {
        BankPage Page = BankPage::Coins;
    };
    void SetParams(Param param) { _param = param; }

    void InitialInitialize() override;
    void Initialize() override;
    void Reinitialize() override;
    void CleanUp() override;
    /// Shows the close button and the counters of the bank's page in view on the dashboard.
    void InitializeDashboard();
    void SetBlocked(bool isBlocked) { _darkScreen->TakesPointers = isBlocked; }

    static void Describe(Fields<BankV2Panel>& f);

private:
    /// What a tap on a card of the bank does before the card's own action: nothing, block further taps, or let the
    /// goods fly to their counter.
    enum class FirstStep { Nothing, Block, Fly };
    std::function<void(Image&)> FlyRewardOf(int sid, FirstStep step);

    void FillPages();
    void FillPage(BankPage page);
    void OnPageChange(int index);
    void ShowNeighbour(Image& goods, int index);
    void StartSaleCountdown();
    void PlayFxReward();

    std::vector<Ref<BankSection>> _sections;  // in the order of `BankPage`
    Ref<NavigationCurrencyPageScrollingPanel> _scrollingPanel;
    Ref<SaleInformer> _saleInformer;
    Ref<Image> _darkScreen;
    Ref<Image> _previousGoods, _nextGoods;  // on the arrows: what the neighbouring pages sell

    Param _param;
    BankPage _currentPage = BankPage::Coins;
    Ref<Image> _activeIcon;  // of the card that was tapped last
    int _activeSid = 0;
    bool _isInitialized = false, _areGoodsFlying = false;
};
