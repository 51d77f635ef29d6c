#pragma once

// Makes a variant of the game's content from an overlay: a folder of JSON files with only what differs, laid over the
// content's files of the same names.

#include <filesystem>

#include "artkit/source_file.h"

namespace artkit {

/// Changes `base` by `over`: members of `over` replace those of `base`, level by level, and null removes a member. Rows
/// of a list are named by their "_id", "ID" or "Key"; a row that the list does not have yet is added at its end.
///
///     { "lands": { "1": { "stock": { "3": { "Value": 800 } } } } }      800 coins in the stock of land 1
void LayOver(nlohmann::ordered_json& base, const nlohmann::ordered_json& over);

/// Fills the folder `merged` with the files of `source`, changed by those of `overlay`. Its former content is removed.
void MergeSources(const std::filesystem::path& source, const std::filesystem::path& overlay,
                  const std::filesystem::path& merged);

}  // namespace artkit
