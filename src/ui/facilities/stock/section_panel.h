#pragma once
#include "ui/facilities/stock/stock_v3_content.h"
#include "ui/framework/elements/window_picture.h"

class Label;
class TabBar;

/// The stock's tabs, and the title of the one that is open.
class SectionPanel : public Component {
public:
    Routine LoadDependency(std::string assetKey) { return WindowPicture::LoadAll(&_art, std::move(assetKey)); }
    void Initialize(StockSection section);

    static void Describe(Fields<SectionPanel>& f);

private:
    Ref<TabBar> _sections;
    std::vector<Ref<Object>> _checkmarks;  // the picture of each tab while that tab is open
    Ref<Label> _title;
    std::vector<WindowPicture> _art;
};
