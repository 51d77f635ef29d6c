/*
 * Decodes PNG files with libpng a few rows at a time, and encodes pixels through its simplified
 * interface. `PictureReader` reads the header when it is made, and each `Read` goes on where the
 * last one stopped. An error inside libpng passes through `Fail`, which keeps the reason and jumps
 * back to the `setjmp` of the running call; that call returns false, and the reader turns it into
 * an exception.
 */
#include "engine/render/pictures/picture_file.h"

#include <png.h>

#include <csetjmp>
#include <cstring>
#include <stdexcept>
#include <string>

/// The state of reading a PNG file. libpng leaves a broken file by a jump, so no function that calls libpng or is
/// called by it may have a destructor to run.
struct PictureReader::Png {
    explicit Png(std::string_view bytes) : rest(bytes) {
        // Warnings go to an empty function, so they neither stop the reading nor print anything.
        png = png_create_read_struct(PNG_LIBPNG_VER_STRING, this, &Fail, [](png_structp, png_const_charp) {});
        info = png_create_info_struct(png);
        png_set_read_fn(png, this, &Take);
    }
    ~Png() { png_destroy_read_struct(&png, &info, nullptr); }

    bool ReadHeader() {
        // Set anew in each function that calls into libpng, since a jump into a function that has
        // returned is undefined.
        if (setjmp(png_jmpbuf(png))) return false;
        // Has to come before the header is read, so that a larger picture fails there.
        png_set_user_limits(png, 8192, 8192);
        png_read_info(png, info);
        if (png_get_interlace_type(png, info) != PNG_INTERLACE_NONE) png_error(png, "it is interlaced");
        // These four steps bring palettes, greys, low depths and 16 bits to 8-bit RGBA; pictures
        // without alpha get 255. The buffers of `ReadRows` count on 4 bytes a pixel.
        png_set_expand(png);
        png_set_strip_16(png);
        png_set_gray_to_rgb(png);
        png_set_add_alpha(png, 255, PNG_FILLER_AFTER);
        png_read_update_info(png, info);
        return true;
    }
    bool ReadRows(std::uint8_t* to, std::size_t count, std::size_t length) {
        if (setjmp(png_jmpbuf(png))) return false;
        for (std::size_t i = 0; i < count; ++i) png_read_row(png, to + i * length, nullptr);
        return true;
    }

    static void Fail(png_structp png, png_const_charp reason) {
        auto& self = *static_cast<Png*>(png_get_error_ptr(png));
        // Cuts the reason to 99 characters; the array starts out as zeros, so its last byte still
        // ends the text.
        std::strncpy(self.error, reason, sizeof self.error - 1);
        png_longjmp(png, 1);
    }
    static void Take(png_structp png, png_bytep to, std::size_t size) {
        auto& self = *static_cast<Png*>(png_get_io_ptr(png));
        if (size > self.rest.size()) png_error(png, "it breaks off");
        std::memcpy(to, self.rest.data(), size);
        self.rest.remove_prefix(size);
    }

    std::string_view rest;
    png_structp png;
    png_infop info;
    char error[100] = "";
};

PictureReader::PictureReader(std::string_view bytes) : _png(std::make_unique<Png>(bytes)) {
    if (!_png->ReadHeader()) throw std::runtime_error(_png->error);
    _size = {int(png_get_image_width(_png->png, _png->info)), int(png_get_image_height(_png->png, _png->info))};
}
PictureReader::~PictureReader() = default;

void PictureReader::Read(std::span<std::uint8_t> rows) {
    const std::size_t length = std::size_t(_size.x) * 4;
    // The size of `rows` decides how many are read: at a width of 100 a row has 400 bytes, so
    // 12800 bytes take 32 rows.
    if (!_png->ReadRows(rows.data(), rows.size() / length, length)) throw std::runtime_error(_png->error);
}

static png_image ImageToWrite(Int2 size) {
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    image.format = PNG_FORMAT_RGBA;
    image.width = unsigned(size.x);
    image.height = unsigned(size.y);
    // Prefers speed to a small file.
    image.flags = PNG_IMAGE_FLAG_FAST;
    return image;
}

bool WritePicture(const std::filesystem::path& file, Int2 size, std::span<const std::uint8_t> pixels) {
    png_image image = ImageToWrite(size);
    return png_image_write_to_file(&image, file.c_str(), 0, pixels.data(), 0, nullptr);
}

std::string EncodePicture(Int2 size, std::span<const std::uint8_t> pixels) {
    png_image image = ImageToWrite(size);
    // An upper bound for the buffer; the call below replaces `length` with the bytes really used.
    png_alloc_size_t length = PNG_IMAGE_PNG_SIZE_MAX(image);
    std::string bytes(length, 0);
    const bool isWritten = png_image_write_to_memory(&image, bytes.data(), &length, 0, pixels.data(), 0, nullptr);
    bytes.resize(isWritten ? length : 0);
    return bytes;
}
