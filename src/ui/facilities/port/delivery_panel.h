#pragma once
#include <functional>
#include <string>

#include "engine/ui/layout.h"
#include "gamedata/world_name.h"
#include "ui/facilities/port/port_element_box.h"
#include "ui/framework/lists/item_pool.h"

class BoxViewPanel;
class MaterialViewPanel;
enum class TutorialPortState;

/// The quay on which a vehicle is loaded. Its two views share the boxes of goods: one shows them in a row, the other
/// one at a time beside the stock.
class DeliveryPanel : public Component {
public:
    void OpenUnitView(const std::string& choosedUnitId, WorldName choosedDestination);
    void OpenBoxView(WorldName destination, const std::string& choosedUnitId, int boxIndex);
    /// Called when the goods in the stock have changed, or the room for them.
    void Refresh();
    void SetTutorialState(TutorialPortState state, std::function<void()> nextStep);
    void CleanUp();

    static void Describe(Fields<DeliveryPanel>& f);

private:
    static constexpr const char* BackgroundKey = "PortWindowBG";
    Routine LoadBackground();

    Ref<Image> _background;
    Ref<BoxViewPanel> _boxView;
    Ref<MaterialViewPanel> _materialView;
    Ref<HorizontalGroup> _boxScroll;
    ItemPool<PortElementBox> _boxes;
};
