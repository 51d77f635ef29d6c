/*
 * Lets the player choose how much of a material to sell and turns it into coins. Holding minus or
 * plus runs a routine that changes the amount, and each change goes through `OnValueChanged`,
 * which works out the price to be paid. When the stock changes, `FollowStock` fits the amount to
 * it or ends the panel. A sale moves goods and payment at once, then locks the buttons until the
 * coin lands and `_onSold` runs.
 */
#include "ui/facilities/stock/sale/stock_remove_panel.h"

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "engine/core/clock.h"
#include "engine/motion/motion.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/purpose.h"
#include "ui/framework/windows/shows_world.h"
#include "world/world_manager.h"

void StockRemovePanel::Initialize(int sid, int maxValue, std::function<void()> onSold) {
    _sid = sid;
    _maxValue = maxValue;
    // Starts at one step of ten, or at the whole stock if it holds less: 7 goods give 7.
    _currentValue = std::min(maxValue, Iterator);
    _onSold = std::move(onSold);
    _textMeshTitle->SetText(PointerHelper::LoadLocale("flash:1562245071"));
    _imageIcon->SetSprite(IconHelper::LoadIcon(sid));
    _buttonRemove->SetInteractable(true);
    OnValueChanged();
    ShowsWorld(*this, {Shown::Stock}, [this] { FollowStock(); });
}

void StockRemovePanel::FollowStock() {
    _maxValue = StockManager::Data().Count(_sid);
    if (_maxValue == 0) return _onSold();
    // If the stock holds fewer goods than one tap on plus adds, all are sold at once.
    _currentValue = std::clamp(_currentValue, std::min(_maxValue, Iterator), _maxValue);
    OnValueChanged();
}

void StockRemovePanel::CleanUp() {
    // A coin still in flight compares this number when it lands, and so leaves a panel alone that
    // was closed meanwhile.
    ++_opening;
    _countdown.Stop();
}

// ---- the amount

void StockRemovePanel::Hold(bool isPlus) {
    if (!_countdown.IsRunning() && _buttonRemove->IsInteractable()) _countdown = Start(Countdown(isPlus));
}

Routine StockRemovePanel::Countdown(bool isPlus) {
    constexpr double StepTime = 0.07;
    if (_maxValue < Iterator) co_return;  // so few are sold all at once
    // The first step comes at once. Later ones are due every 0.07 s of game time, so a frame of
    // 0.2 s makes two steps.
    for (double due = Clock::Get().GameTime();; due += StepTime) {
        while (due > Clock::Get().GameTime()) co_await NextFrame();
        // Goes to multiples of ten: plus turns 30 into 40, which a stock of 37 cuts to 37. That
        // differs from `next`, so the end is reached and the routine stops.
        const int next = (_currentValue / Iterator + (isPlus ? 1 : -1)) * Iterator;
        _currentValue = std::clamp(next, Iterator, _maxValue);
        OnValueChanged();
        if (_currentValue != next) co_return;
    }
}

void StockRemovePanel::OnValueChanged() {
    Purpose::Say(_buttonRemove->GetObject(), _currentValue);
    _costOfMaterial = StockManager::MaterialPrice().GetPrice(_sid, _currentValue);
    _textMeshButton->SetText(PointerHelper::LoadLocale("flash:1500627265280") + " " +
                             ObjectExtensions::Abbreviate(_costOfMaterial.Value));
    _coinImage->SetSprite(IconHelper::LoadIcon(_costOfMaterial.Key));
    _textMeshAmount->SetText(std::to_string(_currentValue));
    ShowSteps();
}

void StockRemovePanel::ShowSteps() {
    // The sell button doubles as the mark of a running sale: while it is off, both steps are off.
    const bool canChange = _buttonRemove->IsInteractable();
    _minus->SetInteractable(canChange && _currentValue > Iterator);
    _plus->SetInteractable(canChange && _currentValue < _maxValue);
}

// ---- the sale

void StockRemovePanel::RemoveButtonAction() {
    const TransactionContext sale{.EventType = EventType::SaleFromStock, .Target = _sid};
    TransactionService& stock = StockManager::Transaction();
    if (_currentValue > StockManager::Data().Count(_sid)) return FollowStock();  // the player sees the new price first
    // The goods go first, so a refused removal pays nothing.
    if (_currentValue == 0 || !stock.Remove({.Materials = {{_sid, _currentValue}}, .TransactionContext = sale})) return;
    // The coins are added now without a refresh, which follows when the coin lands.
    stock.Add({.Materials = {_costOfMaterial}, .IsNeedToRefresh = false, .TransactionContext = sale});

    // A button still held would otherwise go on changing the amount during the sale.
    _countdown.Stop();
    _buttonRemove->SetInteractable(false);
    ShowSteps();
    const int coins = WorldManager::WorldData().Constant.Coins;
    UiRewardV2FxSystem::Play(coins, *_coinImage, false,
                             [self = Ref<StockRemovePanel>(this), opening = _opening, coins] {
                                 if (!self) return;
                                 StockManager::Transaction().ForceRefreshMaterial(coins);
                                 // The refresh is due even after a cleanup, but the rest belongs
                                 // to the opening that made the sale.
                                 if (self->_opening == opening) self->OnCoinLanded();
                             });
}

void StockRemovePanel::OnCoinLanded() {
    Motion::Play(PunchScale(_coinPanel, Vec2(0.25f), 0.25f, {.Vibrato = 7, .Elasticity = 0}));
    _buttonRemove->SetInteractable(true);
    _onSold();
}

void StockRemovePanel::Describe(Fields<StockRemovePanel>& f) {
    using P = StockRemovePanel;
    f("title", &P::_textMeshTitle);
    f("icon", &P::_imageIcon);
    f("amount", &P::_textMeshAmount);
    f("button", &P::_buttonRemove);
    f("buttonText", &P::_textMeshButton);
    f("minus", &P::_minus);
    f("plus", &P::_plus);
    f("coin", &P::_coinImage);
    f("coinPanel", &P::_coinPanel);
    f.Method("OnPointerDownMinusClick", &P::OnPointerDownMinusClick);
    f.Method("OnPointerDownPlusClick", &P::OnPointerDownPlusClick);
    f.Method("OnPointerUp", &P::OnPointerUp);
    f.Method("RemoveButtonAction", &P::RemoveButtonAction);
}
