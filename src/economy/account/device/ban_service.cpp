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
        // Tells partly banned players about the ban only at the end of the load, since they may go on playing.
        PlayState::WhenWorldLoaded(show);
    } else if (_save.BanStatus == BanStatus::FullBanned) {
        if (!PlayState::IsWorldLoaded())
            PlayState::OnWorldLoaded().Subscribe(
                [] { EntryPoint::ExceptionHandler(std::make_exception_ptr(BanException())); });
        show();
    }
}
