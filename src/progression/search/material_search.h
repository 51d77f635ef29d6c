#pragma once
#include "progression/search/search_params.h"

/// Leads the player to where the materials in `Storage` come from: rather to their own buildings than to their stock,
/// the shop or closed land. False when no source is known.
bool SearchMaterialSource(const SearchParams& goal);
