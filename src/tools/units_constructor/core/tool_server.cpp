/*
 * Sends one request to the tool's server and turns its outcome into an answer or an error on the
 * panel. The three callbacks fill local variables while the coroutine waits, and the code after
 * the wait judges them. Failures thus reach the caller as an answer without a value, not as an
 * exception.
 */
#include "tools/units_constructor/core/tool_server.h"

#include "engine/core/log.h"
#include "engine/device/device.h"
#include "foundation/failures/exceptions.h"
#include "server/configuration/app_config_root.h"
#include "server/requests/web_request_service.h"
#include "tools/units_constructor/framework/panels.h"

namespace UnitsConstructor {

Task<ToolServer::Answer> ToolServer::Ask(Ref<ErrorPanel> errors, std::string controller, std::string action,
                                         std::string data, Log log) {
    constexpr int BusySection = 25;
    Answer answer;
    // Why there is no data: `refusal` is the server's error code, which becomes the error's heading; `silence` tells
    // why no answer has come.
    std::string refusal, silence;
    WWWPostData request(std::move(controller), std::move(action), std::move(data), Device::Get().Id());
    request.URL = AppConfigRoot::Get().RequestUrlUnitsConstructor();
    request.IsNeedCheckVersion = false;
    request.IsConfidential = log == Log::NoData;
    // The callbacks refer to locals of this coroutine, which stay alive because it is suspended
    // until the request has ended.
    request.OnComplete = [&answer](const JsonText& json) { answer.emplace(json.Text); };
    request.OnException = [&](const std::exception_ptr& failure) {
        try {
            std::rethrow_exception(failure);
        } catch (const WebRequestException& e) {
            refusal = e.what();
            // Lets a caller tell a section that is taken, code 25, from other refusals.
            answer.IsBusy = e.ErrorCode == BusySection;
        }
    };
    request.OnTimeout = [&silence](const std::string& reason) { silence = reason; };
    co_await WebRequestService::SendWebRequest(std::move(request));
    if (!answer && errors) {
        // Without a refusal the panel gets a text of its own; with one it gets only the code, from
        // which it makes both heading and text.
        if (refusal.empty())
            errors->Initialize("", "The tool's server does not answer.\n" + silence);
        else
            errors->Initialize(refusal, std::nullopt);
    }
    co_return answer;
}

// Without a panel the reason is only logged. The logger needs its leading colons, since the enum
// `Log` of this namespace hides it.
void ToolServer::ShowUnreadable(ErrorPanel* errors, const std::string& reason) {
    ::Log::Error("the answer of the tool's server cannot be read: {}", reason);
    if (errors) errors->Initialize("", "The server's answer cannot be read.\n" + reason);
}

}  // namespace UnitsConstructor
