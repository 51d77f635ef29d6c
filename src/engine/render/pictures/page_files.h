#pragma once
#include <memory>
#include <span>
#include <string>

#include "engine/render/gl/texture.h"

/// A page of an atlas on its way from a file of the game into the device.
struct PageFile {
    std::string Name;
    std::unique_ptr<Texture> Page;  // nothing when it failed
    std::string Error;
};

/// Reads all of them at the same time, while the device makes room. Only some rows of each are in memory at once: whole
/// pictures take more than their textures, and small devices have no room for both.
void ReadPages(std::span<PageFile> files);
