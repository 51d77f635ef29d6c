/*
 * Drives the life of one section of the hub. `Open` activates it, runs the one-time set-up and
 * then `Initialize`, and gives `ShowsWorld` the call to `Refresh`; `Close` runs `CleanUp` and
 * deactivates it. Updates of the tabs are passed up to the `NavigationWindow` found above the
 * panel.
 */
#include "ui/main/navigation/navigation_panel.h"

#include "content/addressables/addressable_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/main/navigation/navigation_window.h"

void NavigationPanel::Describe(Fields<NavigationPanel>& f) {
    f("page", &NavigationPanel::_rectTransform);
    f("group", &NavigationPanel::_canvasGroup);
    f.Event("enableBackButton", &NavigationPanel::EnableBackButton);
}

void NavigationPanel::Open() {
    GetObject().SetActive(true);
    if (!std::exchange(_initialInitialized, true)) InitialInitialize();
    Initialize();
    ShowsWorld(*this, {Shown::Offers, Shown::Gifts, Shown::Player, Shown::Day, Shown::Language}, [this] { Refresh(); });
}

void NavigationPanel::Close() {
    CleanUp();
    GetObject().SetActive(false);
}

void NavigationPanel::Initialize() {
    SetAnimation(true);
    PublishOpening();
}

void NavigationPanel::Reinitialize() {
    Hub().RefreshButtons();
}

void NavigationPanel::Refresh() {
    Hub().RefreshButtons();
}

void NavigationPanel::SetAnimation(bool showed) {
    // Ends a fade still under way, so that two do not pull the same group in opposite directions.
    // `showed` then serves as the target alpha, 1 or 0.
    _animation.Kill();
    _animation = Sequence()
                     .Append(ScaleTo(_rectTransform, 1, Duration).Ease(Ease::InOutCubic))
                     .Join(FadeTo(_canvasGroup, showed, Duration).Ease(Ease::InOutCubic));
    _canvasGroup->BlocksPointers = showed;
}

NavigationWindow& NavigationPanel::Hub() const {
    return *GetObject().GetAbove<NavigationWindow>();
}

bool NavigationPanel::IsHubInUse() const {
    return Hub().ActiveSelf() && !Hub().IsClosing();
}

void NavigationPanel::PublishOpening() const {
    EventListener::OnDataUpdate(OpenPanelEventData(GetObject()));
}

// The arguments are taken by value, as the coroutine can outlast the caller's own. The image is
// tested after the wait, since it may be gone by then.
Routine NavigationPanel::LoadInto(Ref<Image> image, std::string sprite) {
    const Sprite* loaded = co_await AddressableManager::LoadSprite(sprite, NavigationWindow::ArtKey);
    if (image) image->SetSprite(loaded);
}
