#pragma once
#include "server/identity/authentification_manager.h"

/// Tells the bus, for the analytics, that the player has signed in with that kind of account.
void PublishAuthorization(ShouldSerializeSocial kind);
