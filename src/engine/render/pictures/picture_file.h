#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

/// Reads a PNG file from the top down, some rows at a time. Throws `std::runtime_error` for a broken one.
class PictureReader {
public:
    /// Reads the size of a picture. The file's `bytes` must outlive the reader.
    explicit PictureReader(std::string_view bytes);
    ~PictureReader();

    Int2 Size() const { return _size; }
    /// Fills `rows` with the next rows of the picture, 4 bytes for each pixel with straight alpha.
    void Read(std::span<std::uint8_t> rows);

private:
    struct Png;
    std::unique_ptr<Png> _png;
    Int2 _size{0, 0};
};

/// Writes a PNG file. `pixels`: rows from the top, 4 bytes for each pixel with straight alpha.
bool WritePicture(const std::filesystem::path& file, Int2 size, std::span<const std::uint8_t> pixels);
/// The bytes of a PNG file with these pixels; empty when it cannot be made.
std::string EncodePicture(Int2 size, std::span<const std::uint8_t> pixels);
