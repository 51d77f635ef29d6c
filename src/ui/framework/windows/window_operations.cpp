#include "ui/framework/windows/window_operations.h"

#include <nlohmann/json.hpp>
#include <stdexcept>

#include "economy/account/user_manager.h"
#include "engine/app/operations.h"
#include "engine/device/device.h"
#include "engine/ui/canvases.h"
#include "foundation/failures/exception_handler_system.h"
#include "foundation/failures/exceptions.h"
#include "ui/framework/toast_message.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"

namespace {

using Words = Operations::Words;

Json ClassesOf(const WindowManager::Queue& requests) {
    Json names = Json::array();
    for (const auto& request : requests) names.push_back(request->Type->name);
    return names;
}

const ComponentType& WindowNamed(const std::string& name) {
    const ComponentType* type = ComponentTypes::Get().Find(name);
    if (!type || !dynamic_cast<IWindow*>(type->make().get())) throw std::runtime_error("there is no such window");
    return *type;
}

WindowPriority PriorityOf(const Words& words) {
    if (words.size() < 2) return WindowPriority::OverOtherWindows;
    for (const auto& [name, priority] : ::NamesOf<WindowPriority>())
        if (words[1] == name) return priority;
    throw std::runtime_error("there is no such priority");
}

void Close(const Words& words) {
    const ComponentType& type = WindowNamed(words.at(0));
    for (const auto& request : WindowManager::OpenedWindows())
        if (request->Type == &type) return request->Window->CleanUp();
    throw std::runtime_error("it is not open");
}

void Fail(const Words& words) {
    const std::string& kind = words.at(0);
    const int code = words.size() > 1 ? std::stoi(words[1]) : 0;
    if (kind == "version")
        ExceptionHandlerSystem::ErrorHandling(VersionException());
    else if (kind == "internet")
        ExceptionHandlerSystem::ErrorHandling(InternetConnectionExsception(NetVerificationResult::NoInternet));
    else if (kind == "request")
        ExceptionHandlerSystem::ErrorHandling(WebRequestException("the request failed", code));
    else if (kind == "ban")
        UserManager::Ban().SetBanStatus(BanStatus(code));
    else if (kind == "other")
        ExceptionHandlerSystem::ErrorHandling(std::runtime_error("the bridge is <b>up"));
    else
        throw std::runtime_error("there is no such failure");
}

}  // namespace

void AddWindowOperations() {
    Operations& operations = Operations::Get();
    operations.AddQuestion("windows", [] {
        return Json{{"open", ClassesOf(WindowManager::OpenedWindows())},
                    {"waiting", ClassesOf(WindowManager::WaitingWindows())}};
    });
    operations.AddQuestion("address", [] {
        const std::string& address = Device::Get().OpenedAddress();
        return Json{{"address", address.substr(0, address.find('?'))}};
    });
    operations.AddAction("open", [](const Words& words) {
        const ComponentType& type = WindowNamed(words.at(0));
        WindowManager::AddQueue(type, PriorityOf(words));
    });
    operations.AddAction("close", Close);
    operations.AddAction("fail", Fail);
    operations.AddAction("dialog", [](const Words& words) {
        WindowManagerHelper::OpenTitleDescriptionDialog(words.at(1), words.at(0));
    });
    // A phone's screen with a cut-out: pixels at the left, top, right and bottom.
    operations.AddAction("cut-out", [](const Words& words) {
        glm::vec4 covered;
        for (int side = 0; side < 4; ++side) covered[side] = std::stof(words.at(std::size_t(side)));
        Canvases::Get().SetScreen(Canvases::Get().ScreenSize(), covered);
    });
    operations.AddAction("tilt", [](const Words& words) { Device::Get().SetTilt(std::stof(words.at(0))); });
    operations.AddAction("toast", [](const Words& words) { ToastMessage::Show(words.at(0)); });
}
