#pragma once
#include "services/notifications/device_notifications.h"

/// Acts on an opened notification by the keys of its payload: moves the camera to a building, shows a gift, and counts
/// the click.
namespace PayloadReceivers {

/// How far the game has been loaded when it reads a notification's payload.
enum class Moment {
    Launch,     // nothing of a world is loaded yet
    Loading,    // a load or a return from the background is under way
    EndOfLoad,  // inside of `PlayState::OnWorldLoaded`
    Playing
};

/// Acts on an opened notification's payload. A value that cannot be read is logged and skipped.
void Execute(const NotificationPayload& payload, Moment moment);

}  // namespace PayloadReceivers
