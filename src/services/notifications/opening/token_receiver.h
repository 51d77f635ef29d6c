#pragma once
#include <string>

#include "engine/core/ref.h"

/// Hands the device's push token to the account, with whose record it reaches the game server.
class TokenReceiver : public Watched {
public:
    void Initialize();

private:
    void OnTokenReceived(const std::string& token);
};
