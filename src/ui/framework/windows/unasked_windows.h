#pragma once
#include "foundation/lifecycle/doorkeeper.h"
#include "ui/framework/windows/window_manager.h"

/// Opens windows that come by themselves. Those that the player has tapped for go straight to the `WindowManager`.
namespace UnaskedWindows {

using Request = void (*)(const ComponentType&, WindowPriority, WindowParams);

/// Requests a window that comes by itself. False when the window stays away: then whoever owes the player something has
/// to give it without the window.
///
///     UnaskedWindows::Open<LevelUpWindow>(Unasked::Gift, WindowPriority::EndOfQueue)
template <class T>
bool Open(Unasked what, WindowPriority priority, WindowParams params = {}, Request request = WindowManager::AddUnique) {
    if (!Doorkeeper::LetsIn(what)) return false;
    request(TypeOfComponent<T>(), priority, std::move(params));
    return true;
}

}  // namespace UnaskedWindows
