#pragma once
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "engine/assets/files.h"
#include "engine/core/current.h"
#include "engine/core/geometry.h"

struct Vertex;

/// The one texture of the graphics device that holds the pages of atlases and fonts in its layers, each with two
/// smaller copies for drawing from afar. Made by the renderer, used by `Texture`.
///
/// The array is a cache, whose size does not depend on how many pictures the game has: a page is read when it is drawn,
/// and replaces those not drawn for the longest time. Vertices name a page by its number, and the shader looks up where
/// the page lies. Pages that are not as high as a layer share one.
class PageArray : public Current<PageArray> {
public:
    static constexpr int Levels = 3;
    static constexpr int MostPages = 1024;  // what the shader's table holds on every device
    /// Where a page lies: rows of a layer, from `top` down.
    struct Spot {
        int layer = 0, top = 0, height = 0;
    };

    PageArray();
    ~PageArray();

    /// Sets the number of layers, which take 21 MB each. The array grows further only when a single frame shows more.
    void SetLayers(int layers);
    int Layers() const { return _layers; }

    // ---- pages, by their numbers; 0 is no page. None of these needs the device.
    int Add(std::string name, Files::Reader file);
    /// Adds a transparent page, whose pixels are written later, such as one for letters.
    int AddBlank(int height);
    void Write(int number, Int2 at, Int2 size, const std::uint8_t* premultiplied);
    void Remove(int number);

    // ---- what needs the device
    /// Reads pages before they are drawn, as far as there is room, so that no frame has to wait for them.
    void Prepare(std::span<const int> numbers);
    /// Sets whether a page has to be ready for drawing at any moment. Such a page is read now, and again as soon as
    /// pages that took its place no longer need it.
    void KeepReady(int number, bool isOn);
    /// Brings in all pages that the vertices name, and hands the array to the shaders. Without `waits`, pages still to
    /// be read are left out, where there is a `PageReader`.
    void Bind(std::span<const Vertex> vertices, bool waits = true);
    /// Begins a frame: pages that were drawn before may make room for others from now on.
    void BeginFrame();

private:
    struct Page {
        bool exists = false, isBroken = false, isKeptReady = false;
        std::string name;
        Files::Reader file;
        std::vector<std::uint8_t> written;  // without a file: whole rows, down to the last one that was written on
        int height = 0;                     // known for a file once it was read
        std::optional<Spot> spot;
        std::uint64_t lastFrame = 0;    // the last one that wanted this page
        std::uint64_t nextAttempt = 0;  // the frame to try again to read it ahead, after there was no room
    };
    /// How much a page is worth keeping: the last frame that needs it, then the last frame that drew it. Larger is
    /// worth more.
    using Worth = std::pair<std::uint64_t, std::uint64_t>;

    int Add(Page page);
    Page& At(int number) { return _pages[std::size_t(number)]; }
    void Want(int number);
    /// Finds places for the wanted pages, and answers how many of their rows found no room.
    int BringWanted();
    bool Place(Page& page);
    void LosePlace(int number);
    std::optional<Spot> FindSpot(const Page& page) const;
    Worth WorthOf(const Page& page) const;
    void Allocate();
    void Upload(const Spot& spot, int level, Int2 at, Int2 size, const std::uint8_t* premultiplied) const;
    void UploadWritten(const Page& page) const;
    void UploadPlaces();

    std::vector<Page> _pages;
    std::vector<int> _wanted;
    int _layers = 1, _lastAdded = 0;
    std::uint64_t _frame = 1;
    unsigned _id = 0, _places = 0;  // the device's names for the array and for the table
    bool _havePlacesChanged = true;
};
