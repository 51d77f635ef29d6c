#pragma once
#include <string>

#include "foundation/scene/singletons.h"

/// Asks the game server once which versions it wants. An application that is too old shows the window that leads to the
/// store, and sends nothing any more.
class VersionService : public HiddenSingleton<VersionService> {
public:
    static bool IsVersionValid() { return Instance()._isVersionValid; }
    /// Throws `VersionException` when it finds the application too old, which it does once.
    static Routine CheckVersion();

private:
    /// "3.5.7" asks for at least this content, application and protocol.
    static bool IsTooOldFor(const std::string& version);

    bool _isVersionValid = true;
    std::string _versionFromServer;
};
