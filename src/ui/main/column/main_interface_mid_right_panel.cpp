#include "ui/main/column/main_interface_mid_right_panel.h"

#include "foundation/cloud/cloud_services_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "server/time/timer.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/windows/shows_world.h"

void MainInterfaceMidRightPanel::OnStart() {
    Timer::OnTick().Subscribe(this, [this] { Tick(); });
}

void MainInterfaceMidRightPanel::Initialize() {
    ShowsWorld(*this, {Shown::Day, Shown::Offers}, [this] { Initialize(); });  // midnight brings new gifts
    _isOutdated = !PlayState::IsWorldLoaded();
    if (_isOutdated) return;
    try {
        _iconsData = MidRightService::GetIconsQueue(MidRightService::WhatIsDue());
        FillSlots(_iconsList, _iconsData, &MidRightService::Icon::What);
    } catch (const std::exception& e) {
        // Logs a fault in an offer's data, so that the rest of the main screen is still shown.
        CloudServicesManager::CrashReport.DoubleLog(std::string("The right column cannot be built: ") + e.what());
        CloudServicesManager::CrashReport.LogException(e);
    }
}

void MainInterfaceMidRightPanel::Tick() {
    if (!IsWorking() || !PlayState::IsWorldLoaded()) return;
    for (const auto& icon : _iconsList)
        if (icon->IsWorking() && !icon->Refresh()) _isOutdated = true;
    if (_isOutdated) Initialize();
}
