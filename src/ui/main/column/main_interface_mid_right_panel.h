#pragma once
#include <vector>

#include "ui/main/column/mid_interface_mid_right_icon.h"
#include "ui/main/panel_slide.h"

/// The column at the right edge of the main screen: up to three icons of offers and gifts, with their countdowns.
class MainInterfaceMidRightPanel : public Component {
public:
    /// Shows the icons of the offers and gifts that are due now. Icons already shown stay as they are.
    void Initialize();
    void Reinitialize() { Initialize(); }
    void Show() { SlidePanel(_sequence, *Get<RectTransform>(), {0, 40}); }
    void Hide() { SlidePanel(_sequence, *Get<RectTransform>(), {500, 40}); }
    const std::vector<MidRightService::Icon>& Icons() const { return _iconsData; }

    static void Describe(Fields<MainInterfaceMidRightPanel>& f) { f("icons", &MainInterfaceMidRightPanel::_iconsList); }

protected:
    void OnStart() override;

private:
    void Tick();

    std::vector<Ref<MidInterfaceMidRightIcon>> _iconsList;  // an icon for each place of the column
    std::vector<MidRightService::Icon> _iconsData;
    bool _isOutdated = false;  // the next tick chooses the icons anew
    Sequence _sequence;
};
