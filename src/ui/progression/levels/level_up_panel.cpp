/*
 * Runs the content of a level-up from loading to payment. LoadDependency fetches the data and the
 * background, Initialize fills in the texts and starts the entrance, and the tap handlers pay.
 * _levelUpData keeps the single amounts throughout, while _isNeedDuplicateReward says that the
 * doubled reward is on show and its payment has been made or begun. _isOffered is set by
 * Initialize and cleared by CleanUp, and OnGetButtonClick does nothing while it is false. Of the
 * three sequences, _sequence plays the entrance, _pulse the button's beat after it, and _glow the
 * rotation of _glowText.
 */
#include "ui/progression/levels/level_up_panel.h"

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "foundation/lookups/texts.h"
#include "monetisation/ads/double_by_video.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/windows/window.h"
#include "ui/progression/levels/level_up_bottom_panel.h"

// ---- what the panel shows

Routine LevelUpPanel::LoadDependency(std::string assetKey) {
    // The data comes first because it names the picture to load. Initialize then reuses it unless
    // the level has changed.
    _levelUpData = LevelUpService::GetParams();
    _background->SetSprite(co_await AddressableManager::LoadSprite(_levelUpData.Background, assetKey));
}

void LevelUpPanel::Initialize() {
    _isOffered = true;
    _isNeedDuplicateReward = false;
    _ribbonText->SetText(PointerHelper::LoadLocale("flash:1498635177709"));
    _rewardText->SetText(PointerHelper::LoadLocale("flash:1556205052"));
    _getRewardButtonText->SetText(PointerHelper::LoadLocale("flash:1563957066"));
    _doubleRewardButtonText->SetText(PointerHelper::LoadLocale("flash:1601290424"));
    _rewardPanel->InitialInitialize({});
    // Works out the level and its reward again if the player has reached another level while the picture was loading.
    if (_levelUpData.Level != StockManager::Levels().Experience().CurrentLevel())
        _levelUpData = LevelUpService::GetParams();
    PanelsInitialize();
    PanelShow();
    AudioManager::SfxPlayer.Play("RewardFx");
}

void LevelUpPanel::Reinitialize() {
    // The flag belongs to the reward shown before. If it stayed true, OnGetButtonClick would take
    // the new reward for one already paid and skip the payment. The entrance is not played again,
    // as PanelShow is called from Initialize alone.
    _isNeedDuplicateReward = false;
    _levelUpData = LevelUpService::GetParams();
    PanelsInitialize();
}

void LevelUpPanel::PanelsInitialize() {
    _levelText->SetText(LevelUpService::LevelText(_levelUpData.Level));
    _doubleRewardButton->GetObject().SetActive(_levelUpData.CanDoubleReward && !_isNeedDuplicateReward);
    _bottomPanel->Initialize(_levelUpData.AvailableBuildings);
    RewardInitialize();
}

void LevelUpPanel::RewardInitialize() {
    OrderedMap<int, int> amounts;
    // Doubles only the amounts on show. The stored rewards stay single, because
    // OnRewardedADSComplete pays them as the extra half: a reward of 50 is shown as 100 and paid
    // as 50 and 50.
    for (const auto& [sid, count] : _levelUpData.Rewards) amounts[sid] = _isNeedDuplicateReward ? 2 * count : count;
    _rewardPanel->Initialize(IconFieldPanel::Params{CanvasFieldHelper::GetParams(amounts)});
    _rewardPanel->SetTextColor(_isNeedDuplicateReward ? _doubledColor : _defaultColor);
}

void LevelUpPanel::PanelShow() {
    _particles->SetActive(false);
    _rewards->SetAlpha(0);
    _ribbon->SetScale(0);
    _text->SetScale(0);
    _fadeBg->SetAlpha(1);
    _sequence.Kill();
    _sequence.Append(FadeTo(_fadeBg, 0.3f, 0.3f))
        .Append(ScaleTo(_ribbon, 1, 0.3f).From(Vec2(0.4f)))
        .Append(ScaleTo(_text, 1, 0.5f).Ease(Ease::OutBack))
        .Append(FadeTo(_rewards, 1, 1.3f));
    // The steps so far take 0.3 + 0.3 + 0.5 + 1.3 = 2.4. The length is read once, before the loop,
    // because the first button's steps extend the sequence by 0.3 and would otherwise make the
    // second button start later than the first.
    const float buttonsAt = _sequence.Length();
    for (CanvasGroup* button : {_getRewardButton.Get(), _doubleRewardButton.Get()}) {
        button->GetObject().SetScale(0.1f);
        button->SetAlpha(0);
        button->BlocksPointers = false;  // no tap is meant for a button that is not in sight yet
        _sequence.Insert(buttonsAt, Sequence().Call([button] { button->BlocksPointers = true; }));
        _sequence.Insert(buttonsAt, ScaleTo(button, 1, 0.3f).Ease(Ease::OutBack));
        _sequence.Insert(buttonsAt, FadeTo(button, 1, 0.2f));
    }
    _sequence.EndWith(*this).OnComplete([this] {
        AudioManager::SfxPlayer.Play("Confetti");
        _particles->SetActive(true);
        StartButtonsAnimationCycle();
    });
    // A full turn in 24 at constant speed ends where it began, so the loop shows no jump between
    // turns.
    _glow.Kill();
    _glow.Append(RotateBy(_glowText, -360, 24).Ease(Ease::Linear)).Loop();
}

