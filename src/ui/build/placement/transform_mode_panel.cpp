/*
 * Runs the controls of edit mode and keeps them in step with RoadBuilder. A change of mode slides
 * the marker behind the mode buttons, shows or hides the road list, and sets or clears delete
 * mode. Road items report a tap through a callback to SelectRoadItem, so that one item at a time
 * is enlarged. The price arrives through SetRoadCostText, which also stores the bucks that the
 * hint and the confirming tap depend on. OnUpdate polls the builder's counts for the buttons and
 * the hint.
 */
#include "ui/build/placement/transform_mode_panel.h"

#include <utility>

#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "economy/stock/stock_manager.h"
#include "engine/motion/motion.h"
#include "engine/ui/controls/button.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/texts.h"
#include "roads/building/road_builder.h"
#include "tutorial/tutorial_edit_mode_state.h"
#include "ui/build/placement/road_select_items.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/tips/pointer_handlers.h"
#include "ui/framework/ui_system.h"
#include "units/parts/plan/plan_view_controller.h"
#include "world/world_manager.h"

namespace {
constexpr float ModeChangeTime = 0.2f;
constexpr int DirtRoad = 597, AsphaltRoad = 559;
}  // namespace

// Has to run before a road item is used, since it gives the items their sid and the callback that
// records the selection.
void TransformModePanel::InitialInitialize() {
    const auto select = [this](RoadSelectItem& item) { SelectRoadItem(&item); };
    _groundItem->Initialize(DirtRoad, select);
    _asfItem->Initialize(AsphaltRoad, select);
    for (const auto& field : _iconFields) field->InitialInitialize(_costLook);
}

void TransformModePanel::Initialize() {
    _layoutGroup->Rebuild();
    // These two positions undo the slide of Hide, which leaves both groups moved away.
    _changeModeButton->SetAnchoredPosition({190, 120});
    _layoutGroup->SetAnchoredPosition({-190, -50});
    _shownHint = {};  // the language may be another one by now
    // Roads that are still laid keep the price already shown; the price falls back to 0 coins just
    // when there are none.
    if (RoadBuilder::RoadToAddCount() == 0) SetRoadCostText({});
    _groundItem->ShowCost();
    _asfItem->ShowCost();
    ShowSchemeState();
}

/// Lets the player confirm roads only when some are laid, and delete roads only when some are marked. Shows the hint
/// that fits.
void TransformModePanel::OnUpdate() {
    _roadBuildButton->SetInteractable(RoadBuilder::RoadToAddCount() > 0);
    _deleteButton->Get<Button>()->SetInteractable(RoadBuilder::RoadToDeleteCount() > 0);
    const std::string_view hint = HintKey();
    _roadHint->SetActive(!hint.empty());
    // The exchange stores the new key and yields the old one, so the text is looked up when the
    // key changes and not on each update. Keeping a string_view is fine because HintKey returns
    // literals, which outlive the panel.
    if (std::exchange(_shownHint, hint) != hint && !hint.empty()) _hintText->SetText(PointerHelper::LoadLocale(hint));
}

// No hint appears during a tutorial or while the price waits for its second tap. With roads laid,
// a hint appears just if the price includes bucks; with none laid, it depends on whether a road
// has been begun.
std::string_view TransformModePanel::HintKey() const {
    if (PlayState::IsTutorialActive() || _confirmation->isClicked) return {};
    if (RoadBuilder::RoadToAddCount() > 0) return _bucks > 0 ? "editMode:clearing" : "";
    return RoadBuilder::Service().IsBegun() ? "editMode:dragOn" : "editMode:howToLay";
}

// Both groups slide at the same time, and the callback runs after them.
void TransformModePanel::Hide(float time, std::function<void()> callback) {
    Sequence()
        .Append(MoveAnchoredTo(_layoutGroup, OnlyX(200), time))
        .Join(MoveAnchoredTo(_changeModeButton, {-200, -200}, time))
        .Call(std::move(callback))
        .EndWith(*this);
}

// Each slide is completed right after it is started, so the panel rests in its first mode at once
// instead of still moving while it closes.
void TransformModePanel::OnClose() {
    ShowHideBottomRoadPanel(false);
    _bottomRoadSeq.Complete();
    DeleteModeSet(false);
    BackModeMoveTo(*_transformMode);
    _modeBackSeq.Complete();
}

