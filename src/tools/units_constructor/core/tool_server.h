#pragma once
#include <optional>
#include <string>

#include "engine/core/fields.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

class ErrorPanel;

/// The one way to send requests to the units constructor's server:
///
///     const auto units = co_await ToolServer::Read<ConvertedData>(errors, "storage", "read", "");
///     if (!units) co_return;      // the error panel says why
namespace ToolServer {

enum class Log { Everything, NoData };  // `NoData` for requests whose data holds a password

/// The data of the server's answer as JSON text; no value when the server has refused or is silent.
struct Answer : std::optional<std::string> {
    bool IsBusy = false;  // true if refused since another device works on the section
};

/// Sends a request to the tool's server. If the server refuses or does not answer, the error panel says so.
Task<Answer> Ask(Ref<ErrorPanel> errors, std::string controller, std::string action, std::string data,
                 Log log = Log::Everything);

/// Logs that the server's answer cannot be read, and shows the reason on the error panel.
void ShowUnreadable(ErrorPanel* errors, const std::string& reason);

/// Sends a request like `Ask`, and reads the answer's data into a record.
template <class T>
Task<std::optional<T>> Read(Ref<ErrorPanel> errors, std::string controller, std::string action, std::string data,
                            Log log = Log::Everything) {
    const Answer answer = co_await Ask(errors, std::move(controller), std::move(action), std::move(data), log);
    std::optional<T> record;
    if (!answer) co_return record;
    try {
        FromJson(*answer, record.emplace());
    } catch (const JsonError& e) {
        record.reset();
        ShowUnreadable(errors.Get(), e.what());
    }
    co_return record;
}

}  // namespace ToolServer
}  // namespace UnitsConstructor
