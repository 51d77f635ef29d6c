/*
 * Turns a position in the console's list of windows into a window on the screen. `WindowNames`
 * builds the list, with a fixed part first and the other window classes sorted after it.
 * `OpenWindow` builds the same list again to find the name, replaces the names that need special
 * treatment, and queues the class found under the result. Both must agree on the order, since only
 * the number passes between them.
 */
#include "tools/debug_window_opener.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/text/strings.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/progression/popups/popup_window.h"

namespace {
/// The windows that come first in the console's list, in this order: developers know their numbers by heart, and
/// scripts use them. All other windows follow, so this list never grows.
constexpr std::string_view OldestWindows =
    "BankSalePopupWindow BankV2Window BundleReloadWindow CutSceneWindow NameEnterWindow BanSyncExceptionHandlerWindow "
    "ExceptionsHandlerWindow InternetExceptionsHandlerWindow UserSyncExceptionHandlerWindow FoodAdsVideoWindow "
    "GuestFriendWindow GuestRewardWindow LevelUpWindow LoadingV2Window MainInterfaceWindow MissionHouseWindow "
    "ScoutInfoWindow NavigationWindow NeedUpdateWindow NoInternetWindow OrderTableWindow PickUpWindow "
    "PopUpOfferWindow PopupWindow PortMapWindow PrivacyPoliceWindow PurchaseValidationWindow PurchasingWindow "
    "QuestDialogWindow QuestRewardWindow QuestViewerBetterWindow QuestViewerWindow RateUsWindow RewardWindow "
    "RoadMapWindow SelectSaveWindow SettingsWindow ShopWindow CollectAllWindow ConfirmationRemovingUnitOnMapWindow "
    "CrowdedWarehouseWindow LimitLevelWindow RemoveFromStockSearchHelperWindow TitleDescriptionDialogWindow "
    "SmartInvaderWindow SocialWindow StartBonusPopupWindow StockRemoveWindow StockV3Window SupportWindow SwapWindow "
    "TimeBonusWindow TransformModeWindow TransitionMapWindow TutorialMessageWindow TutorialWorkersLimitWindow "
    "UnitInteractionV2Window UpdateWindow VipRewardWindow FacebookPopupWindow";
}  // namespace

std::vector<std::string> DebugWindowOpener::WindowNames() {
    std::vector<std::string> names, later;
    for (const std::string_view name : Split(OldestWindows, " ")) names.emplace_back(name);
    // Names already in the fixed part are left out, so no window is listed twice.
    for (const auto& [type, prefab] : WindowManagerHelper::AllWindows())
        if (type->name.ends_with("Window") && !std::ranges::count(names, type->name)) later.emplace_back(type->name);
    // Sorting makes the positions independent of the order in which `AllWindows` gives the
    // classes. A new window still moves the later names that sort after it.
    std::ranges::sort(later);
    names.insert(names.end(), later.begin(), later.end());
    return names;
}

void DebugWindowOpener::OpenWindow(int operationWindow) {
    const std::vector<std::string> names = WindowNames();
    if (operationWindow < 0 || operationWindow >= int(names.size())) return;
    std::string name = names[std::size_t(operationWindow)];
    // Position 0, for example, opens `PopUpOfferWindow`. The name has to be replaced before the
    // look-up below, which uses it.
    if (name == "BankSalePopupWindow") name = "PopUpOfferWindow";
    // This entry stands for a `PopupWindow` with a type of its own. It needs parameters, which the
    // general way below doesn't pass, so it returns early.
    if (name == "FacebookPopupWindow")
        return WindowManager::AddUniqueWithBlock<PopupWindow>(WindowPriority::High,
                                                              PopupWindowParams(WindowType::FaceBook));

    const ComponentType* type = ComponentTypes::Get().Find(name);
    // The fixed names are listed without checking that the game has such a class, so the look-up
    // can come back empty.
    if (!type) return Log::Error("the game has no window of the class {}", name);
    const bool opensAtOnce = name == "ExceptionsHandlerWindow";
    WindowManager::AddQueue(*type, opensAtOnce ? WindowPriority::OverOtherWindows : WindowPriority::High);
}
