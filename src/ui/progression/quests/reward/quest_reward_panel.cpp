/*
 * Runs the reward window from entrance to payment. `LoadDependency` comes first, because
 * `Initialize` reads the data it stores. `Initialize` then builds one sequence: the character
 * slides in, the card grows, the rewards pop up in turn and the button comes last. A tap sends
 * icons flying, fades the panel, pays and closes the window. `CleanUp` completes both sequences
 * and resets the panel for its next use.
 */
#include "ui/progression/quests/reward/quest_reward_panel.h"

#include <utility>

#include "content/addressables/addressable_manager.h"
#include "economy/audio/audio_manager.h"
#include "economy/stock/stock_manager.h"
#include "engine/motion/motion.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"
#include "foundation/lookups/admin_data_helper.h"
#include "ui/framework/windows/closer_of_window.h"
#include "ui/progression/quests/reward/quest_reward_item.h"

// Takes both arguments by value, because a reference could dangle while the routine waits for the
// picture.
Routine QuestRewardPanel::LoadDependency(QuestRewardData data, std::string assetKey) {
    _params = std::move(data);
    const Sprite* personage = nullptr;
    if (!_params.PersonageSprite.empty())
        personage = co_await AddressableManager::LoadSprite(_params.PersonageSprite, assetKey);
    // Also runs with null, which removes the character of an earlier quest.
    _personageImage->SetSprite(personage);
}

void QuestRewardPanel::Initialize(std::function<void()> getRewardCallback) {
    // Must come before `AppendEntrance`, which takes the character's present position as its place
    // of rest.
    CleanUp();
    _getRewardCallback = std::move(getRewardCallback);
    _messageText->SetText(_params.MessageText);
    _buttonText->SetText(_params.ButtonText);
    _titleText->SetText(_params.TitleText);
    // An earlier collection faded both groups to 0.
    _backCanvasGroup->SetAlpha(1);
    _contentCanvasGroup->SetAlpha(1);

    AppendEntrance();
    AppendRewards();
    AppendButton();
    _showing.EndWith(*this);
    AudioManager::SfxPlayer.Play("Confetti");
}

void QuestRewardPanel::AppendEntrance() {
    RectTransform& personage = _personageImage->Area();
    const Vec2 place = personage.AnchoredPosition();
    // Starts two widths to the left: a character 300 wide that rests at x = 50 comes in from -550.
    personage.SetAnchoredPosition(place - Vec2(2 * personage.Size().x, 0));
    _particles->SetActive(false);
    _contentPanel->SetScale(0);
    _showing.Append(MoveAnchoredTo(personage, OnlyX(place.x), 0.3f))
        .Call([this] { _particles->SetActive(true); })
        .Append(ScaleTo(_contentPanel, 1, 0.3f).Ease(Ease::OutBack));
}

void QuestRewardPanel::AppendRewards() {
    // Logs rewards for which the window has no slot. The player gets them all the same.
    if (_params.RewardsData.size() > _iconsRewards.size()) Log::Error("Rewards in level up more icons");
    for (std::size_t i = 0; i < std::min(_params.RewardsData.size(), _iconsRewards.size()); ++i) {
        _iconsRewards[i]->Initialize(_params.RewardsData[i]);
        // Makes the reward's slot active but transparent, so that it keeps its place in the row until it appears.
        Object& slot = _iconsRewards[i]->GetObject();
        const Ref<CanvasGroup> group = &slot.GetOrAdd<CanvasGroup>();
        slot.SetActive(true);
        slot.SetScale(0.4f);
        group->SetAlpha(0);
        // Each reward takes 0.25 s (0.1 + 0.05 + 0.1), so four of them delay the button by a
        // second.
        _showing.Call([group] { group->SetAlpha(1); })
            .Append(ScaleTo(slot, 1.2f, 0.1f))
            .Append(ScaleTo(slot, 1, 0.05f))
            .Wait(0.1f);
    }
}

void QuestRewardPanel::AppendButton() {
    // Hidden until the sequence gets here, so the player can't collect before all the rewards have
    // appeared.
    _buttonsRect->SetActive(false);
    _buttonsRect->SetScale(0.4f);
    const auto show = [this] {
        _getRewardButton->SetInteractable(true);
        _buttonsRect->SetActive(true);
    };
    _showing.Call(show).Append(ScaleTo(_buttonsRect, 1.1f, 0.1f)).Append(ScaleTo(_buttonsRect, 1, 0.05f));
}

void QuestRewardPanel::GetRewardButtonAction() {
    // Lets only the first tap through; `CleanUp` arms the button again.
    if (std::exchange(_rewardGot, true)) return;
    for (const auto& slot : _iconsRewards) {
        // Slots in use got their `CanvasGroup` in `AppendRewards`, and the fade below needs it.
        if (!slot->GetObject().IsActiveSelf()) continue;
        FlyCopiesOf(*slot);
        _collecting.Insert(0, FadeTo(slot->Get<CanvasGroup>(), 0, 0.2f));
    }
    const auto showOnCounters = [this] {
        for (const RewardElementParam& reward : _params.RewardsData)
            StockManager::Transaction().ForceRefreshMaterial(reward.Sid);
    };
    // The fades end at 0.9 s (0.4 + 0.5), after the icons have landed at about 0.7 s, so the
    // counters change only then.
    _collecting.Insert(0.4f, FadeTo(_backCanvasGroup, 0, 0.5f))
        .Insert(0.4f, FadeTo(_contentCanvasGroup, 0, 0.5f))
        .Call(showOnCounters)
        .EndWith(*this);
    Sequence().Wait(1.05f).Call(CloserOfWindow(*this)).EndWith(*this);
    // Pays at once instead of waiting for the animation. The member is emptied before the call, so
    // the callback can't run twice.
    if (const auto pay = std::exchange(_getRewardCallback, {})) pay();
}

void QuestRewardPanel::FlyCopiesOf(const IconQuestReward& slot) const {
    // The number of copies is for show and doesn't depend on the reward's amount.
    const int count = AdminDataHelper::IsMaterial(slot.Sid()) ? Motion::Get().Chance.Int(3, 6) : 1;
    for (int i = 0; i < count; ++i)
        PoolObjectsManager::GetInstance<QuestRewardItem>(_rewardFlyItem, &GetObject())->Fly(slot);
}

void QuestRewardPanel::CleanUp() {
    _showing.Complete();  // puts the character back in place
    _collecting.Complete();
    for (const auto& slot : _iconsRewards) slot->Clear();
    for (const auto& label : {_messageText, _buttonText, _titleText}) label->SetText("");
    _rewardGot = false;
}

void QuestRewardPanel::Describe(Fields<QuestRewardPanel>& f) {
    using P = QuestRewardPanel;
    f("messageText", &P::_messageText);
    f("buttonText", &P::_buttonText);
    f("titleText", &P::_titleText);
    f("personage", &P::_personageImage);
    f("rewards", &P::_iconsRewards);
    f("button", &P::_getRewardButton);
    f("buttons", &P::_buttonsRect);
    f("card", &P::_contentPanel);
    f("particles", &P::_particles);
    f("flyItem", &P::_rewardFlyItem);
    f("backGroup", &P::_backCanvasGroup);
    f("contentGroup", &P::_contentCanvasGroup);
    f.Method("GetRewardButtonAction", &P::GetRewardButtonAction);
}
