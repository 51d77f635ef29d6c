#pragma once
#include "progression/search/search_params.h"

/// Tries the search steps that belong to the goal's event, until one has helped the player. False when none could, and
/// with a logged error for an event that has no steps.
bool TrySearchWithService(const SearchParams& goal);
