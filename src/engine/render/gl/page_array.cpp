#include "engine/render/gl/page_array.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <array>
#include <ranges>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/render/draw_list.h"
#include "engine/render/gl/texture.h"
#include "engine/render/pictures/page_reader.h"

namespace {
constexpr std::size_t PageRowBytes = Texture::PageSize * 4;
constexpr int BlankRows = 32;
constexpr std::uint64_t FramesOfAMoment = 60;

bool ShareRows(const PageArray::Spot& a, const PageArray::Spot& b) {
    return a.layer == b.layer && a.top < b.top + b.height && b.top < a.top + a.height;
}

bool IsOnItsWay(int number) {
    return PageReader::Exists() && PageReader::Get().IsReading(number);
}
}  // namespace

PageArray::PageArray() : _pages(1) {}

PageArray::~PageArray() {
    if (_id) glDeleteTextures(1, &_id);
    if (_places) glDeleteBuffers(1, &_places);
}

void PageArray::SetLayers(int layers) {
    // Frees the old texture before a new one is made, since a phone has no room for both. The pages on it are read
    // again.
    if (_id) {
        glDeleteTextures(1, &_id);
        glFinish();
    }
    _id = 0;
    _layers = layers;
    for (std::size_t number = 1; number < _pages.size(); ++number) LosePlace(int(number));
    _havePlacesChanged = true;
}

// ---- pages

int PageArray::Add(std::string name, Files::Reader file) {
    Page page;
    page.name = std::move(name);
    page.file = std::move(file);
    return Add(std::move(page));
}

int PageArray::AddBlank(int height) {
    Page page;
    page.height = height;
    return Add(std::move(page));
}

int PageArray::Add(Page page) {
    page.exists = true;
    // Numbers of removed pages are given out again as late as possible, so that a kept draw list that still names a
    // removed page shows nothing instead of another page.
    for (int tries = 1; tries < MostPages; ++tries) {
        _lastAdded = _lastAdded % (MostPages - 1) + 1;
        if (std::size_t(_lastAdded) == _pages.size()) _pages.emplace_back();
        if (At(_lastAdded).exists) continue;
        At(_lastAdded) = std::move(page);
        return _lastAdded;
    }
    throw std::runtime_error("too many pages of pictures are loaded");
}

void PageArray::Write(int number, Int2 at, Int2 size, const std::uint8_t* premultiplied) {
    Page& page = At(number);
    page.written.resize(std::max(page.written.size(), std::size_t(at.y + size.y) * PageRowBytes));
    const std::size_t length = std::size_t(size.x) * 4;
    for (int y = 0; y < size.y; ++y)
        std::copy_n(premultiplied + std::size_t(y) * length, length,
                    &page.written[std::size_t(at.y + y) * PageRowBytes + std::size_t(at.x) * 4]);
    if (page.spot) Upload(*page.spot, 0, at, size, premultiplied);
}

void PageArray::Remove(int number) {
    if (IsOnItsWay(number)) LosePlace(number);
    // Keeps the removed page's pixels for a moment: a canvas may show them while it waits for its new pictures.
    Page gone;
    gone.spot = At(number).spot;
    gone.lastFrame = At(number).lastFrame;
    At(number) = std::move(gone);
    _havePlacesChanged = true;
}

// ---- which page lies where

