/*
 * Reads and writes PNG files through libpng's simplified interface, with pixels as RGBA of 4
 * bytes, and can tell a picture's size from its first bytes without unpacking it.
 */
#include "engine/render/picture_file.h"

#include <png.h>

#include <algorithm>

std::optional<PixelPicture> ReadPicture(std::string_view bytes, std::string& error) {
    constexpr unsigned largest = 8192;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    PixelPicture picture;
    if (png_image_begin_read_from_memory(&image, bytes.data(), bytes.size())) {
        // Checked before memory is taken for the pixels, which at 8192 x 8192 is already 256 MB.
        if (image.width > largest || image.height > largest) {
            png_image_free(&image);
            error = "it is too large";
            return std::nullopt;
        }
        // Set after the beginning, which fills in the file's own format; libpng then converts to
        // this one.
        image.format = PNG_FORMAT_RGBA;
        picture.size = {int(image.width), int(image.height)};
        picture.pixels.resize(PNG_IMAGE_SIZE(image));
        if (png_image_finish_read(&image, nullptr, picture.pixels.data(), 0, nullptr)) return picture;
    }
    // Reached when either step fails; libpng has left the reason in `message`.
    error = image.message;
    png_image_free(&image);
    return std::nullopt;
}

Int2 PictureSize(std::string_view bytes) {
    // The signature takes 8 bytes, the first chunk's length and name 8 more, so the width begins
    // at 16 and the height at 20, highest byte first: 0, 0, 8, 0 is 2048.
    if (bytes.size() < 24 || !bytes.starts_with("\x89PNG")) return {0, 0};
    const auto number = [&](std::size_t at) {
        unsigned value = 0;
        for (std::size_t i = at; i < at + 4; ++i) value = value << 8 | std::uint8_t(bytes[i]);
        // The limit keeps damaged sizes within the range of `int`.
        return int(std::min(value, 1u << 20));
    };
    return {number(16), number(20)};
}

bool WritePicture(const std::filesystem::path& file, Int2 size, std::span<const std::uint8_t> pixels) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.format = PNG_FORMAT_RGBA;
    image.width = unsigned(size.x);
    image.height = unsigned(size.y);
    image.flags = PNG_IMAGE_FLAG_FAST;
    // A row stride of 0 means rows without gaps, so `pixels` must hold width * height * 4 bytes.
    return png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr);
}
