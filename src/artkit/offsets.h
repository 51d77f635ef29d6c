#pragma once

// Works out where the pictures of buildings stand on the map and how high their bubbles hang, from the built atlases,
// so that nobody has to measure a new picture.

#include <filesystem>

namespace artkit {

/// Completes models/IsometricOffsetsDataModel.json in `built` with a row for each picture that covers cells, from the
/// atlases with (IM) in their names. Rows of the same file in `source` are exceptions, for pictures that stand
/// elsewhere. offsets.json gets only the other rows.
void WriteOffsets(const std::filesystem::path& source, const std::filesystem::path& built);

}  // namespace artkit
