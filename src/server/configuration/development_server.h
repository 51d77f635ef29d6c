#pragma once
#include <string>

#include "engine/core/current.h"

/// A game server that was started for this run, mostly inside this program. It takes the place of the configured
/// development server, and is also asked whether the internet works.
struct DevelopmentServer : Current<DevelopmentServer> {
    std::string RootUrl, ConnectivityCheckUrl;
};
