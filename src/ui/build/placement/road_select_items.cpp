/*
 * Runs the buttons that choose a road or start deleting, and the sliding button that deletes
 * marked roads. A tap on a road item animates it, hands its sid to RoadBuilder and then calls back
 * to its owner, which can shrink the item chosen before. The delete item works the same way, but
 * switches the delete service's mode instead of choosing a road. Each control keeps its running
 * animation in _sequence and kills it before starting another, so that quick taps don't leave two
 * animations pulling at one icon.
 */
#include "ui/build/placement/road_select_items.h"

#include <utility>

#include "engine/motion/motion.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/units/shop_unit_data_model.h"
#include "roads/building/road_builder.h"
#include "world/world_manager.h"

namespace {
constexpr float RoadChoiceTime = 0.2f;

Tween ScaleRoadChoice(TweenObject icon, bool isSelected) {
    return ScaleTo(icon, isSelected ? 1.3f : 1.0f, RoadChoiceTime);
}
}  // namespace

void RoadSelectItem::Initialize(int sid, std::function<void(RoadSelectItem&)> selectAction) {
    _sid = sid;
    _selectAction = std::move(selectAction);
    _icon->SetSprite(IconHelper::LoadIcon(sid));
}

// Shows the first cost entry of the road's first unit instance. Where the shop data, the instance
// or its cost is missing, the price shown is 0.
void RoadSelectItem::ShowCost() {
    const auto* item = PointerHelper::LoadData<ShopUnitDataModel>(_sid);
    const bool hasCost = item && !item->UnitInstance.empty() && !item->UnitInstance.front().Cost.empty();
    _costText->SetText(std::to_string(hasCost ? item->UnitInstance.front().Cost.front().Value : 0));
    _costIcon->SetSprite(IconHelper::LoadIcon(WorldManager::WorldData().Constant.Coins));
}

void RoadSelectItem::Select() {
    Animate(true);
    // The tool is activated just when it is not running yet; switching from one road to another
    // needs no more than SelectRoad.
    if (RaycastSystem::Instance().RaycastState() != RaycastState::RoadBuilderManagerActive) RoadBuilder::Activate(_sid);
    RoadBuilder::SelectRoad(_sid);
    // Runs last, when the builder already has this road. The owner may hide the previous item
    // here.
    if (_selectAction) _selectAction(*this);
}

// Icon size, icon height, price and frame change together over 0.2 s. Selecting scales the icon to
// 1.3 and lifts it to 27, which leaves room for the price; deselecting brings it back to 1.0 and 0
// and fades price and frame out.
void RoadSelectItem::Animate(bool isSelected) {
    constexpr float PlaceAbovePrice = 27;
    _sequence.Kill();
    _sequence = Sequence()
                    .Append(ScaleRoadChoice(_icon, isSelected))
                    .Join(MoveAnchoredTo(_icon, OnlyY(isSelected ? PlaceAbovePrice : 0), RoadChoiceTime))
                    .Join(FadeTo(_cost, isSelected ? 1 : 0, RoadChoiceTime))
                    .Join(FadeTo(_frame, isSelected ? 1 : 0, RoadChoiceTime));
}

void RoadSelectItem::Describe(Fields<RoadSelectItem>& f) {
    f("icon", &RoadSelectItem::_icon);
    f("frame", &RoadSelectItem::_frame);
    f("cost", &RoadSelectItem::_cost);
    f("costIcon", &RoadSelectItem::_costIcon);
    f("costText", &RoadSelectItem::_costText);
    f.Method("Select", &RoadSelectItem::Select);
}

// ---- deleting

void RoadSelectForDeleteItem::Select() {
    SetSelected(true);
    if (_selectAction) _selectAction(*this);
}

void RoadSelectForDeleteItem::SetSelected(bool isSelected) {
    // The flag lives in the shared delete service, so Hide does more than shrink the icon: it also
    // ends delete mode.
    RoadBuilder::DeleteService().DeleteModeActive = isSelected;
    _sequence.Kill();
    _sequence = Motion::Play(ScaleRoadChoice(_icon, isSelected));
}

void RoadSelectForDeleteItem::Describe(Fields<RoadSelectForDeleteItem>& f) {
    f("icon", &RoadSelectForDeleteItem::_icon);
    f.Method("Select", &RoadSelectForDeleteItem::Select);
}

void TransformRoadDeleteButton::SlideTo(Vec2 position) {
    _sequence.Kill();
    _sequence = Motion::Play(MoveAnchoredTo(this, position, RoadChoiceTime));
}
