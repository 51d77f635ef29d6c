#pragma once
#include <functional>
#include <string>

#include "server/requests/www_post_data.h"

/// Makes a request to the game server for the friends' services. Without an answer it tells the crash reporter, opens
/// the no-internet notice and calls `onTimeout`.
WWWPostData SocialRequest(std::string controller, std::string action, std::string data,
                          std::function<void()> onTimeout = {});

/// Shows a notice that the server has refused a request, unless the same notice is already open because there was no
/// answer.
void TellRefusal(const char* textKey);