// ---- the modes

void TransformModePanel::MoveBackToTransform() {
    ShowHideBottomRoadPanel(false);
    BackModeMoveTo(*_transformMode);
    DeleteModeSet(false);
}

void TransformModePanel::MoveBackToRoad() {
    InitializeRoadMode();
    ShowHideBottomRoadPanel(true);
    BackModeMoveTo(*_roadMode);
    DeleteModeSet(false);
    EventListener::OnDataUpdate(OpenPanelEventData(_asfItem->GetObject()));
}

// Any road but dirt first goes through the asphalt item, because MoveBackToRoad selects the
// current item again. For dirt or asphalt that is already the right road, and the method ends
// there.
void TransformModePanel::ContinueWithRoad(int sid) {
    (sid == DirtRoad ? _groundItem : _asfItem)->Select();
    MoveBackToRoad();
    if (sid == DirtRoad || sid == AsphaltRoad) return;
    SelectRoadItem(nullptr);  // only the shop has this kind of road
    // Has to come last: the item's Select above has given the builder asphalt, and this replaces
    // it.
    RoadBuilder::SelectRoad(sid);
}

void TransformModePanel::MoveBackToDelete() {
    // Selecting a road item turns the road tool on, which deleting needs too. DeleteModeSet(true)
    // below then drops that selection, so the order matters.
    InitializeRoadMode();
    BackModeMoveTo(*_deleteMode);
    ShowHideBottomRoadPanel(false);
    DeleteModeSet(true);
}

// Each direction throws away the pending work of the other: turning delete mode on clears the
// roads laid but not confirmed, turning it off clears the roads marked for deletion.
void TransformModePanel::DeleteModeSet(bool isActive) {
    RoadBuilder::DeleteService().DeleteModeActive = isActive;
    if (isActive) {
        _deleteButton->Show();
        // Leaves no current item, so the next InitializeRoadMode starts with asphalt again.
        SelectRoadItem(nullptr);
        RoadBuilder::ClearRoadToAdd();
    } else {
        _deleteButton->Hide();
        RoadBuilder::ClearDeletePool();
    }
}

// The target's position is read once, when the slide starts, so the mode buttons should be in
// their places by then.
void TransformModePanel::BackModeMoveTo(const Object& target) {
    _modeBackSeq.Kill();
    _modeBackSeq = Motion::Play(MoveTo(_selectedModeBack, target.Position(), ModeChangeTime));
}

// ---- roads

void TransformModePanel::ShowHideBottomRoadPanel(bool isShown) {
    _bottomRoadSeq.Kill();
    _bottomRoadSeq = Motion::Play(MoveAnchoredTo(_bottomRoad, OnlyY(isShown ? 120 : -500), ModeChangeTime));
}

// Selecting goes through the item's own Select, so the icon, the builder and _currentSelectedItem
// change together.
void TransformModePanel::InitializeRoadMode() {
    (_currentSelectedItem ? _currentSelectedItem : _asfItem)->Select();
}

void TransformModePanel::SelectRoadItem(RoadSelectItem* item) {
    // An item that is tapped again must not be hidden: it has just started to grow, and Hide would
    // kill that animation.
    if (_currentSelectedItem && _currentSelectedItem.Get() != item) _currentSelectedItem->Hide();
    _currentSelectedItem = item;
}

void TransformModePanel::OnDeleteRoad() {
    RoadBuilder::DeleteSelectedRoad();
}

void TransformModePanel::CheckRoadPrice() {
    if (RoadBuilder::RoadToAddCount() == 0) return;
    // With 5 bucks in the price and enough in stock, isClicked stays as it was, so the first tap
    // arms the button and the second confirms. With no bucks, or with something missing, the flag
    // is set beforehand and one tap is enough.
    const bool spendsBucks = _bucks > 0 && StockManager::Check().IsEnough(RoadBuilder::Service().GetCostForRoads());
    _confirmation->isClicked |= !spendsBucks;  // where something is missing, the bank opens at once
    _confirmation->OnPointerClickEvent();
}

