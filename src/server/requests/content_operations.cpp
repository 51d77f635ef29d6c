/*
 * Each request goes as a form to the same content URL, where the field "type" says "Upload" or
 * "Delete", and runs to its end within the call. An upload computes the checksum first, then
 * decides by the text of the server's answer whether it is done, has to throw or calls itself once
 * more. A delete only logs how it went.
 */
#include "server/requests/content_operations.h"

#include <cstdlib>
#include <stdexcept>

#include "engine/assets/data_file.h"
#include "engine/core/codec.h"
#include "engine/core/log.h"
#include "engine/net/http.h"
#include "foundation/text/string_extension.h"
#include "server/configuration/app_config_root.h"

namespace {

// `getenv` gives null for a variable that is not set, from which no `std::string` may be made, so
// the key is then empty.
std::string AdminKey() {
    const char* key = std::getenv("CONTENT_ADMIN_KEY");
    return key ? key : "";
}

}  // namespace

std::string WebRequestService::CalculateMD5(const std::filesystem::path& filePath) {
    const auto bytes = DataFile::Read(filePath);
    // Thrown while the form is still being built, so nothing has been sent yet.
    if (!bytes) throw std::runtime_error(filePath.string() + " cannot be read");
    return Md5(*bytes);
}

void WebRequestService::SendFileToServer(const std::filesystem::path& filePath, const std::string& serverFilePath,
                                         const std::string& fileName, const std::string& password,
                                         bool isNeedReUpload) {
    HttpRequest request;
    request.Url = AppConfigRoot::Get().ContentOperationUrl();
    request.Form = HttpForm{{"secret_key", password.empty() ? AdminKey() : password},
                            {"path", serverFilePath},
                            {"type", "Upload"},
                            {"md5", CalculateMD5(filePath)}};
    request.Attached = {"file", filePath, fileName};
    const HttpResult result = Http::Send(std::move(request)).RunNow();
    // A failed request is only logged and the caller goes on as usual; of the server's answers,
    // only the two below throw.
    if (!result.IsOk()) return Log::Error("{} on {} to {}", result.Error, fileName, serverFilePath);
    if (result.Body == "Cancel") throw std::runtime_error("CANCEL (GO TO SERVER DEVELOPER)");
    if (result.Body == "HashNotEquals") {
        // The second try passes true and so ends here if the checksums differ again: at most two
        // uploads for one call.
        if (isNeedReUpload) throw std::runtime_error("HashNotEquals TRY AGAIN");
        return SendFileToServer(filePath, serverFilePath, fileName, password, true);
    }
    Log::Info("{} ({}) is Uploaded to {} with result: {}", fileName,
              StringExtension::SizeSuffix(std::int64_t(std::filesystem::file_size(filePath)), 3), serverFilePath,
              result.Body);
}

void WebRequestService::SendWipeContentRequest(const std::string& serverFilePath) {
    const AppConfigRoot& config = AppConfigRoot::Get();
    const HttpResult result =
        Http::Post(config.ContentOperationUrl(), {{"secret_key", AdminKey()},
                                                  {"path", serverFilePath},
                                                  {"type", "Delete"},
                                                  {"version", std::to_string(config.ServerVersion)}})
            .RunNow();
    if (result.IsOk())
        Log::Info("Removed files on {} with result: {}", serverFilePath, result.Body);
    else
        Log::Error("{} on removing on {}", result.Error, serverFilePath);
}
