#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/core/fields.h"
#include "engine/scene/routine.h"

namespace UnitsConstructor {

class ErrorPanel;

/// The one way to the tool's server:
///
///     const std::optional<ConvertedData> units = co_await ToolServer::Read<ConvertedData>(errors, "storage", "read",
///     ""); if (!units) co_return;      // the error panel says why
namespace ToolServer {

enum class Log { Everything, NoData };  // the data of a request may hold a password

/// Sends a request and answers the data of its answer as JSON text. When none comes, or a refusal, the error panel
/// tells it, and `onErrorClosed` follows once the developer has read that.
Task<std::optional<std::string>> Ask(Ref<ErrorPanel> errors, std::string controller, std::string action,
                                     std::string data, std::function<void()> onErrorClosed = nullptr,
                                     Log log = Log::Everything);

/// The answer was nonsense.
void ShowUnreadable(ErrorPanel* errors, const std::string& reason, std::function<void()> onErrorClosed);

/// The same, with the data read into a record.
template <class T>
Task<std::optional<T>> Read(Ref<ErrorPanel> errors, std::string controller, std::string action, std::string data,
                            std::function<void()> onErrorClosed = nullptr, Log log = Log::Everything) {
    const std::optional<std::string> answer =
        co_await Ask(errors, std::move(controller), std::move(action), std::move(data), onErrorClosed, log);
    std::optional<T> record;
    if (!answer) co_return record;
    try {
        FromJson(*answer, record.emplace());
    } catch (const JsonError& e) {
        record.reset();
        ShowUnreadable(errors.Get(), e.what(), onErrorClosed);
    }
    co_return record;
}

}  // namespace ToolServer
}  // namespace UnitsConstructor