void PageArray::Prepare(std::span<const int> numbers) {
    if (!PageReader::Exists()) return;  // every frame reads the pages that it draws
    PageReader& reader = PageReader::Get();
    for (const int number : numbers) {
        if (std::size_t(number) >= _pages.size()) continue;
        Page& page = At(number);
        page.lastFrame = _frame;
        // A page for which there was no room is not read ahead again for a moment; if it is drawn, it gets room.
        if (page.file && !page.spot && !page.isBroken && page.nextAttempt <= _frame && !reader.IsReading(number))
            reader.Read(number, page.file);
    }
    while (const auto rows = reader.Next()) {
        Page& page = At(rows->Page);
        if (!rows->Picture) {
            Log::Error("{}: {}", page.name, rows->Error);
            page.isBroken = true;
            page.spot.reset();
            continue;
        }
        page.height = rows->PageHeight;
        if (rows->Top == 0 && !Place(page)) {
            reader.Forget(rows->Page);
            page.nextAttempt = _frame + FramesOfAMoment;
            continue;
        }
        for (int level = 0; level < Levels; ++level)
            Upload(*page.spot, level, {0, rows->Top >> level}, PreparedPicture::SizeOf(rows->Picture->size, level),
                   rows->Picture->levels[level].data());
        _havePlacesChanged |= rows->AreLast();
    }
}

void PageArray::KeepReady(int number, bool isOn) {
    At(number).isKeptReady = isOn;
    if (isOn) Prepare({&number, 1});
}

void PageArray::BeginFrame() {
    ++_frame;
    if (_frame % FramesOfAMoment != 0 || !PageReader::Exists() || PageReader::Get().IsReading()) return;
    for (std::size_t number = 1; number < _pages.size(); ++number)
        if (const Page& page = _pages[number]; page.isKeptReady && !page.spot && !page.isBroken && FindSpot(page))
            PageReader::Get().Read(int(number), page.file);
}

void PageArray::Bind(std::span<const Vertex> vertices, bool waits) {
    _wanted.clear();
    int last = 0;
    for (const Vertex& vertex : vertices)
        if (vertex.Page != last) Want(last = vertex.Page);
    Prepare({});  // takes in the pages that have been read meanwhile
    if (!waits && PageReader::Exists()) {
        Prepare(_wanted);
        std::erase_if(_wanted, [this](int number) { return At(number).file != nullptr; });
    }
    while (const int rows = BringWanted()) SetLayers(_layers + (rows + Texture::PageSize - 1) / Texture::PageSize);
    if (_havePlacesChanged) UploadPlaces();
    glBindTexture(GL_TEXTURE_2D_ARRAY, _id);
}

void PageArray::Want(int number) {
    if (std::size_t(number) >= _pages.size() || !At(number).exists) return;
    At(number).lastFrame = _frame;
    if (std::ranges::find(_wanted, number) == _wanted.end()) _wanted.push_back(number);
}

int PageArray::BringWanted() {
    std::vector<int> missing;
    for (const int number : _wanted)
        if (!At(number).isBroken && (!At(number).spot || IsOnItsWay(number))) missing.push_back(number);
    if (missing.empty()) return 0;

    std::optional<PageReader> own;  // one thread gives every run the same places, whose edges show a little
    PageReader& reader = PageReader::Exists() ? PageReader::Get() : own.emplace(1);
    for (const int number : missing) {
        Page& page = At(number);
        if (page.file && !reader.IsReading(number)) reader.Read(number, page.file);
        if (!page.file && Place(page)) UploadWritten(page);
    }
    for (const int number : std::views::reverse(missing)) reader.Hurry(number);
    int homeless = 0;
    for (const int number : missing) {
        while (reader.IsReading(number)) {
            reader.Wait();
            Prepare({});
        }
        if (!At(number).spot && !At(number).isBroken) homeless += At(number).height;
    }
    return homeless;
}

bool PageArray::Place(Page& page) {
    if (!_id) Allocate();
    const std::optional<Spot> spot = FindSpot(page);
    if (!spot) return false;
    for (std::size_t number = 1; number < _pages.size(); ++number)
        if (const auto& other = _pages[number].spot; other && ShareRows(*other, *spot)) LosePlace(int(number));
    page.spot = spot;
    _havePlacesChanged = true;
    return true;
}

void PageArray::LosePlace(int number) {
    At(number).spot.reset();
    if (PageReader::Exists()) PageReader::Get().Forget(number);
}

