/*
 * Keeps the counters for resources, workers and happiness in step with the stock. `Initialize`
 * binds the indicators to the world's materials, fills them and subscribes to changes; from then
 * on `OnMaterialChange` refreshes what a change touches, until `CleanUp` ends the subscription.
 * During the main tutorial, the worker counter works with a fixed number in place of the city's
 * own.
 */
#include "ui/framework/counters/currency_dashboard.h"

#include <fmt/format.h>

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/guidance/tutorial_focus_v2.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "units/workers/techno_manager.h"
#include "world/world_manager.h"

namespace {
/// How many workers the counter shows during the main tutorial, whatever the city has.
constexpr int TutorialWorkers = 4;

bool IsInMainTutorial() {
    return !PlayState::IsMainTutorialComplete() && PlayState::IsTutorialActive();
}
}  // namespace

void CurrencyDashboard::Describe(Fields<CurrencyDashboard>& f) {
    f("indicators", &CurrencyDashboard::_indicators);
    f("happiness", &CurrencyDashboard::_sliderIndicatorHappines);
    f("workerText", &CurrencyDashboard::_workerText);
    f("workerImage", &CurrencyDashboard::_workerImage);
    f.Method("ButtonActionCoin", &CurrencyDashboard::ButtonActionCoin);
    f.Method("ButtonActionFood", &CurrencyDashboard::ButtonActionFood);
    f.Method("ButtonActionBuck", &CurrencyDashboard::ButtonActionBuck);
}

void CurrencyDashboard::Initialize() {
    // Has to come first, since it gives the indicators the materials whose amounts the refresh
    // below shows.
    BindToWorld();
    for (const auto& indicator : _indicators) indicator->RefreshIndicator(true);
    _subscription.Begin(*this, [this](int sid) { OnMaterialChange(sid); });
    _workerText->SetText(ObjectExtensions::Abbreviate(
        IsInMainTutorial() ? TutorialWorkers : StockManager::Data().Count(StockManager::Workers)));
    _sliderIndicatorHappines->Initialize();
    _sliderIndicatorHappines->RefreshIndicator(true);
}

void CurrencyDashboard::BindToWorld() {
    // Which materials stand for coins and food depends on the world, so the ids are looked up here
    // and not set in the template.
    const auto bind = [this](CurrencyType type, int sid) {
        Indicator(type).InitialInitialize(sid, false);
        Indicator(type).Icon->SetSprite(IconHelper::LoadIcon(sid));
    };
    const WorldCharacteristicDataConstant& world = WorldManager::WorldData().Constant;
    bind(CurrencyType::Stock, StockManager::Volume);
    bind(CurrencyType::Coins, world.Coins);
    bind(CurrencyType::Dollars, StockManager::Bucks);
    bind(CurrencyType::Food, world.Food);
    _workerImage->SetSprite(IconHelper::LoadIcon(StockManager::Workers));
    // Happiness is bound apart from the others: it is a slider and takes its levels as well as a
    // material.
    _sliderIndicatorHappines->InitialInitialize(world.Happiness, StockManager::Levels().Happiness());
    _sliderIndicatorHappines->Icon->SetSprite(IconHelper::LoadIcon(world.Happiness));
}

void CurrencyDashboard::CleanUp() {
    _sliderIndicatorHappines->CleanUp();
    _subscription.End();
}

// An empty list refreshes all indicators; otherwise those whose material is listed.
void CurrencyDashboard::Refresh(const std::vector<int>& sidForRefresh) {
    for (const auto& indicator : _indicators)
        if (sidForRefresh.empty() || std::ranges::count(sidForRefresh, indicator->Sid()) > 0)
            indicator->RefreshIndicator(false);
}

void CurrencyDashboard::OnMaterialChange(int sid) {
    using ObjectExtensions::Abbreviate;
    // Switching automatic refresh off also holds back the worker text, not just the indicators.
    if (!_params.IsAutoRefresh) return;
    Refresh({sid});
    // The text shows free and total workers, so a change of either material has to rewrite it.
    if (sid != StockManager::Workers && sid != WorldManager::WorldData().Constant.Techno) return;
    // In the main tutorial the free workers are limited to the fixed total: 2 free show as "2/4",
    // and 6 free as "4/4".
    const int free = StockManager::Data().Count(StockManager::Workers);
    _workerText->SetText(IsInMainTutorial()
                             ? fmt::format("{}/{}", std::clamp(free, 0, TutorialWorkers), TutorialWorkers)
                             : Abbreviate(free) + "/" + Abbreviate(TechnoManager::Total()));
}

void CurrencyDashboard::SetActiveItem(const std::vector<CurrencyType>& types) {
    // The position in the list is taken as the currency type, so the template must list the
    // indicators in the order of `CurrencyType`. Types that are not passed are hidden, and an
    // empty list hides them all.
    for (std::size_t i = 0; i < _indicators.size(); ++i)
        _indicators[i]->GetObject().SetActive(std::ranges::count(types, CurrencyType(i)) > 0);
}

void CurrencyDashboard::PlayLimitAnimation(CurrencyType type, std::function<void()> callback) {
    UISystem::TutorialFocus()->FocusOnUiComponent(*Indicator(CurrencyType::Food).Get<RectTransform>(), true, true);
    _limitBlink.PlayLong(Indicator(type).CountText(), std::move(callback));
}

void CurrencyDashboard::OpenBank(int sid) {
    // Taps on the counters do nothing while a tutorial is active, so the bank does not open in the
    // middle of it.
    if (!PlayState::IsTutorialActive()) WindowManagerHelper::OpenBank(sid);
}
