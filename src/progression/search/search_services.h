#pragma once
#include "progression/search/search_params.h"

/// Leads the player to what they look for with a "Find" button: tries the steps that belong to the goal's event, until
/// one has helped. False when none could, and with a logged error for an event that has no steps.
bool TrySearchWithService(const SearchParams& goal);
