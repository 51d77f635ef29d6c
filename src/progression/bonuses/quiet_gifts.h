#pragma once

/// A switch for drives that are about something else (`do gifts quiet`): no gift's window opens by itself. A level's
/// reward is paid at once, the calendar stays closed, and who comes back gets nothing. It belongs to the installation,
/// so it outlasts a kill.
namespace QuietGifts {
bool IsOn();
void Set(bool isOn);

/// `Set` switches this too, and `do quests quiet|shown` only this: missions still count, but a quest that is ready
/// waits in its queue, unpaid and without a window.
bool AreQuestsQuiet();
void SetQuestsQuiet(bool isOn);
}  // namespace QuietGifts
