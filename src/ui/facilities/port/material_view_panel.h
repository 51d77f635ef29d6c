#pragma once
#include <functional>
#include <span>
#include <string>
#include <vector>

#include "gamedata/world_name.h"
#include "ui/facilities/port/port_element_box.h"
#include "ui/facilities/stock/materials/material_stock_section_service.h"
#include "ui/framework/lists/item_pool.h"

class PointNavigator;
class ScrollView;
enum class TutorialPortState;

/// Fills a vehicle's open boxes, one after the other: the player picks a material from the stock, and its amount.
class MaterialViewPanel : public Component {
public:
    /// Lets the player fill the vehicle's boxes, beginning at `boxIndex`, which counts locked boxes too.
    void SelectBox(WorldName destination, std::string choosedUnitId, std::span<const Ref<PortElementBox>> boxes,
                   int boxIndex);
    /// Called when the goods in the stock have changed, or how many of them the vehicle's boxes take.
    void Refresh();
    void CleanUp();

    void OnMaterialSelect(int sid);
    /// Changes the amount by `step`, and repeats that until the plus or minus button is let go.
    void OnStepButtonDown(int step);
    void OnButtonUp() { _incFactor = 0; }
    void OnLoadAllButtonClick();
    /// Moves on to another box of the vehicle. `index` counts the open boxes, and wraps around.
    void OnNavigationPointActive(int index);
    void OnArrowClick(int step) { OnNavigationPointActive(_currentBoxIndex + step); }

    void SetTutorialState(TutorialPortState state, std::function<void()> nextStep);
    static void Describe(Fields<MaterialViewPanel>& f);

protected:
    void OnUpdate() override;

private:
    PortElementBox& CurrentBox() const { return *_boxInstants.at(std::size_t(_currentBoxIndex)); }
    void SetCargo(int sid, int count);
    void SetCount(int count) { SetCargo(CurrentBox().Content().Key, count); }
    void ListStock();
    void ReturnItems();
    /// Shows the cargo of the current box, and what is left in the stock after the cargo of all boxes.
    void ShowCargo();

    Ref<ScrollView> _scrollRect;
    ItemPool<MaterialStockItem> _items;
    Ref<Label> _materialCounter;
    Ref<Object> _incrementButton, _loadAllButton, _loadAllButtonMock, _arrows, _nothing;
    Ref<PointNavigator> _pointNavigator;
    Ref<Object> _leftAnchor, _focusAnchor, _rightAnchor;

    MaterialPortSectionService _service;
    std::string _unitId;
    WorldName _destination = WorldName::Undefined;
    std::vector<Ref<PortElementBox>> _boxInstants;  // only the open boxes
    int _currentBoxIndex = 0;
    int _incFactor = 0, _pressTicks = 0;  // of the button that is held
    double _pressTime = 0;
    Sequence _slide;
};
