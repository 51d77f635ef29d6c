#pragma once

// Another content, told by its differences: a folder whose JSON files are laid over those of the same names.

#include <filesystem>

#include "artkit/source_file.h"

namespace artkit {

/// Members of `over` replace those of `base`, level by level, and null removes one. A list's rows are named by their
/// "_id", "ID" or "Key"; a row that there is not yet is added at the end.
///
///     { "lands": { "1": { "stock": { "3": { "Value": 800 } } } } }      800 coins in the stock of land 1
void LayOver(nlohmann::ordered_json& base, const nlohmann::ordered_json& over);

/// Fills `merged` with the files of `source`, changed by those of `overlay`. What was in it is gone.
void MergeSources(const std::filesystem::path& source, const std::filesystem::path& overlay,
                  const std::filesystem::path& merged);

}  // namespace artkit
