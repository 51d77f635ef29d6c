#pragma once
#include <functional>
#include <string>

#include "server/requests/www_post_data.h"

/// A request of the friends' services. Without an answer it tells the crash reporter, opens the no-internet notice and
/// calls `onTimeout`, if there is one.
WWWPostData SocialRequest(std::string controller, std::string action, std::string data,
                          std::function<void()> onTimeout = {});

/// The server has answered with a no. Unless the same notice says already that there was no answer.
void TellRefusal(const char* textKey);
