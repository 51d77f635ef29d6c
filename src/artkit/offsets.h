#pragma once

// Where the pictures of buildings stand on the map and how high their bubbles hang: worked out from the built atlases,
// so that nobody has to measure a new picture.

#include <filesystem>

namespace artkit {

/// Completes models/IsometricOffsetsDataModel.json in `built` with a row for each picture of an (IM) atlas that covers
/// cells. Rows of the same file in `source` hold for pictures that want to stand elsewhere, and are left out of
/// offsets.json.
void WriteOffsets(const std::filesystem::path& source, const std::filesystem::path& built);

}  // namespace artkit
