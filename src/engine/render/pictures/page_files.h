#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/render/gl/texture.h"
#include "engine/render/pictures/picture_file.h"

/// A page of an atlas on its way from a file of the game into the device.
struct PageFile {
    /// Throws `std::runtime_error` when there are no bytes, or when they do not begin like a page.
    explicit PageFile(std::optional<std::string> bytes);
    int Height() const { return Picture->Size().y; }

    std::unique_ptr<const std::string> Bytes;  // stay in their place for the reader
    std::unique_ptr<PictureReader> Picture;
    std::string Error;  // when it broke off while it was read
};

/// Reads all of them at the same time, and hands their rows to `take` on the caller's thread. Only some rows of each
/// are in memory at once: small devices have no room for whole pictures beside their textures.
void ReadPages(std::span<PageFile> files,
               const std::function<void(std::size_t file, int top, const PreparedPicture& rows)>& take);
