#pragma once
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class Label;
class OrderTableGridPanel;
class OrderTableRewardPanel;
class TabBar;

/// The window of the post office: the orders on one page, the presents that they earn on the other.
class OrderTableWindow : public Window<> {
public:
    void Refresh() override;
    static void Describe(Fields<OrderTableWindow>& f);

protected:
    std::string AssetKey() const override { return "OrderTableWindow"; }
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }
    void Initialize(Params*) override;
    void OnCleanUp() override;

private:
    Ref<Label> _title;
    Ref<TabBar> _tabs;
    Ref<OrderTableGridPanel> _gridPanel;
    Ref<OrderTableRewardPanel> _rewardPanel;
    std::vector<WindowPicture> _art;
};
