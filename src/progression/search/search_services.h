#pragma once
#include "progression/search/search_params.h"

/// Leads the player to what they look for with a "Find" button: tries the steps for the goal's event until one helps.
/// False when none does; logs an error for an event without steps.
bool TrySearchWithService(const SearchParams& goal);
