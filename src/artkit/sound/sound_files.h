#pragma once

// Turns a rendered sound into the bytes of a file, with a stamp near the beginning that tells what it was made from.

#include <string>
#include <string_view>

#include "artkit/sound/signal.h"

namespace artkit::sound {

/// Returns a file of plain samples, which play at once and stay clean: for short noises.
std::string WaveFile(const Stereo& sound, const std::string& stamp);
/// Returns an Ogg Vorbis file, which takes a fifteenth of the room: for music and ambient sounds.
std::string OggFile(const Stereo& sound, const std::string& stamp);

constexpr std::size_t StampSize = 32, StampedStart = 256;
/// Returns the stamp that a wave or Ogg file holds in its first `StampedStart` bytes; empty when there is none.
std::string StampIn(std::string_view start);

}  // namespace artkit::sound
