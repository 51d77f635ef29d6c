#include "ui/framework/windows/window_manager_helper.h"

#include <cctype>

#include "content/addressables/addressable_manager.h"
#include "economy/account/main_interface_service.h"
#include "economy/stock/stock_manager.h"
#include "engine/assets/assets.h"
#include "engine/device/device.h"
#include "engine/ui/rect_transform.h"
#include "foundation/lookups/texts.h"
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

bool WindowManagerHelper::CheckBucks(int price) {
    if (StockManager::Check().IsEnough(StockManager::Bucks, price)) return true;
    OpenBank(StockManager::Bucks);
    return false;
}

void WindowManagerHelper::OpenFriendWindow(SocialWindowParams params) {
    if (MainInterfaceService::CheckForValidOnLevel(MainInterfaceElement::FriendButton, true))
        WindowManager::AddUnique<SocialWindow>(WindowPriority::EndOfQueue, std::move(params));
}

namespace {
/// Names the class that belongs to a window's template: NeedUpdateWindow for "windows/errors/need_update_window".
std::string ClassOf(std::string_view templateName) {
    std::string name;
    bool isFirst = true;
    for (const char c : templateName.substr(templateName.rfind('/') + 1)) {
        if (c != '_') name += isFirst ? char(std::toupper(static_cast<unsigned char>(c))) : c;
        isFirst = c == '_';
    }
    return name;
}
}  // namespace

std::map<const ComponentType*, std::string> WindowManagerHelper::AllWindows() {
    std::map<const ComponentType*, std::string> templates;
    for (const std::string& name : Assets::Labelled(AddressableManager::Labels::UI_Prefabs, "templates/", ".json")) {
        if (const ComponentType* type = ComponentTypes::Get().Find(ClassOf(name)))
            templates.emplace(type, name);
        else if (name.ends_with("_window"))
            Log::Error("the template {} has no class: no start function registers {}", name, ClassOf(name));
    }
    return templates;
}

void WindowManagerHelper::NormalizeInstantiateObject(Object& object) {
    object.SetScale(1);
    RectTransform& area = object.GetOrAdd<RectTransform>();
    area.SetAnchors({{0, 0}, {1, 1}});
    area.SetOffsets({0, 0}, {0, 0});
}
