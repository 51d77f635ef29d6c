/*
 * Takes a row of rewards from entrance to departure: `Initialize` fills it unseen, `Play` brings
 * it in, `LerpNewRewardValues` counts to changed amounts and `GetFinalizeParams` describes the
 * flights that leave it. Each item remembers the amount it shows, where its next count starts. The
 * row's sequence is killed before a refill or a replay, so that no old motion works against the
 * new one.
 */
#include "ui/framework/rewards/reward_fx_reward_icons.h"

#include "engine/ui/label.h"
#include "foundation/lookups/pictures.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/counters/number_roll.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"

// ---- one reward

void RewardFXBoxElement::Initialize(ScriptableIntInt reward) {
    _currentSid = reward.Key;
    _image->SetSprite(IconHelper::LoadIcon(reward.Key));
    SetText(reward.Value);
    // `Appear` undoes these three settings; until then the reward is transparent and at 0.3 of its
    // size.
    _image->SetAlpha(0);
    _counter->SetAlpha(0);
    GetObject().SetScale(0.3f);
}

Sequence RewardFXBoxElement::Appear() {
    return Sequence()
        .Append(ScaleTo(*this, 1, 2).Ease(Ease::OutBack))
        .Join(FadeTo(_image, 1, 0.8f))
        .Join(FadeTo(_counter, 1, 0.8f));
}

void RewardFXBoxElement::SetText(int value) {
    _currentCount = value;
    _counter->SetText(ObjectExtensions::Times(value));
}

void RewardFXBoxElement::InterpolateValue(int value, std::function<void()> callback) {
    const auto show = [this](int count) { SetText(count); };
    // Counts from the amount on show, say from 15 to 30. Each step goes through `SetText`, so
    // `_currentCount` keeps up with the label.
    Start(NumberRoll::LerpValue(_currentCount, value, NumberRoll::AssigmentTime, show, std::move(callback)));
}

void RewardFXBoxElement::Describe(Fields<RewardFXBoxElement>& f) {
    f("image", &RewardFXBoxElement::_image);
    f("counter", &RewardFXBoxElement::_counter);
}

// ---- the row of rewards

void RewardFXRewardIcons::Initialize(const std::vector<ScriptableIntInt>& reward) {
    _seq.Kill();
    _items.Parent().SetPosition({0, 50});
    _items.ReturnAll();
    for (const ScriptableIntInt& one : reward) _items.Take(one.Key).Initialize(one);
}

void RewardFXRewardIcons::Play() {
    _seq.Kill();
    _seq.Append(MoveTo(_items.Parent(), Vec2(0), 1.4f));
    // Inserted at 0, the items appear during the row's move of 1.4 s; their growth takes 2 s and
    // ends after it.
    for (const auto& item : _items.InUse()) _seq.Insert(0, item->Appear());
}

void RewardFXRewardIcons::LerpNewRewardValues(const std::vector<ScriptableIntInt>& reward,
                                              const std::function<void()>& callback) {
    // Gives the callback only to the last number, since all numbers count for the same time.
    const auto items = _items.InUse();
    // Amounts are matched to icons by position, so they must come in the order that `Initialize`
    // got. With none to match, the callback does not run.
    const std::size_t count = std::min(reward.size(), items.size());
    for (std::size_t i = 0; i < count; ++i)
        items[i]->InterpolateValue(reward[i].Value, i + 1 == count ? callback : nullptr);
}

std::vector<RewardFX::Params> RewardFXRewardIcons::GetFinalizeParams(const std::function<void()>& callback) const {
    std::vector<RewardFX::Params> flights;
    for (const auto& item : _items.InUse())
        flights.push_back(UiRewardV2FxSystem::GetParamsFromIcon(item->Sid(), item->Image(), true, callback));
    return flights;
}

void RewardFXRewardIcons::Describe(Fields<RewardFXRewardIcons>& f) {
    f("items", &RewardFXRewardIcons::_items);
    f.Method("Play", &RewardFXRewardIcons::Play);
}
