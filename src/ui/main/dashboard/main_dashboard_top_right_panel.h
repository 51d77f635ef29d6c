#pragma once
#include <functional>
#include <vector>

#include "ui/framework/counters/currency_dashboard.h"

class Button;

/// The right half of the dashboard: food, coins and bucks with their buttons to the bank, the room in the stock, and
/// the close button of windows that have none.
class MainDashboardTopRightPanel : public Component {
public:
    struct Params {
        bool IsIndicatorsButtonActive = true;  // the plus buttons, and the glows of sales
        bool IsGlowActive = true;
        bool IsCoinActive = true, IsBucksActive = true, IsFoodActive = true, IsStockActive = false;
        bool IsCrossButtonActive = false;
        int PagesBack = 0;  // pages back to the window's first one; there the cross is a cross, else an arrow
        std::function<void()> CrossButtonCallback{};
        std::function<void()> OpenBankCallback{};  // called after a plus button has opened the bank
        int IndentionInWidth = 0;                  // how much further left this half stands
        bool IsNeedAutoRefresh = true;             // true when the counters follow the stock
        bool IsInteractable = true;
    };

    void InitialInitialize();
    /// Makes the counters show the current world's materials.
    void BindToWorld();
    void Initialize(const Params& params);
    void CleanUp() { Initialize({}); }
    void Show() { SlideTo({0, 0}); }
    void Hide() { SlideTo({200, 200}); }

    /// Rolls this material's counter to its new amount.
    void RefreshIndicator(int sid);
    void RefreshAllIndicators();
    void LimitAnimation(CurrencyType type);
    /// The icon on the counter of this currency; null when the dashboard's right half has no such counter.
    Object* AnchorOf(int sid) const;

    static void Describe(Fields<MainDashboardTopRightPanel>& f);

private:
    InterfaceIndicator& Counter(CurrencyType type) const { return *_counters.at(std::size_t(type)); }
    void SlideTo(Vec2 position);
    void RefreshPromoBankState();
    void RefreshAdsMarkers();
    void OpenBank(CurrencyType type);
    void OnCoinButton() { OpenBank(CurrencyType::Coins); }
    void OnBucksButton() { OpenBank(CurrencyType::Dollars); }
    void OnFoodButton() { OpenBank(CurrencyType::Food); }
    void OnCrossButton();

    Ref<RectTransform> _indicators;
    std::vector<Ref<InterfaceIndicator>> _counters;  // in the order of `CurrencyType`
    Ref<Object> _crossButton, _crossImage, _backImage;
    Ref<Object> _glowCoin, _glowBucks, _adsMarkerCoin, _adsMarkerBucks, _adsMarkerFood;
    Params _params;
    MaterialSubscription _subscription;
    Sequence _animation;
};
