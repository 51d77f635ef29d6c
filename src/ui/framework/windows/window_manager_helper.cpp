#include "ui/framework/windows/window_manager_helper.h"

#include "economy/account/main_interface_service.h"
#include "engine/device/device.h"
#include "engine/ui/rect_transform.h"
#include "foundation/lookups/pointer_helper.h"
#include "ui/facilities/building/unit_interaction_v3_window.h"
#include "ui/framework/dialog/title_description_dialog_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/offers/offer_windows.h"
#include "ui/social/social_window.h"

void WindowManagerHelper::OpenTitleDescriptionDialog(std::string description, std::string title) {
    TitleDescriptionDialogWindow::Params params;
    params.Title = std::move(title);
    params.Description = std::move(description);
    WindowManager::AddUniqueWithBlock<TitleDescriptionDialogWindow>(WindowPriority::OverOtherWindows,
                                                                    std::move(params));
}

bool WindowManagerHelper::OpenAddress(const std::string& address) {
    if (Device::Get().OpenAddress(address)) return true;
    Device::Get().SetClipboard(address);
    OpenTitleDescriptionDialog(PointerHelper::LoadLocale("links:copied"),
                               PointerHelper::LoadLocale("links:no_browser"));
    return false;
}

void WindowManagerHelper::OpenNextUpdateWindow() {
    OpenTitleDescriptionDialog(PointerHelper::LoadLocale("flash:1562059832"),
                               PointerHelper::LoadLocale("flash:1562059914"));
}

void WindowManagerHelper::OpenUnitInteraction(UnitBase& unit) {
    OpenUnitInteraction(UnitInteractionParams(unit));
}

void WindowManagerHelper::OpenUnitInteraction(UnitInteractionParams params) {
    const auto* window = WindowManager::Get<UnitInteractionV3Window>();
    if (window && window->IsReferenceEquals(*params.UnitBase)) return;
    WindowManager::AddQueue<UnitInteractionV3Window>(WindowPriority::High, std::move(params));
}

void WindowManagerHelper::OpenBank(int identifier) {
    WindowManager::AddUniqueWithBlock<BankV2Window>(WindowPriority::OverOtherWindows, BankV2Window::Params(identifier));
}

void WindowManagerHelper::OpenFriendWindow(SocialWindowParams params) {
    if (MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement::FriendButton, true))
        WindowManager::AddUnique<SocialWindow>(WindowPriority::EndOfQueue, std::move(params));
}

void WindowManagerHelper::NormalizeInstantiateObject(Object& object) {
    object.SetScale(1);
    RectTransform& area = object.GetOrAdd<RectTransform>();
    area.SetAnchors({{0, 0}, {1, 1}});
    area.SetOffsets({0, 0}, {0, 0});
}
