/*
 * Fills a small dialog with a description and one material's icon, and closes at once when it gets
 * no parameters. The icon field is set up on opening and cleaned up in OnClosed.
 */
#include "ui/facilities/dialogs/remove_from_stock_search_helper_window.h"

void RemoveFromStockSearchHelperWindow::Initialize(Params* params) {
    if (!params) return CleanUp();
    _description->SetText(params->Description);
    _iconField->Initialize(params->IconFieldParams);
    _dialogPanel->Show();
}

void RemoveFromStockSearchHelperWindow::OnClosed() {
    _iconField->CleanUp();
}

void RemoveFromStockSearchHelperWindow::Describe(Fields<RemoveFromStockSearchHelperWindow>& f) {
    f.Base<DialogWindow>();
    f("description", &RemoveFromStockSearchHelperWindow::_description);
    f("iconField", &RemoveFromStockSearchHelperWindow::_iconField);
}
