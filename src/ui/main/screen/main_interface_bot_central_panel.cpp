/*
 * Decides which buttons of the bottom bar are visible, which of them flash, what the badges count
 * and what a tap opens. `InitialInitialize` subscribes to events, while `Initialize` reads the
 * state of each button from `UserManager::MainUi()` and starts the animations. Each tap handler
 * goes through one of two level checks and opens its window or tutorial only if that check passes.
 * Single buttons are reached through `ButtonOf`, so `_buttons` must hold every element that this
 * code asks for.
 */
#include "ui/main/screen/main_interface_bot_central_panel.h"

#include <stdexcept>

#include "activities/transition_map_controller.h"
#include "economy/account/user_manager.h"
#include "monetisation/offer_manager.h"
#include "services/settings/settings_window.h"
#include "social/social_data_manager.h"
#include "tutorial/tutorial_manager.h"
#include "ui/build/placement/transform_mode_window.h"
#include "ui/build/shop/shop_window.h"
#include "ui/facilities/stock/stock_v3_window.h"
#include "ui/facilities/stock/units/unit_stock_section_service.h"
#include "ui/framework/animations/attention_animations.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/main/navigation/navigation_window.h"
#include "ui/progression/spoiler_popup_window.h"
#include "ui/progression/transition_map_window.h"
#include "ui/social/social_window.h"

namespace {

// `MapTutorial` and `SocialTutorial` are each used twice: to ask whether the tutorial can begin,
// which makes the button shine, and to start it on a tap. Both uses must keep the same id, or a
// button would shine for a tutorial that its tap does not start. `EditTutorial` is only started on
// a tap.
constexpr std::string_view MapTutorial = "NOCPOLLIPEB", SocialTutorial = "DKMDAEFKBHD", EditTutorial = "MENLBGJFHFM";

/// Whether the player's level is high enough for a button. If not, a window tells which level is needed.
bool PassesLevelLimit(MainInterfaceElement button) {
    // With `true` the service itself informs the player, so a caller just returns when the result
    // is false.
    return MainInterfaceService::CheckForValidOnLevel(button, true);
}

/// Whether the player's level is high enough for a button. If not, a window shows what the button will open.
bool PassesSpoiler(MainInterfaceElement button, SpoilerPopupWindow::WindowType spoiler) {
    // `false` keeps the service silent, because the spoiler window takes the place of its message.
    if (MainInterfaceService::CheckForValidOnLevel(button, false)) return true;
    WindowManager::AddUniqueWithBlock<SpoilerPopupWindow>(WindowPriority::High, SpoilerPopupWindow::Params(spoiler));
    return false;
}

}  // namespace

// The names are independent of the C++ members: "stockBadge" stands for
// `_stockNotificationCounter`, for example. A renamed field can therefore keep its name here.
void MainInterfaceBotCentralPanel::Describe(Fields<MainInterfaceBotCentralPanel>& f) {
    using P = MainInterfaceBotCentralPanel;
    f("buttons", &P::_buttons);
    f("stockBadge", &P::_stockNotificationCounter);
    f("navigationBadge", &P::_navigationNotificationCounter);
    f("socialBadge", &P::_socialNotificationCounter);
    f.Method("OnOpenShopButton", &P::OnOpenShopButton);
    f.Method("OnOpenSettingsButton", &P::OnOpenSettingsButton);
    f.Method("OnOpenStockButton", &P::OnOpenStockButton);
    f.Method("OnTransformModeButton", &P::OnTransformModeButton);
    f.Method("OnOpenFriendButton", &P::OnOpenFriendButton);
    f.Method("OnOpenNavigationButton", &P::OnOpenNavigationButton);
    f.Method("OnLocationTranslation", &P::OnLocationTranslation);
}

// Nothing here guards against a second call, so the subscriptions are kept apart from
// `Initialize`.
void MainInterfaceBotCentralPanel::InitialInitialize() {
    OfferManager::Bank().BankOfferChanged.Subscribe(this, [this] { RecountNotification(); });
    SocialDataManager::PlayerProfiles().ReceivedInviteCountChanged.Subscribe(this, [this] { RecountNotification(); });
    // Listens to the window rather than to the tap, so the map button stops shining however the
    // map was opened.
    WindowManager::OpenWindowEvent().Subscribe(this, [this](const WindowQueue& opened) {
        if (opened.Is<TransitionMapWindow>()) SetShining(MainInterfaceElement::MapButton, false);
    });
}

