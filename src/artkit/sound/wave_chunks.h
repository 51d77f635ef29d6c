// The sound itself as it stands in a wave file: what it is like, the comment, and its samples.
#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace artkit::sound {

// `samples`: of all channels in turn.
std::string PlainChunks(std::span<const std::int16_t> samples, std::size_t channels, const std::string& comment);
// Each sample as one of 16 steps from the one before (IMA ADPCM), which every player of wave files understands.
std::string PackedChunks(std::span<const std::int16_t> samples, std::size_t channels, const std::string& comment);

}  // namespace artkit::sound
