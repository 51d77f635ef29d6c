#include "tools/debug_window_opener.h"

#include "engine/core/log.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/popups/popup_window.h"

namespace {
constexpr std::string_view OperationWindowNames[] = {"BankSalePopupWindow",
                                                     "BankV2Window",
                                                     "BundleReloadWindow",
                                                     "CutSceneWindow",
                                                     "NameEnterWindow",
                                                     "BanSyncExceptionHandlerWindow",
                                                     "ExceptionsHandlerWindow",
                                                     "InternetExceptionsHandlerWindow",
                                                     "UserSyncExceptionHandlerWindow",
                                                     "FoodAdsVideoWindow",
                                                     "GuestFriendWindow",
                                                     "GuestRewardWindow",
                                                     "LevelUpWindow",
                                                     "LoadingV2Window",
                                                     "MainInterfaceWindow",
                                                     "MissionHouseWindow",
                                                     "ScoutInfoWindow",
                                                     "NavigationWindow",
                                                     "NeedUpdateWindow",
                                                     "NoInternetWindow",
                                                     "OrderTableWindow",
                                                     "PickUpWindow",
                                                     "PopUpOfferWindow",
                                                     "PopupWindow",
                                                     "PortMapWindow",
                                                     "PrivacyPoliceWindow",
                                                     "PurchaseValidationWindow",
                                                     "PurchasingWindow",
                                                     "QuestDialogWindow",
                                                     "QuestRewardWindow",
                                                     "QuestViewerBetterWindow",
                                                     "QuestViewerWindow",
                                                     "RateUsWindow",
                                                     "RewardWindow",
                                                     "RoadMapWindow",
                                                     "SelectSaveWindow",
                                                     "SettingsWindow",
                                                     "ShopWindow",
                                                     "CollectAllWindow",
                                                     "ConfirmationRemovingUnitOnMapWindow",
                                                     "CrowdedWarehouseWindow",
                                                     "LimitLevelWindow",
                                                     "RemoveFromStockSearchHelperWindow",
                                                     "TitleDescriptionDialogWindow",
                                                     "SmartInvaderWindow",
                                                     "SocialWindow",
                                                     "StartBonusPopupWindow",
                                                     "StockRemoveWindow",
                                                     "StockV3Window",
                                                     "SupportWindow",
                                                     "SwapWindow",
                                                     "TimeBonusWindow",
                                                     "TransformModeWindow",
                                                     "TransitionMapWindow",
                                                     "TutorialMessageWindow",
                                                     "TutorialWorkersLimitWindow",
                                                     "UnitInteractionV2Window",
                                                     "UpdateWindow",
                                                     "VipRewardWindow",
                                                     "FacebookPopupWindow"};
}  // namespace

std::span<const std::string_view> DebugWindowOpener::WindowNames() {
    return OperationWindowNames;
}

void DebugWindowOpener::OpenWindow(int operationWindow) {
    if (operationWindow < 0 || operationWindow >= int(WindowNames().size())) return;
    std::string_view name = WindowNames()[operationWindow];
    if (name == "BankSalePopupWindow") name = "PopUpOfferWindow";
    if (name == "FacebookPopupWindow")
        return WindowManager::AddUniqueWithBlock<PopupWindow>(WindowPriority::High,
                                                              PopupWindowParams(WindowType::FaceBook));

    const ComponentType* type = ComponentTypes::Get().Find(name);
    if (!type) return Log::Error("the game has no window of the class {}", name);
    const bool opensAtOnce = name == "ExceptionsHandlerWindow";
    WindowManager::AddQueue(*type, opensAtOnce ? WindowPriority::OverOtherWindows : WindowPriority::High);
}