void LevelUpPanel::StartButtonsAnimationCycle() {
    // One round takes 3 + 0.3 + 0.3 = 3.6. It starts when the entrance is complete, so that the
    // two sequences do not scale the button at the same time.
    _pulse.Wait(3)
        .Append(ScaleTo(_getRewardButton, 1.1f, 0.3f).From(Vec2(1)).Ease(Ease::InBack))  // a finger may hold it small
        .Append(ScaleTo(_getRewardButton, 1, 0.3f).Ease(Ease::OutBack))
        .Loop();
}

void LevelUpPanel::CleanUp() {
    _isOffered = false;
    // _pulse and _glow loop without end, so they have to be stopped here.
    for (Sequence* sequence : {&_sequence, &_pulse, &_glow}) sequence->Kill();
    _particles->SetActive(false);
}

// ---- what the player does

void LevelUpPanel::OnGetButtonClick() {
    if (!_isOffered) return;
    // The window closes before the payment. LevelUpWindow::Refresh passes over a closing window,
    // so a refresh during the payment does not fill the panel anew. A doubled reward was paid
    // after the video and is not paid again here.
    GetObject().GetAbove<IWindow>()->CleanUp();
    if (!_isNeedDuplicateReward) StockManager::Levels().Experience().GetRewardForExpLevelUp();
}

void LevelUpPanel::OnInvisibleGetButtonClick() {
    if (!_levelUpData.CanDoubleReward) OnGetButtonClick();
}

void LevelUpPanel::OnDoubleButtonClick() {
    // Hidden while the video is requested and shown, so that a second tap cannot ask for another.
    // It comes back only if the video is skipped; after a watched one it stays hidden for this
    // reward.
    _doubleRewardButton->GetObject().SetActive(false);
    const auto onWatched = [this] { OnRewardedADSComplete(); };
    const auto onSkipped = [this] { _doubleRewardButton->GetObject().SetActive(true); };
    DoubleByVideo(AdsType::LevelUp, _levelUpData.Rewards, this, onWatched, onSkipped);
}

/// Pays the doubled reward at once, before the player takes it: phones often end the game after a video, and nobody
/// would watch the video again.
void LevelUpPanel::OnRewardedADSComplete() {
    // Set before paying, so that from here on a tap on the other button only closes the window.
    _isNeedDuplicateReward = true;
    StockManager::Levels().Experience().GetRewardForExpLevelUp();
    StockManager::Transaction().Add({.Materials = _levelUpData.Rewards,
                                     .IsUnlimited = true,
                                     .TransactionContext = {{.EventType = EventType::GetAdsReward}}});
    EventListener::OnDataUpdate(AdsEventData(EventType::GetAdsReward, _levelUpData.Rewards, AdsType::LevelUp));
    RewardInitialize();
}

void LevelUpPanel::Describe(Fields<LevelUpPanel>& f) {
    using P = LevelUpPanel;
    f("bottomPanel", &P::_bottomPanel);
    f("rewardPanel", &P::_rewardPanel);
    f("ribbonText", &P::_ribbonText);
    f("levelText", &P::_levelText);
    f("rewardText", &P::_rewardText);
    f("getRewardButtonText", &P::_getRewardButtonText);
    f("doubleRewardButtonText", &P::_doubleRewardButtonText);
    f("ribbon", &P::_ribbon);
    f("text", &P::_text);
    f("particles", &P::_particles);
    f("glowText", &P::_glowText);
    f("rewards", &P::_rewards);
    f("getRewardButton", &P::_getRewardButton);
    f("doubleRewardButton", &P::_doubleRewardButton);
    f("fadeBg", &P::_fadeBg);
    f("background", &P::_background);
    f("defaultColor", &P::_defaultColor);
    f("doubledColor", &P::_doubledColor);
    f.Method("OnGetButtonClick", &P::OnGetButtonClick);
    f.Method("OnDoubleButtonClick", &P::OnDoubleButtonClick);
    f.Method("OnInvisibleGetButtonClick", &P::OnInvisibleGetButtonClick);
}
