#pragma once
#include <functional>
#include <vector>

#include "gamedata/pairs.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/framework/rewards/reward_fx.h"

class Label;

/// One reward out of the reward box: its icon and its amount, as "x15".
class RewardFXBoxElement : public Component {
public:
    /// Fills in the reward, which stays small and unseen until `Appear`.
    void Initialize(ScriptableIntInt reward);
    Sequence Appear();
    void InterpolateValue(int value, std::function<void()> callback);

    int Sid() const { return _currentSid; }
    const ::Image& Image() const { return *_image; }
    static void Describe(Fields<RewardFXBoxElement>& f);

private:
    void SetText(int value);

    Ref<::Image> _image;
    Ref<Label> _counter;
    int _currentSid = 0, _currentCount = 0;
};

/// The row of rewards that comes out of the reward box.
class RewardFXRewardIcons : public Component {
public:
    void Initialize(const std::vector<ScriptableIntInt>& reward);
    void Play();
    /// Lets the amounts beside the icons count to new amounts of the same materials.
    void LerpNewRewardValues(const std::vector<ScriptableIntInt>& reward, const std::function<void()>& callback);
    /// Returns what `UiRewardV2FxSystem` needs to let each icon fly to its counter; `callback` runs at every landing.
    std::vector<RewardFX::Params> GetFinalizeParams(const std::function<void()>& callback) const;

    static void Describe(Fields<RewardFXRewardIcons>& f);

private:
    ItemPool<RewardFXBoxElement> _items;
    Sequence _seq;
};
