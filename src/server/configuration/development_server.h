#pragma once
#include <string>

#include "engine/core/current.h"

/// A game server started for this run, mostly inside this program. It replaces the configured development server, and
/// is also asked whether the internet works.
struct DevelopmentServer : Current<DevelopmentServer> {
    std::string RootUrl, ConnectivityCheckUrl;
};
