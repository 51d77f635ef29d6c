/*
 * Wires the shared window layer into the engine at start: it registers asset and component types,
 * loads picture atlases, runs the start functions of the neighbouring folders and adds text
 * commands. Component types go into one registry, and the commands look windows up there by name,
 * so a window must be registered before a command can open or close it. The handlers read their
 * arguments from `Words`, counted from 0 after the command's name, and report a bad request by
 * throwing. Opening adds a request to the window manager's queue, while closing acts on a window
 * that is already open.
 */
#include "ui/framework/framework_start.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "engine/assets/assets.h"
#include "engine/assets/files.h"
#include "engine/device/device.h"
#include "engine/scene/template.h"
#include "foundation/failures/exceptions.h"
#include "interaction/effects/outline_renderer.h"
#include "interaction/effects/vignette.h"
#include "ui/framework/animations/animations_start.h"
#include "ui/framework/dialog/confirmation_removing_unit_on_map_window.h"
#include "ui/framework/dialog/title_description_dialog_window.h"
#include "ui/framework/effects/background_blur_renderer.h"
#include "ui/framework/effects/tween_animation_params.h"
#include "ui/framework/elements/changable_background.h"
#include "ui/framework/elements/countdown.h"
#include "ui/framework/elements/input_field_indicator.h"
#include "ui/framework/elements/localized_label.h"
#include "ui/framework/elements/masked_progress_bar.h"
#include "ui/framework/elements/next_day_label.h"
#include "ui/framework/elements/simple_elements.h"
#include "ui/framework/elements/sprite_material_duplicate.h"
#include "ui/framework/elements/tiled_image.h"
#include "ui/framework/fields/fields_start.h"
#include "ui/framework/guidance/guidance_start.h"
#include "ui/framework/lists/lists_start.h"
#include "ui/framework/ornaments/ornaments_start.h"
#include "ui/framework/panel_base.h"
#include "ui/framework/rewards/rewards_start.h"
#include "ui/framework/toast_message.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"
#include "ui/main/errors/exception_handler_system.h"