void TransformModePanel::SetRoadCostText(const OrderedMap<int, int>& cost) {
    const int* bucks = cost.Find(StockManager::Bucks);
    _bucks = bucks ? *bucks : 0;
    // Adds the counts of different materials into one number, so 300 of one and 5 of another give
    // 305. It is 64 bits wide because several int counts could overflow an int.
    std::int64_t sum = 0;
    for (const auto& [sid, count] : cost) sum += count;
    _confirmation->SetPrice(sum);
    if (_confirmation->isClicked) _confirmation->CleanUp();  // the first tap was for another price
    std::vector<MaterialFieldBase::Params> items = CanvasFieldHelper::GetParams(cost);
    if (items.empty()) items.push_back({.Sid = WorldManager::WorldData().Constant.Coins, .Count = 0});
    // The number of icon fields is fixed: with three fields and two items the third is switched
    // off, and items beyond the last field are not shown.
    for (std::size_t i = 0; i < _iconFields.size(); ++i) {
        _iconFields[i]->GetObject().SetActive(i < items.size());
        if (i < items.size()) _iconFields[i]->Initialize(items[i]);
    }
}

// ---- the plan

void TransformModePanel::OnSchemeEnable() {
    PlanViewController::SetSchemeForUnits(!PlanViewController::IsSchemeActive());
    ShowSchemeState();
}

void TransformModePanel::ShowSchemeState() {
    // The text names the view that a tap leads to, not the present one: with the plan on, it
    // offers the city.
    const bool isOn = PlanViewController::IsSchemeActive();
    _iconSchemeUp->SetActive(isOn);
    _iconSchemeDown->SetActive(!isOn);
    _schemeText->SetText(PointerHelper::LoadLocale(isOn ? "editMode:city" : "editMode:plan"));
}

// ---- for the tutorial

Object* TransformModePanel::TutorialTarget(TutorialEditModeState step) const {
    using enum TutorialEditModeState;
    // Pairs a tutorial step with the control to be tapped in it. A step that is not listed yields
    // null.
    const std::pair<TutorialEditModeState, Object*> targets[] = {
        {OnMessageTap1, _deleteMode.Get()},        {OnSelectedSecondRoadTile, &_deleteButton->GetObject()},
        {OnDeleteRoadTiles, _transformMode.Get()}, {OnMessageTap2, _roadMode.Get()},
        {OnBuildRoadTap, &_asfItem->GetObject()},  {OnChooseEndPoint, &_roadBuildButton->GetObject()}};
    for (const auto& [state, target] : targets)
        if (state == step) return target;
    return nullptr;
}

// For a step without a target nothing is blocked, and nextStep is dropped without being called.
void TransformModePanel::SetTutorialStep(TutorialEditModeState step, std::function<void()> nextStep) {
    if (Object* target = TutorialTarget(step))
        UISystem::UiRaycastBlocker().UiBlockAllExcept(true, std::move(nextStep), RaycastBlocker::BlockMode::UiMode,
                                                      {target});
}

// Binds fields and button handlers by name. The current item, the sequences, the shown hint and
// the bucks are left out, as the methods above set them.
void TransformModePanel::Describe(Fields<TransformModePanel>& f) {
    using P = TransformModePanel;
    f("layoutGroup", &P::_layoutGroup);
    f("selectedModeBack", &P::_selectedModeBack);
    f("transformMode", &P::_transformMode);
    f("roadMode", &P::_roadMode);
    f("deleteMode", &P::_deleteMode);
    f("changeModeButton", &P::_changeModeButton);
    f("iconSchemeUp", &P::_iconSchemeUp);
    f("iconSchemeDown", &P::_iconSchemeDown);
    f("schemeText", &P::_schemeText);
    f("bottomRoad", &P::_bottomRoad);
    f("groundItem", &P::_groundItem);
    f("asfItem", &P::_asfItem);
    f("iconFields", &P::_iconFields);
    f("look", &P::_costLook);
    f("roadHint", &P::_roadHint);
    f("roadHintText", &P::_hintText);
    f("roadBuildButton", &P::_roadBuildButton);
    f("roadConfirmation", &P::_confirmation);
    f("deleteButton", &P::_deleteButton);
    f.Method("InitializeRoadMode", &P::InitializeRoadMode);
    f.Method("OnDeleteRoad", &P::OnDeleteRoad);
    f.Method("CheckRoadPrice", &P::CheckRoadPrice);
    f.Method("OnSchemeEnable", &P::OnSchemeEnable);
}
