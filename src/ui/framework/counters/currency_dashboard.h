#pragma once
#include <vector>

#include "ui/framework/counters/indicators.h"

enum class CurrencyType { Stock, Coins, Dollars, Food };

/// The strip of counters over a building's window ("parts/fields/currency_strip"): the world's coins and food, bucks,
/// room in the stock, workers and happiness.
class CurrencyDashboard : public Component {
public:
    struct InitialParams {
        bool IsAutoRefresh = false;  // true when the counters follow the stock
    };
    void InitialInitialize(const InitialParams& params) { _params = params; }
    /// Lets the counters show the current world's materials.
    void Initialize();
    void CleanUp();
    /// Rolls the counters of these materials to their new amounts; all counters for an empty list.
    void Refresh(const std::vector<int>& sidForRefresh);
    /// Shows the counters of these types, and hides the others.
    void SetActiveItem(const std::vector<CurrencyType>& types);

    void LimitAnimation(CurrencyType type) { _limitBlink.Play(Indicator(type).CountText()); }
    /// Lets a counter blink for the tutorial, with the spotlight on the food counter.
    void PlayLimitAnimation(CurrencyType type, std::function<void()> callback);

    void ButtonActionCoin() { OpenBank(Indicator(CurrencyType::Coins).Sid()); }
    void ButtonActionFood() { OpenBank(Indicator(CurrencyType::Food).Sid()); }
    void ButtonActionBuck() { OpenBank(Indicator(CurrencyType::Dollars).Sid()); }
    /// Opens the bank at the page of a currency, but not during a tutorial.
    static void OpenBank(int sid);

    static void Describe(Fields<CurrencyDashboard>& f);

private:
    InterfaceIndicator& Indicator(CurrencyType type) const { return *_indicators.at(std::size_t(type)); }
    void BindToWorld();
    void OnMaterialChange(int sid);

    std::vector<Ref<InterfaceIndicator>> _indicators;  // in the order of `CurrencyType`
    Ref<SliderInterfaceIndicator> _sliderIndicatorHappines;
    Ref<Label> _workerText;
    Ref<Image> _workerImage;
    InitialParams _params;
    MaterialSubscription _subscription;
    LimitBlink _limitBlink;
};
