#pragma once
#include "progression/search/search_params.h"

/// Leads to where the materials in `Storage` come from: rather to the player's own buildings than to his stock, the
/// shop or closed land. False when it knows no source.
bool SearchMaterialSource(const SearchParams& goal);
