/*
 * Fills in a request's player id and URL, the shorter constructor by way of the longer one.
 */
#include "server/requests/www_post_data.h"

#include "server/configuration/app_config_root.h"
#include "server/identity/authentification_manager.h"

namespace {
// Asked when the request is made, not when it is sent: one made before the player has an id keeps
// "0".
std::string PlayerId() {
    const std::string id = AuthentificationManager::ServerId();
    return id.empty() ? "0" : id;
}
}  // namespace

WWWPostData::WWWPostData(std::string ctr, std::string act, std::string data)
    : WWWPostData(std::move(ctr), std::move(act), std::move(data), PlayerId()) {}

WWWPostData::WWWPostData(std::string ctr, std::string act, std::string data, std::string uid)
    : WWWFormData{std::move(uid), std::move(ctr), std::move(act), std::move(data)},
      URL(AppConfigRoot::Get().RequestUrl()) {}
