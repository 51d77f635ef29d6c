#include "artkit/png_file.h"

#include <png.h>
#include <zlib.h>

#include "artkit/source_file.h"

namespace artkit {

std::string EncodePng(const Picture& picture) {
    std::string bytes;
    png_structp png = png_create_write_struct(PNG_LIBPNG_VER_STRING, nullptr, nullptr, nullptr);
    png_infop info = png ? png_create_info_struct(png) : nullptr;
    std::vector<png_bytep> rows;
    for (int y = 0; y < picture.Height; ++y) {
        rows.push_back(reinterpret_cast<png_bytep>(const_cast<Pixel*>(&picture.At(0, y))));
    }
    if (!info || setjmp(png_jmpbuf(png))) {
        png_destroy_write_struct(&png, &info);
        throw std::runtime_error("libpng could not encode a picture");
    }
    png_set_write_fn(
        png, &bytes,
        [](png_structp target, png_bytep data, png_size_t size) {
            static_cast<std::string*>(png_get_io_ptr(target))->append(reinterpret_cast<char*>(data), size);
        },
        nullptr);
    png_set_IHDR(png, info, png_uint_32(picture.Width), png_uint_32(picture.Height), 8, PNG_COLOR_TYPE_RGBA,
                 PNG_INTERLACE_NONE, PNG_COMPRESSION_TYPE_DEFAULT, PNG_FILTER_TYPE_DEFAULT);
    png_set_compression_level(png, 1);
    png_set_filter(png, 0, PNG_FILTER_NONE);
    png_write_info(png, info);
    png_write_image(png, rows.data());
    png_write_end(png, nullptr);
    png_destroy_write_struct(&png, &info);
    return bytes;
}

Picture DecodePng(const std::filesystem::path& file) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    if (!png_image_begin_read_from_file(&image, file.c_str())) throw SourceError(file, image.message);
    image.format = PNG_FORMAT_RGBA;
    Picture picture(int(image.width), int(image.height));
    if (!png_image_finish_read(&image, nullptr, picture.Pixels.data(), 0, nullptr)) {
        throw SourceError(file, image.message);
    }
    return picture;
}

}  // namespace artkit