namespace {

// Keeps the queue's order, and gives an empty array rather than null for an empty queue, because
// the value starts as `Json::array()`.
Json ClassesOf(const WindowManager::Queue& requests) {
    Json names = Json::array();
    for (const auto& request : requests) names.push_back(request->Type->name);
    return names;
}

// Makes a throwaway instance to learn whether the type is a window, since the cast needs an
// object. The instance is gone after the condition. The result refers to the registry's own entry,
// which lets `Close` compare types by address.
const ComponentType& WindowNamed(const std::string& name) {
    const ComponentType* type = ComponentTypes::Get().Find(name);
    if (!type || !dynamic_cast<IWindow*>(type->make().get())) throw std::runtime_error("there is no such window");
    return *type;
}

WindowPriority PriorityOf(const Words& words) {
    return words.Has(1) ? words.Enum<WindowPriority>(1) : WindowPriority::OverOtherWindows;
}

// Closes the first open window of the type and returns at once, so the loop doesn't go on over a
// list that `CleanUp` may have changed. A request that still waits in the queue isn't found here.
void Close(const Words& words) {
    const ComponentType& type = WindowNamed(words.Text(0));
    for (const auto& request : WindowManager::OpenedWindows())
        if (request->Type == &type) return request->Window->CleanUp();
    throw std::runtime_error("it is not open");
}

// Hands a made-up failure to the handler, except for "ban", which sets the status on the user
// manager. The code counts for "request" and "ban" alone and is 0 if left out. Any unknown kind,
// not just "other", ends in the last branch.
void Fail(const Words& words) {
    const std::string& kind = words.Text(0);
    const int code = words.Has(1) ? words.Int(1) : 0;
    if (kind == "version")
        ExceptionHandlerSystem::ErrorHandling(VersionException());
    else if (kind == "internet")
        ExceptionHandlerSystem::ErrorHandling(InternetConnectionExsception(NetVerificationResult::NoInternet));
    else if (kind == "request")
        ExceptionHandlerSystem::ErrorHandling(WebRequestException("the request failed", code));
    else if (kind == "ban")
        UserManager::Ban().SetBanStatus(BanStatus(code));
    else
        ExceptionHandlerSystem::ErrorHandling(std::runtime_error("the bridge is <b>up"));
}

/// Creates each template of a folder once, to log whatever is wrong in it, such as a misspelt method or a missing
/// picture.
void CreateTemplates(const Words& words) {
    // Both lengths are cut off to get a template's name: "templates/windows/shop.json" has 27
    // characters, so 27 - 10 - 5 = 12 are taken from position 10, which gives "windows/shop".
    constexpr std::string_view Folder = "templates/", Ending = ".json";
    const std::vector<std::string> files = Files::Get().List(std::string(Folder) + words.Text(0));
    if (files.empty()) throw std::runtime_error("there are no templates in that folder");
    Object& holder = Scene::Get().Create("templates", &UISystem::Canvas().GameObject());
    // Switched off before the first template is made, so that each of them is created under an
    // inactive parent.
    holder.SetActive(false);
    for (const std::string& file : files)
        if (file.ends_with(Ending))
            Templates::Get().Create(file.substr(Folder.size(), file.size() - Folder.size() - Ending.size()), &holder);
    holder.Destroy();
}

// Makes these types known by name. `WindowNamed` finds a window only if its type is in this
// registry.
void RegisterComponents() {
    ComponentTypes& types = ComponentTypes::Get();
    types.Register<UISystem>();
    types.Register<ToastMessage>();
    types.Register<FrozenCity>();
    types.Register<PlaySound>();
    types.Register<MaskedProgressBar>();
    types.Register<TiledImage>();
    types.Register<ButtonElementUI>();
    types.Register<ClockElement>();
    types.Register<HeadElement>();
    types.Register<LocalizedLabel>();
    types.Register<NextDayLabel>();
    types.Register<Countdown>();
    types.Register<InputFieldIndicator>();
    types.Register<GraphicColorPalette>();
    types.Register<ChangableBackground>();
    types.Register<SpriteMaterialDuplicate>();
    types.Register<BackgroundBlurRenderer>();
    types.Register<SimpleDialogPanel>();
    types.Register<TitleDescriptionDialogWindow>();
    types.Register<ConfirmationRemovingUnitOnMapWindow>();
}

void AddOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("windows", [] {
        return Json{{"open", ClassesOf(WindowManager::OpenedWindows())},
                    {"waiting", ClassesOf(WindowManager::WaitingWindows())}};
    });
    operations.AddQuestion("address", [] {
        const std::string& address = Device::Get().OpenedAddress();
        // Leaves out the query: "shop?id=7" becomes "shop". Without a question mark `find` gives
        // `npos`, and `substr` then keeps the whole text.
        return Json{{"address", address.substr(0, address.find('?'))}};
    });
    operations.AddAction("no-browser", [](const Words&) { Device::Get().TakeBrowserAway(); });
    operations.AddAction("open WINDOW [PRIORITY]", [](const Words& words) {
        // Looked up first, so that an unknown name throws before anything is queued.
        const ComponentType& type = WindowNamed(words.Text(0));
        WindowManager::AddQueue(type, PriorityOf(words));
    });
    operations.AddAction("create-templates FOLDER", CreateTemplates);
    operations.AddAction("close WINDOW", Close);
    operations.AddAction("fail version|internet|request|ban|other [CODE]", Fail);
    operations.AddAction("dialog TITLE TEXT", [](const Words& words) {
        // The command takes the title first, the helper takes the text first, hence the swapped
        // indices.
        WindowManagerHelper::OpenTitleDescriptionDialog(words.Text(1), words.Text(0));
    });
    operations.AddAction("tilt AMOUNT", [](const Words& words) { Device::Get().SetTilt(words.Float(0)); });
    operations.AddAction("toast TEXT", [](const Words& words) { ToastMessage::Show(words.Text(0)); });
}

}  // namespace

void StartWindowFramework() {
    Assets::Get().Register<TweenAnimationParams>();
    for (const char* atlas : {"interface", "icons_(IC)", "effects"}) Atlases::Get().Load(atlas);
    StartGuidance();
    StartLists();
    StartOrnaments();
    RegisterComponents();
    StartFields();
    StartRewards();
    StartSmallAnimations();
    AddOperations();
}
