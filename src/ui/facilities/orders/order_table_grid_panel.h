#pragma once
#include "engine/ui/label.h"
#include "ui/framework/lists/item_pool.h"

class Countdown;
class OrderCell;
class RequirePanel;
class SpeedUpButton;
struct ActiveOrder;

/// The first page of the post office: the board with all orders, and the chosen one on a sheet beside it.
class OrderTableGridPanel : public Component {
public:
    /// Shows the orders as they are now. The chosen order stays chosen, or if it is gone, the order in its place.
    void Initialize();
    void CleanUp();

    void OnDeliver();
    void OnSkip();
    static void Describe(Fields<OrderTableGridPanel>& f);

private:
    void OrderSelect(int number);
    void ShowActive(const ActiveOrder& order);
    void ShowSkipped(const ActiveOrder& order);

    ItemPool<OrderCell> _orderCells;
    Ref<Image> _rightPanelIcon;
    Ref<Object> _activePanel, _skippedPanel, _emptyPanel;
    Ref<Label> _personageName;
    Ref<RequirePanel> _requirePanel;
    Ref<Countdown> _timerText;
    Ref<SpeedUpButton> _speedUp;

    std::size_t _position = 0;  // the place of the chosen order, also from one opening to the next
    int _number = 0;            // the chosen order's number; 0 when there are no orders
};
