#pragma once
#include <string>

#include "engine/core/log.h"

/// Takes the short links through which friends invite each other. There is nobody to hand them to yet.
// TODO: invitations: hand links to the friends' service.
class DynamicLinkService {
public:
    /// The link itself stays out of the log: it names an account.
    static void OnDynamicLink(const std::string&) { Log::Info("Receives dynamic link"); }
};
