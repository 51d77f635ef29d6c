#pragma once
#include <functional>

#include "ui/framework/lists/item_pool.h"
#include "ui/framework/windows/window.h"

class Label;
class MissionHouseAdminItem;
class MissionHouseCard;
class MissionHouseInfoPanel;

struct MissionHouseParams : IWindowParams {
    const MissionHouseAdminItem* AdminItem = nullptr;
    int UnitId = 0;
    std::function<void()> StartJob;  // called when a scout was sent
};

/// The window of the scout camp, with a card for each scout.
class MissionHouseWindow : public Window<MissionHouseParams> {
public:
    bool IsNeedScaleAnimation() const override { return true; }

    void ShowInfoPanel();
    void ShowRewardPanel();
    static void Describe(Fields<MissionHouseWindow>& f);

protected:
    std::string AssetKey() const override { return "MissionHouseWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    void AddCard(const Params& params, int index);
    /// How much of a scout's card would lie beyond the right edge if it were unfolded where it is.
    float HiddenWidth(const MissionHouseCard& card) const;
    void ScrollMoveToLeft(float way);

    Ref<Label> _titleText, _descriptionText;
    Ref<RectTransform> _viewContent;
    Ref<MissionHouseInfoPanel> _infoPanel;
    ItemPool<MissionHouseCard> _cards;
    Ref<Params> _params;
};
