#pragma once
#include <string>

#include "foundation/scene/singletons.h"

/// Asks the game server once which versions of the game it accepts. An application that is too old shows the window
/// that leads to the store, and sends nothing any more.
class VersionService : public HiddenSingleton<VersionService> {
public:
    static bool IsVersionValid() { return Instance()._isVersionValid; }
    /// Asks the server which versions it accepts, unless it has answered before. Throws `VersionException`, but only
    /// once, when the application is too old.
    static Routine CheckVersion();

private:
    /// True when the application is too old for the server's version: "3.5.7" asks for at least content 3, application
    /// 5 and protocol 7.
    static bool IsTooOldFor(const std::string& version);

    bool _isVersionValid = true;
    std::string _versionFromServer;
};
