/*
 * Runs the dialog for goods that find no room, from opening to the player's choice. Fill draws
 * everything from `_params`, and Refresh recounts those first when the world changes, closing the
 * window if the goods fit by now. Each button closes the window before it acts, so `_continueWork`
 * runs ahead of the chosen action.
 */
#include "ui/facilities/dialogs/crowded_warehouse_window.h"

#include <utility>

#include "foundation/lookups/pictures.h"
#include "progression/search_action_helper.h"
#include "ui/facilities/dialogs/crowded_warehouse_service.h"
#include "ui/facilities/port/port_map_window.h"
#include "ui/framework/fields/field_panels.h"
#include "ui/framework/windows/purpose.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"

namespace {
/// Closes the port's window if it is open, or the next window would wait behind it.
void LeavePort() {
    if (WindowManager::IsWindowOpen<PortMapWindow>()) WindowManager::Get<PortMapWindow>()->CleanUp();
}
}  // namespace

void CrowdedWarehouseWindow::InitialInitialize() {
    _itemFields->InitialInitialize({});
}

void CrowdedWarehouseWindow::Initialize(Params* params) {
    if (!params) return CleanUp();
    _params = params;
    _continueWork = params->ContinueWork;
    _finishWork = params->FinishWork;
    Fill();
    _dialogPanel->Show();
    ShowsWorld(*this, {Shown::Stock, Shown::Buildings, Shown::Language}, [this] { Refresh(); });
}

void CrowdedWarehouseWindow::Refresh() {
    // Recount changes `_params` in place, so Fill then draws the new goods and price. Without
    // Recount the goods count as still crowded.
    const bool isCrowded = !_params->Recount || _params->Recount(*_params);
    isCrowded ? Fill() : CleanUp();
}

void CrowdedWarehouseWindow::Fill() {
    const CrowdedWarehouseService::Params shown = CrowdedWarehouseService::GetParams(*_params);
    Purpose::Say(GetObject(), _params->CostOfMaterials.Value);
    _title->SetText(shown.Title);
    _textDescription->SetText(shown.TextDescription);
    _buildButtonTxt->SetText(shown.BuildButtonText);
    _upgradeButtonTxt->SetText(shown.UpgradeButtonText);
    _sellButtonTxt->SetText(shown.SellButtonText);
    _sellButtonIcon->SetSprite(IconHelper::LoadIcon(_params->CostOfMaterials.Key));
    _itemFields->Initialize({{shown.IconFieldParams}});
    _singleFieldA->SetActive(shown.IconFieldParams.size() == 1);
    _singleFieldB->SetActive(shown.IconFieldParams.size() == 1);
    // Each button is shown only while its way exists; the function returned here is tested but not
    // called.
    _buildButton->SetActive(bool(CrowdedWarehouseService::WayToAnother()));
    _upgradeButton->SetActive(CrowdedWarehouseService::FindStoreToUpgrade());
}

void CrowdedWarehouseWindow::OnCleanUp() {
    _finishWork = {};
    // Emptied before the call, so that closing again, even from within the function, cannot run it
    // twice.
    if (const auto continueWork = std::exchange(_continueWork, {})) continueWork();
}

void CrowdedWarehouseWindow::OnClosed() {
    _itemFields->CleanUp();
}

void CrowdedWarehouseWindow::BuildButtonAction() {
    CleanUp();
    LeavePort();
    // Looked up after closing, because `_continueWork` may have changed the stock; if no way is
    // left, nothing opens.
    if (const auto go = CrowdedWarehouseService::WayToAnother()) go();
}

void CrowdedWarehouseWindow::UpgradeButtonAction() {
    CleanUp();
    LeavePort();
    // Opens the upgrade of a warehouse, or points at a warehouse whose new level only waits for a tap.
    if (UnitBase* store = CrowdedWarehouseService::FindStoreToUpgrade())
        SearchActionHelper::SafeOpenUnitInteractionOnUpgradePanel(*store);
}

void CrowdedWarehouseWindow::SellButtonAction() {
    // Keeps the price the player tapped on, since Refresh may overwrite it. If 120 was shown and
    // the recount gives 90, the button now reads 90 and nothing is sold until the next tap.
    const auto [sid, price] = _params->CostOfMaterials;
    Refresh();
    if (IsClosing() || _params->CostOfMaterials.Value != price) return;  // the player has not seen the new price yet
    // Copied before CleanUp, because OnCleanUp empties `_finishWork`.
    const auto finishWork = _finishWork;
    CleanUp();
    if (finishWork) finishWork();
}

void CrowdedWarehouseWindow::Describe(Fields<CrowdedWarehouseWindow>& f) {
    using W = CrowdedWarehouseWindow;
    f.Base<DialogWindow>();
    f("title", &W::_title);
    f("description", &W::_textDescription);
    f("itemFields", &W::_itemFields);
    f("singleFieldA", &W::_singleFieldA);
    f("singleFieldB", &W::_singleFieldB);
    f("buildText", &W::_buildButtonTxt);
    f("buildButton", &W::_buildButton);
    f("upgradeButton", &W::_upgradeButton);
    f("upgradeText", &W::_upgradeButtonTxt);
    f("sellText", &W::_sellButtonTxt);
    f("sellIcon", &W::_sellButtonIcon);
    f.Method("BuildButtonAction", &W::BuildButtonAction);
    f.Method("UpgradeButtonAction", &W::UpgradeButtonAction);
    f.Method("SellButtonAction", &W::SellButtonAction);
}
