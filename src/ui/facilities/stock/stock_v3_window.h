#pragma once
#include <functional>

#include "ui/facilities/stock/stock_v3_content.h"
#include "ui/framework/windows/window.h"

class Image;
class Label;
class MaterialStockSectionPanel;
class NotificationCounter;
class SectionPanel;
class UnitStockSectionPanel;

struct StockV3WindowParams : IWindowParams {
    StockSection Section = StockSection::Material;
    int SearchId = 0;  // the kind of building whose card glows; it decides the section
    bool IsNeedHighlightPurchaseLockedCellForUnit = false;
};

/// The window of the stock: the player's goods, and the buildings and decorations put away.
class StockV3Window : public Window<StockV3WindowParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::OfSteps; }
    struct TutorialParams {
        int Sid = 0;                       // the kind of building whose card is pointed at
        std::function<void()> Callback{};  // called when the player has tapped the card's button
    };

    bool IsShowDashboard() const override { return true; }
    void Show() override;
    void Refresh() override;
    void ChangeSection(int sectionId);
    void SetTutorialState(const TutorialParams& params);

    static void Describe(Fields<StockV3Window>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void Reinitialize(Params* params) override;
    void OnClosed() override;
    std::string AssetKey() const override { return "StockV3Window"; }

private:
    void ShowSection(Params& params);
    void InitializeNotificationCounters();
    void CleanUpContent();

    Ref<Image> _backgroundImage;
    Ref<SectionPanel> _sectionPanel;
    Ref<MaterialStockSectionPanel> _materialStockSectionPanel;
    Ref<UnitStockSectionPanel> _unitStockSectionPanel;
    Ref<Label> _stockVolume, _stockVolumeTitle;
    Ref<NotificationCounter> _limitedNotificationCounter, _unlimitedNotificationCounter;
    Ref<IStockV3Content> _currentPanel;
};
