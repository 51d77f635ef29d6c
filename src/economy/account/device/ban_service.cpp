#include "economy/account/device/ban_service.h"

#include "foundation/failures/exceptions.h"
#include "foundation/lifecycle/play_state.h"
#include "start/entry_point.h"
#include "ui/main/errors/exception_handler_system.h"

void BanService::SetBanStatus(BanStatus status) {
    if (status == BanStatus::Null) return;
    _save.Set(&UserSaveData::BanStatus, status);
    CheckBan();
}

void BanService::CheckBan() const {
    const auto show = [] { ExceptionHandlerSystem::ErrorHandling(BanException()); };
    if (_save.BanStatus == BanStatus::PartBanned) {
        // A partly banned player may go on playing alone, so the notice waits for the end of the load.
        PlayState::WhenWorldLoaded(show);
    } else if (_save.BanStatus == BanStatus::FullBanned) {
        if (!PlayState::IsWorldLoaded())
            PlayState::OnWorldLoaded().Subscribe(
                [] { EntryPoint::ExceptionHandler(std::make_exception_ptr(BanException())); });
        show();
    }
}
