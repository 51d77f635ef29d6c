/*
 * Builds a mailto address whose subject and body carry the user id, the report time and the
 * device's model and system, and opens it through the window manager's helper.
 */
#include "ui/main/errors/offline_mail.h"

#include <curl/curl.h>
#include <fmt/format.h>

#include "engine/device/device.h"
#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"
#include "server/time/unix_time.h"
#include "ui/framework/windows/window_manager_helper.h"

namespace {
// Percent-encodes text for the address, so that a space, line feed or ampersand cannot break it:
// "a b" becomes "a%20b". The buffer belongs to curl and goes back through curl_free; a null result
// counts as empty.
std::string Escaped(const std::string& text) {
    char* escaped = curl_easy_escape(nullptr, text.c_str(), int(text.size()));
    const std::string result = escaped ? escaped : "";
    curl_free(escaped);
    return result;
}
}  // namespace

void OfflineMail::Open() {
    const Device& device = Device::Get();
    const std::string id = AuthentificationManager::ServerId();
    const std::string body = fmt::format(
        "Please Enter your message here\n\n\n\n________\n\nPlease Do Not Modify This\n\n"
        "Report Time: {}\n\nModel: {}\n\nOS: {}\n\nUser Id: {}\n\n________",
        UnixTime::NowTime(), device.Model(), device.System(), id);
    WindowManagerHelper::OpenAddress("mailto:" + AppConfigRoot::Get().SupportMail + "?subject=" +
                                     Escaped("Offline Support Report - " + id) + "&body=" + Escaped(body));
}
