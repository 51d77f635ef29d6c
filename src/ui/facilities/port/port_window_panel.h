#pragma once
#include <functional>
#include <string>

#include "gamedata/world_name.h"
#include "ui/facilities/port/port_panel_card.h"
#include "ui/framework/lists/item_pool.h"

/// The port's vehicles as cards: for another world those that belong to this port, and for this world those that come
/// here.
class PortWindowPanel : public Component {
public:
    void Initialize(WorldName choosedDestination);
    /// Shows what has changed about the vehicles. Their cards stay where they are unless vehicles have come or gone.
    void Refresh(WorldName choosedDestination);
    void HighliteUnit(const std::string& id);
    /// Points the tutorial's finger at the first vehicle's card.
    void PointAtFirstCard(std::function<void()> nextStep);

    static void Describe(Fields<PortWindowPanel>& f);

private:
    void FitRow();

    ItemPool<PortPanelCard> _cards;
    Ref<Object> _scrollView, _nothing;
};
