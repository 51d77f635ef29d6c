#pragma once
#include <optional>
#include <string>

#include "engine/core/fields.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

class ErrorPanel;

/// The one way to the tool's server:
///
///     const auto units = co_await ToolServer::Read<ConvertedData>(errors, "storage", "read", "");
///     if (!units) co_return;      // the error panel says why
namespace ToolServer {

enum class Log { Everything, NoData };  // the data of a request may hold a password

/// The answer's data as JSON text, if there is any.
struct Answer : std::optional<std::string> {
    bool IsBusy = false;  // refused, since another device works on that section
};

/// Sends a request. When no answer comes, or a refusal, the error panel tells it.
Task<Answer> Ask(Ref<ErrorPanel> errors, std::string controller, std::string action, std::string data,
                 Log log = Log::Everything);

/// The answer was nonsense.
void ShowUnreadable(ErrorPanel* errors, const std::string& reason);

/// The same, with the data read into a record.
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
