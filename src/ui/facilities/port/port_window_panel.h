#pragma once
#include <functional>
#include <string>

#include "gamedata/world_name.h"
#include "ui/facilities/port/port_panel_card.h"
#include "ui/framework/lists/item_pool.h"

/// Shows vehicles as cards: the port's own ones to send to another world, or for the current world those that are on
/// their way here or have arrived.
class PortWindowPanel : public Component {
public:
    void Initialize(WorldName choosedDestination);
    /// Shows what has changed about the vehicles. Their cards stay in place unless vehicles have come or gone.
    void Refresh(WorldName choosedDestination);
    void HighliteUnit(const std::string& id);
    void PointAtFirstCard(std::function<void()> nextStep);

    static void Describe(Fields<PortWindowPanel>& f);

private:
    void FitRow();

    ItemPool<PortPanelCard> _cards;
    Ref<Object> _scrollView, _nothing;
};
