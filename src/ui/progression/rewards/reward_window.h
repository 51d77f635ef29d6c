#pragma once
#include <string>
#include <vector>

#include "gamedata/pairs.h"
#include "ui/framework/windows/window.h"

class Button;
class IconQuestReward;
class Label;

struct RewardWindowParams : IWindowParams {
    std::string TitleText, DescriptionText;  // in the player's language; the description may be empty
    std::vector<ScriptableIntInt> Reward;
};

/// Shows rewards and lets them fly to the dashboard. The code that opens the window has paid them already.
class RewardWindow : public Window<RewardWindowParams> {
public:
    bool IsShowDashboard() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }

    void GetReward();
    static void Describe(Fields<RewardWindow>& f);

protected:
    void Initialize(Params* params) override;

private:
    void SetButtons(bool areOn);

    Ref<Label> _titleText, _descriptionText, _buttonText;
    Ref<Button> _button, _backButton;
    std::vector<Ref<IconQuestReward>> _icons;
    std::vector<Ref<CanvasGroup>> _canvasGroups;  // these fade while the icons fly
    Sequence _fading;
};
