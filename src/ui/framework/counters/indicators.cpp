/*
 * Counters and level bars follow the stock in the same way. A change arrives as a material's sid,
 * is compared with the display's own sid, and leads to `RefreshIndicator`, which reads the amount
 * from `StockManager` again instead of receiving it. From there the display either jumps to the
 * new state or a coroutine moves it frame by frame. `InitialInitialize` has to come first, because
 * the sid, and for a bar the level container, are set there.
 */
#include "ui/framework/counters/indicators.h"

#include <fmt/format.h>

#include <algorithm>

#include "economy/stock/stock_manager.h"
#include "foundation/extensions/sequence_helper.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/scene/scene_navigator.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/counters/number_roll.h"
#include "ui/framework/tips/tip_handler.h"

// ---- a counter

void InterfaceIndicator::Describe(Fields<InterfaceIndicator>& f) {
    f("icon", &InterfaceIndicator::Icon);
    f("text", &InterfaceIndicator::_countText);
    f("button", &InterfaceIndicator::_button);
}

void InterfaceIndicator::InitialInitialize(int indicatorSid, bool isNeedDisplayStockVolume) {
    _indicatorSid = indicatorSid;
    _isNeedDisplayStockVolume = isNeedDisplayStockVolume;
    auto* tip = Get<TipHandler>();
    if (!tip) return;
    tip->sid = indicatorSid;
    tip->isInterface = true;
}

void InterfaceIndicator::Initialize(bool isActive, bool isButtonActive) {
    GetObject().SetActive(isActive);
    Initialize(isButtonActive);
}

void InterfaceIndicator::Initialize(bool isButtonActive) {
    if (_button) _button->GetObject().SetActive(isButtonActive);
}

void InterfaceIndicator::OnMaterialChange(int sid) {
    if (sid == _indicatorSid) RefreshIndicator(false);
    // A new stock volume changes only the part after the slash. The number shown now is written
    // again, so a roll under way goes on undisturbed.
    if (sid == StockManager::Volume && _isNeedDisplayStockVolume) SetIndicator(_currentCount);
}

// The old roll stops first, or two rolls would write to the same label. The new one starts from
// the number last shown: if a roll from 100 to 200 is cut off at 150 by an amount of 300, the next
// runs from 150 to 300.
void InterfaceIndicator::RefreshIndicator(bool forceAssigment) {
    const int count = StockManager::Data().Count(_indicatorSid);
    _roll.Stop();
    if (forceAssigment || !GetObject().IsActive()) return SetIndicator(count);
    _roll = SceneNavigator::StartCoroutine(NumberRoll::LerpValue(_currentCount, count, NumberRoll::AssigmentTime,
                                                                 [this](int shown) { SetIndicator(shown); }));
    _pulse = SequenceHelper::ScalePunch(_pulse, Icon);
}

void InterfaceIndicator::SetIndicator(int count) {
    _currentCount = count;
    std::string text = ObjectExtensions::Abbreviate(count);
    if (_isNeedDisplayStockVolume) text += fmt::format("/{}", StockManager::Data().Volume());
    _countText->SetText(text);
}

// ---- a level's bar

void SliderInterfaceIndicator::Describe(Fields<SliderInterfaceIndicator>& f) {
    f("icon", &SliderInterfaceIndicator::Icon);
    f("slider", &SliderInterfaceIndicator::_slider);
    f("text", &SliderInterfaceIndicator::_levelText);
}

void SliderInterfaceIndicator::InitialInitialize(int indicatorSid, LevelContainerBase& levelContainer) {
    _indicatorSid = indicatorSid;
    _levelContainer = &levelContainer;
}

void SliderInterfaceIndicator::Initialize() {
    _subscription.Begin(*this, [this](int sid) { OnMaterialChange(sid); });
}

void SliderInterfaceIndicator::OnMaterialChange(int sid) {
    if (sid == _indicatorSid) RefreshIndicator(false);
}

void SliderInterfaceIndicator::RefreshIndicator(bool forceAssigment) {
    // A bar without a level container stays empty and shows no level text; the other methods use
    // the container without checking it.
    if (!_levelContainer) return _slider->SetValue(0);
    _pulse = SequenceHelper::ScalePunch(_pulse, Icon);
    SetLevelText();
    _slide.Stop();
    if (forceAssigment || !GetObject().IsActive())
        SetSliderForce();
    else
        _slide = SceneNavigator::StartCoroutine(Slide());
}

// With a level from 100 to 300 points, 150 points give 50 / 200 = 0.25, and 350 points give 1.25,
// which the callers clamp to 1. A level without any width counts as full, which also avoids a
// division by zero.
float SliderInterfaceIndicator::GetSliderValue() const {
    if (_levelContainer->IsTopLevel()) return 1;
    const LevelNode node = (*_levelContainer)[_levelContainer->CurrentLevel()];
    if (node.Max <= node.Min) return 1;
    return float(StockManager::Data().Count(_indicatorSid) - node.Min) / float(node.Max - node.Min);
}

void SliderInterfaceIndicator::SetLevelText() {
    _levelText->SetText(CountedWords::Level(_levelContainer->CurrentLevel()));
}

void SliderInterfaceIndicator::ReachedLevel() {
    if (PlayState::IsWorldLoaded()) _levelContainer->RecalculateLevel();
}

// The level is worked out before the text and the bar are set, since both depend on it.
void SliderInterfaceIndicator::SetSliderForce() {
    ReachedLevel();
    SetLevelText();
    _slider->SetValue(std::clamp(GetSliderValue(), 0.0f, 1.0f));
}

Routine SliderInterfaceIndicator::Slide() {
    constexpr float AssigmentSpeed = 0.2f;  // in lengths of the bar per second
    const float end = std::clamp(GetSliderValue(), 0.0f, 1.0f);
    const int level = _levelContainer->CurrentLevel();  // another bar, or the stock, may count the level anew meanwhile
    do {
        co_await NextFrame();
        const float step = Clock::Get().FrameTime() * AssigmentSpeed;
        // Moves at most one step towards `end` and lands exactly on it, so the loop's comparison
        // of floats does come true. At 0.2 lengths per second a whole bar takes 5 seconds.
        _slider->SetValue(std::clamp(end, _slider->Value() - step, _slider->Value() + step));
    } while (_slider->Value() != end);
    co_await Until(PlayState::IsWorldLoaded);  // another city may be loading
    // A bar that stops between its ends leaves the level alone.
    if (end == 0 || end == 1) ReachedLevel();
    if (_levelContainer->CurrentLevel() == level) co_return;
    // After a rise the new level fills from empty, after a fall it drains from full. The refresh
    // then moves the bar on, so several levels are passed one by one.
    _slider->SetValue(_levelContainer->CurrentLevel() > level ? 0 : 1);
    RefreshIndicator(false);
}
