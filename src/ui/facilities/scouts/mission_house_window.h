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
    std::function<void()> StartJob;  // a scout was sent
};

/// The scout camp: a card for each of its scouts.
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
    /// What would lie beyond the right edge if the card were unfolded here.
    float HiddenWidth(const MissionHouseCard& card) const;
    void ScrollMoveToLeft(float way);

    Ref<Label> _titleText, _descriptionText;
    Ref<RectTransform> _viewContent;
    Ref<MissionHouseInfoPanel> _infoPanel;
    ItemPool<MissionHouseCard> _cards;
    Ref<Params> _params;
};
