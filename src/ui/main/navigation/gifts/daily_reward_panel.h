#pragma once
#include <vector>

#include "ui/main/navigation/navigation_panel.h"
#include "ui/progression/bonuses/daily_reward_day_item.h"

namespace DailyRewardPanelService {
/// Works out the row of daily rewards for the player's day and VIP status. Without a reward for today in the design
/// data, logs that and leaves `OnEndAction` empty.
DailyPanelData GetParams();
}  // namespace DailyRewardPanelService

/// The row of daily rewards in the hub of gifts and offers. It pays today's reward.
class DailyRewardPanel : public NavigationPanel {
public:
    Sections Section() const override { return Sections::DailyReward; }
    Routine LoadDependency() override;
    static void Describe(Fields<DailyRewardPanel>& f);

protected:
    void Initialize() override;
    void Refresh() override;

private:
    void Fill();
    void ShowButtonOrFarewell();
    void OnGetButtonAction();

    std::vector<Ref<DailyRewardDayItem>> _dailyRewardItems;
    Ref<Image> _present, _personage, _header;
    Ref<Object> _getButton;
    Ref<Label> _getButtonText, _welcomeText, _topText, _bottomText, _vipText;
    DailyPanelData _params;
};
