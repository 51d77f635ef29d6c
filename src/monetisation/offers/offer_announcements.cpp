/*
 * Opens offer windows unasked, refreshes the offers on the main screen, and holds steps back until
 * the world is loaded.
 */
#include "monetisation/offers/offer_announcements.h"

#include "foundation/lifecycle/play_state.h"
#include "monetisation/iap_manager.h"
#include "ui/framework/windows/unasked_windows.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/main_interface_window.h"
#include "ui/offers/offer_windows.h"

namespace OfferAnnouncements {

void OpenWindow(int offerId) {
    // Until the store is ready, a request is dropped, not kept for later.
    if (IapManager::IsInitialized())
        UnaskedWindows::Open<PopUpOfferWindow>(Unasked::Offer, WindowPriority::Low, PopUpOfferWindow::Params(offerId));
}

void RefreshMainScreen() {
    auto* screen = WindowManager::Get<MainInterfaceWindow>();
    // Callers may ask at any time: without a screen, or during a load, nothing happens.
    if (!screen || PlayState::IsLoading()) return;
    screen->ReloadOffersPanel();
    screen->RecountNotification();
}

void WhenWorldIsLoaded(const Watched& owner, std::function<void()> step) {
    PlayState::ForgetWhenWorldLoaded(&owner);  // only the newest step counts
    PlayState::WhenWorldLoaded(&owner, std::move(step));
}

}  // namespace OfferAnnouncements
