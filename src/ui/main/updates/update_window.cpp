/*
 * Marks the current update, if there is one, as viewed before the window cleans up.
 */
#include "ui/main/updates/update_window.h"

#include "progression/updates_manager.h"

void UpdateWindow::CloseWindow() {
    if (const UpdateData* update = UpdatesManager::CurrentUpdate()) UpdatesManager::SetViewedUpdate(update->Id);
    CleanUp();
}
