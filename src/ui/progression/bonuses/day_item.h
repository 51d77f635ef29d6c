#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "gamedata/pairs.h"

class Label;

/// One day in the calendar of the start bonus: ticked, today's box, or a gift to come.
class DayItem : public Component {
public:
    struct Params {
        ScriptableIntInt Reward;
        Ref<const Sprite> RewardIcon;
        int Day = 0;
        bool Today = false, Collected = false;
    };
    void Initialize(const Params& params);
    /// Shows today's gift as taken.
    void RunAnimation();

    bool IsUnit() const;
    int GetSid() const { return _params.Reward.Key; }
    Image& GetIcon() const { return *_icon; }
    Image& GetBoxIcon() const { return *_box; }
    static void Describe(Fields<DayItem>& f);

protected:
    void OnDisable() override { _seq.Kill(); }

private:
    void ShakeBox();

    Ref<Label> _dayText, _countText;
    Ref<Image> _icon, _box;
    Ref<Object> _check, _boxGlow, _gradient;
    float _rotationDuration = 4, _vibrato = 1, _elasticity = 0.15f;
    Params _params;
    Sequence _seq;
};
