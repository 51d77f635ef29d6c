#pragma once
#include "progression/search/search_params.h"

/// Leads the player to where the materials in `goal.Storage` come from: to one of their buildings if possible, else to
/// the stock, the shop or closed land. False when no source is known.
bool SearchMaterialSource(const SearchParams& goal);
