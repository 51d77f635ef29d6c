#pragma once
#include "server/identity/authentification_manager.h"

/// Tells the event bus, for the analytics, that the player has signed in with this kind of account.
void PublishAuthorization(ShouldSerializeSocial kind);
