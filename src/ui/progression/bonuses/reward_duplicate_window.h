#pragma once
#include "engine/ui/graphic.h"
#include "ui/framework/windows/window.h"

class RewardFXBox;

enum class DoubleReward { StartBonus };

struct RewardDuplicateWindowParams : IWindowParams {
    DoubleReward RewardType = DoubleReward::StartBonus;
    Ref<Image> Box;  // the gift that the player has tapped, if any
};

/// The window around the reward box, whose content the player takes or doubles.
class RewardDuplicateWindow : public Window<RewardDuplicateWindowParams> {
public:
    void Show() override;
    static void Describe(Fields<RewardDuplicateWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<RewardFXBox> _panel;
    bool _isWaitingToPlay = false;  // true until the first `Show`; more follow when windows over this one close
};
