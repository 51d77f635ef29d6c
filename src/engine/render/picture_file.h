#pragma once
#include <cstdint>
#include <filesystem>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "engine/core/geometry.h"

/// Pixels in memory: rows from the top, 4 bytes each with straight alpha.
struct PixelPicture {
    Int2 size{0, 0};
    std::vector<std::uint8_t> pixels;
};

/// PNG files. A broken one, or one that is larger than any picture of ours, answers nothing and says why in `error`.
std::optional<PixelPicture> ReadPicture(std::string_view bytes, std::string& error);
/// From its first bytes alone; (0, 0) when it is none.
Int2 PictureSize(std::string_view bytes);
bool WritePicture(const std::filesystem::path& file, Int2 size, std::span<const std::uint8_t> pixels);