/// Finds a place for a page: the first gap that is high enough, or else the place of the pages worth the least, if they
/// are worth less than `page`.
std::optional<PageArray::Spot> PageArray::FindSpot(const Page& page) const {
    constexpr int step = 1 << (Levels - 1);  // a whole pixel in a page's smallest copy, too
    const int height = (page.height + step - 1) / step * step;
    std::vector<const Page*> others;
    for (const Page& other : _pages)
        if (other.spot) others.push_back(&other);
    std::optional<Spot> best;
    Worth least{WorthOf(page).first, 0};
    const auto consider = [&](const Spot& spot) {
        if (spot.top + height > Texture::PageSize) return;
        Worth worth;
        for (const Page* other : others)
            if (ShareRows(*other->spot, spot)) worth = std::max(worth, WorthOf(*other));
        if (worth >= least) return;
        least = worth;
        best = spot;
    };
    for (const Page* above : others) consider({above->spot->layer, above->spot->top + above->spot->height, height});
    for (int layer = 0; layer < _layers; ++layer) consider({layer, 0, height});
    return best;
}

PageArray::Worth PageArray::WorthOf(const Page& page) const {
    if (!page.exists && page.lastFrame + FramesOfAMoment <= _frame) return {};
    // Lets an atlas's page that is kept ready give up its place to pages drawn now, but not to pages only drawn
    // earlier.
    const std::uint64_t momentAgo = std::max(_frame, FramesOfAMoment) - FramesOfAMoment;
    return {page.isKeptReady ? std::max(page.lastFrame, momentAgo) : page.lastFrame, page.lastFrame};
}

// ---- the device's side

void PageArray::Allocate() {
    glGenTextures(1, &_id);
    glBindTexture(GL_TEXTURE_2D_ARRAY, _id);
    glTexStorage3D(GL_TEXTURE_2D_ARRAY, Levels, GL_RGBA8, Texture::PageSize, Texture::PageSize, _layers);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D_ARRAY, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void PageArray::Upload(const Spot& spot, int level, Int2 at, Int2 size, const std::uint8_t* premultiplied) const {
    glBindTexture(GL_TEXTURE_2D_ARRAY, _id);
    glTexSubImage3D(GL_TEXTURE_2D_ARRAY, level, at.x, (spot.top >> level) + at.y, spot.layer, size.x, size.y, 1,
                    GL_RGBA, GL_UNSIGNED_BYTE, premultiplied);
}

void PageArray::UploadWritten(const Page& page) const {
    int top = int(page.written.size() / PageRowBytes);
    if (top > 0) Upload(*page.spot, 0, {0, 0}, {Texture::PageSize, top}, page.written.data());
    // Blanks the page's unused rows, as the texture may still hold another page's pixels there.
    const std::vector<std::uint8_t> blank(BlankRows * PageRowBytes);
    for (; top < page.height; top += BlankRows)
        Upload(*page.spot, 0, {0, top}, {Texture::PageSize, std::min(BlankRows, page.height - top)}, blank.data());
}

void PageArray::UploadPlaces() {
    // Tells the shaders for each page its layer, its upper edge, and 1 when its pixels are there. Page number 0 stands
    // for shapes without a page, which are always seen.
    std::array<glm::vec4, MostPages> places{};
    places[0] = {0, 0, 1, 0};
    for (std::size_t number = 1; number < _pages.size(); ++number)
        if (const auto& spot = _pages[number].spot; spot && !IsOnItsWay(int(number)))
            places[number] = {spot->layer, float(spot->top) / Texture::PageSize, 1, 0};
    if (!_places) glGenBuffers(1, &_places);
    glBindBufferBase(GL_UNIFORM_BUFFER, 0, _places);
    glBufferData(GL_UNIFORM_BUFFER, sizeof places, places.data(), GL_DYNAMIC_DRAW);
    _havePlacesChanged = false;
}