void MainInterfaceBotCentralPanel::Initialize() {
    using enum MainInterfaceElement;
    ShowsWorld(*this, {Shown::Buildings, Shown::Offers, Shown::Gifts, Shown::Player}, [this] { ShowButtons(); });
    // Called directly as well, so that the first state does not depend on the callback handed over
    // above.
    ShowButtons();

    MainInterfaceService& elements = UserManager::MainUi();
    constexpr int MapLevel = 8;
    // The map has its own threshold here: at level 7 the button does not shine, at level 8 it does
    // if it is enabled and the tutorial can begin. `SetShining` is also called when the condition
    // is false, which ends a shine left from an earlier run.
    SetShining(MapButton, elements.IsEnabled(MapButton) && UserManager::UserLevel() >= MapLevel &&
                              TutorialManager::TutorialStartCondition(MapTutorial));
    // The level is checked silently, since the player has not tapped anything at this point.
    SetShining(FriendButton, elements.IsEnabled(FriendButton) && elements.CheckForValidOnLevel(FriendButton, false) &&
                                 TutorialManager::TutorialStartCondition(SocialTutorial));
    if (elements.IsEnabledAndPlayAnim(NavigationButton)) ButtonOf(NavigationButton).Play();
}

// Visibility follows `IsEnabled` alone. The level is not looked at here, so a visible button may
// still be locked for the player, which is why the tap handlers check it.
void MainInterfaceBotCentralPanel::ShowButtons() {
    for (const auto& button : _buttons) button->GetObject().SetActive(UserManager::MainUi().IsEnabled(button->Element));
    RecountNotification();
}

// Returns the first match and throws if there is none, so `SetShining` and `AreaOf` can use the
// result without a check.
MainInterfaceIconElement& MainInterfaceBotCentralPanel::ButtonOf(MainInterfaceElement element) const {
    for (const auto& button : _buttons)
        if (button->Element == element) return *button;
    throw std::invalid_argument("the bottom bar has no button for the element " + std::to_string(int(element)));
}

// Switching on plays the appearance and the flash together. Switching off ends only the flash and
// lets a running appearance finish.
void MainInterfaceBotCentralPanel::SetShining(MainInterfaceElement button, bool isShining) {
    if (!isShining) return ButtonOf(button).StopShine();
    ButtonOf(button).Play();
    ButtonOf(button).PlayShine();
}

// Fetches all three totals afresh instead of adding differences, so any event may call it, and an
// extra call does no harm.
void MainInterfaceBotCentralPanel::RecountNotification() {
    using NotificationCounterHelper::SetNotificationCount;
    SetNotificationCount(*_stockNotificationCounter, UnitStockSectionService::GetStockNotificationsCount());
    SetNotificationCount(*_navigationNotificationCounter, SidePanelService::GetAllNotifications());
    SetNotificationCount(*_socialNotificationCounter, SocialDataManager::PlayerProfiles().ReceivedRequestsCount());
}

// ---- taps

void MainInterfaceBotCentralPanel::OnOpenShopButton() {
    if (PassesLevelLimit(MainInterfaceElement::ShopButton))
        WindowManager::AddUniqueWithBlock<ShopWindow>(WindowPriority::High);
}

void MainInterfaceBotCentralPanel::OnOpenSettingsButton() {
    if (PassesLevelLimit(MainInterfaceElement::SettingsButton))
        WindowManager::AddUniqueWithBlock<SettingsWindow>(WindowPriority::High);
}

void MainInterfaceBotCentralPanel::OnOpenStockButton() {
    if (PassesLevelLimit(MainInterfaceElement::StockButton))
        WindowManager::AddUniqueWithBlock<StockV3Window>(WindowPriority::High);
}

void MainInterfaceBotCentralPanel::OnTransformModeButton() {
    if (!PassesLevelLimit(MainInterfaceElement::TransformButton)) return;
    // The window is requested before the tutorial and whatever the tutorial answers, unlike in
    // `OnOpenFriendButton`.
    WindowManager::AddUniqueWithBlock<TransformModeWindow>(WindowPriority::Low);
    TutorialManager::TryStartTimeline(EditTutorial);
}

void MainInterfaceBotCentralPanel::OnOpenFriendButton() {
    if (!PassesSpoiler(MainInterfaceElement::FriendButton, SpoilerPopupWindow::WindowType::Friends)) return;
    // A tutorial that starts takes the place of the window; the social window is requested only
    // when none did.
    if (!TutorialManager::TryStartTimeline(SocialTutorial))
        WindowManager::AddUniqueWithBlock<SocialWindow>(WindowPriority::High);
}

void MainInterfaceBotCentralPanel::OnOpenNavigationButton() {
    if (PassesSpoiler(MainInterfaceElement::NavigationButton, SpoilerPopupWindow::WindowType::Navigation))
        WindowManager::AddUniqueWithBlock<NavigationWindow>(WindowPriority::High);
}

void MainInterfaceBotCentralPanel::OnLocationTranslation() {
    // The map button shares the spoiler of the navigation button, but is checked against its own
    // level.
    if (!PassesSpoiler(MainInterfaceElement::MapButton, SpoilerPopupWindow::WindowType::Navigation)) return;
    TransitionMapController::ActivateMap(WorldName::Undefined, TransitionMapMode::BaseMode);
    TutorialManager::TryStartTimeline(MapTutorial);
}
