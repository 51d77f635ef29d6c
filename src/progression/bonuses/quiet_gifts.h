#pragma once

/// A switch for drives that are about something else (`do gifts quiet`): no gift's window opens by itself. A level's
/// reward is paid at once, the calendar stays closed, and who comes back gets nothing. It belongs to the installation,
/// so it outlasts a kill.
namespace QuietGifts {
bool IsOn();
void Set(bool isOn);
}  // namespace QuietGifts
