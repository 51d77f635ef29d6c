#pragma once
#include <vector>

#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/main/navigation/vip/vip_panel.h"

// The overview of the VIP statuses ("parts/hub/vip_overview"), which no window holds so far.

/// A line with the reward of one day at a VIP status.
class VipItemLine : public Component {
public:
    void Initialize(const VipPanel::Line& line);
    static void Describe(Fields<VipItemLine>& f);

private:
    Ref<Label> _vipDayNumber, _vipDayRevardCount;
    Ref<Image> _vipDayRevardIcon;
};

/// The card of one VIP status.
class VipItem : public Component {
public:
    void Initialize(const VipPanel::Status& status);
    static void Describe(Fields<VipItem>& f);

private:
    Ref<Image> _imageVip1, _imageVip2, _imageBeautyShot;
    Ref<Label> _bonusName;
    std::vector<Ref<VipItemLine>> _vipItemLine;
    Ref<Object> _rightBar, _imageCheckMark, _glow, _fader;
};

class VipProgressPanel : public Component {
public:
    void Initialize();
    static void Describe(Fields<VipProgressPanel>& f);

private:
    Ref<Label> _vipNumber, _progressCounter;
    Ref<ProgressBar> _progressBar;
};

/// Fills the cards and the progress bar of the VIP overview whenever it is shown.
class VipOverview : public Component {
public:
    static void Describe(Fields<VipOverview>& f);

protected:
    void OnEnable() override;

private:
    ItemPool<VipItem> _items;
    Ref<VipProgressPanel> _progressPanel;
};
