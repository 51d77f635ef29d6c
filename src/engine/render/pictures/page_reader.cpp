/*
 * Reads pages on worker threads and passes their rows to the main thread through two queues
 * guarded by one mutex. `Read` queues a page under a fresh ticket, `Serve` takes it on a worker
 * and `Put` queues its strips, which `Next` hands out. The tickets belong to the main thread and
 * are used without the lock; strips whose ticket is no longer current are dropped in `Next`. One
 * worker reads a page from start to end and the queue of strips is first in, first out, so a
 * page's rows arrive from the top down.
 */
#include "engine/render/pictures/page_reader.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>
#include <utility>

#include "engine/core/clock.h"
#include "engine/render/draw_list.h"
#include "engine/render/gl/page_array.h"
#include "engine/render/pictures/picture_file.h"

namespace {
// Only some rows of a picture are in memory at once: small devices have no room for whole pictures beside their
// textures.
constexpr int RowsAtOnce = 32;
// A limit on memory: workers stop in `Put` while this many strips wait to be taken.
constexpr std::size_t MostReady = 32;
constexpr int MostInAFrame = 96;  // packs of rows: a page and a half, some 6 ms
}  // namespace

// Wakes the workers whether they wait for a page or for room, and both waits check `_isEnding`.
// `_threads` is the last member, so it is joined first, while the mutex and the queues still
// exist.
PageReader::~PageReader() {
    {
        const std::lock_guard lock(_mutex);
        _isEnding = true;
    }
    _wakeReaders.notify_all();
}

bool PageReader::AreThere(std::span<const int> pages) {
    if (!Exists()) return true;
    PageArray::Get().Prepare(pages);
    return std::ranges::none_of(pages, [](int page) { return Get().IsReading(page); });
}

bool PageReader::AreThere(std::span<const Vertex> vertices) {
    if (!Exists()) return true;
    std::vector<int> pages;
    int last = 0;
    for (const Vertex& vertex : vertices) {
        // Neighbouring vertices mostly share a page, so this saves the search in `pages`. Page 0
        // is never asked for.
        if (vertex.Page == last) continue;
        last = vertex.Page;
        if (last != 0 && std::ranges::find(pages, last) == pages.end()) pages.push_back(last);
    }
    return AreThere(pages);
}

void PageReader::Read(int page, Files::Reader file) {
    // A new number makes strips of an earlier reading of the same page stale.
    _tickets[page] = ++_lastTicket;
    {
        const std::lock_guard lock(_mutex);
        _waiting.push_back({page, _lastTicket, std::move(file)});
    }
    _wakeReaders.notify_all();  // all of them, since some wait for room
    // Adds at most one thread for a call, up to the number of cores or `_mostThreads`, whichever
    // is less; an unknown number of cores, 0, counts as 1.
    if (_threads.size() < std::clamp(std::thread::hardware_concurrency(), 1u, _mostThreads))
        _threads.emplace_back([this] { Serve(); });
}

void PageReader::Forget(int page) {
    // A reading that has already begun runs on, but without a ticket its strips are dropped in
    // `Next`.
    if (!_tickets.erase(page)) return;
    const std::lock_guard lock(_mutex);
    std::erase_if(_waiting, [page](const Reading& reading) { return reading.page == page; });
}

void PageReader::Hurry(int page) {
    const std::lock_guard lock(_mutex);
    const auto found = std::ranges::find(_waiting, page, &Reading::page);
    // Moves the page to the front and keeps the order of the others. A page that a worker has
    // already taken is not found, and nothing changes.
    if (found != _waiting.end()) std::rotate(_waiting.begin(), found, found + 1);
}

std::optional<PageRows> PageReader::Next() {
    if (std::exchange(_frame, Clock::Get().Frame()) != Clock::Get().Frame()) _takenInFrame = 0;
    while (_takenInFrame < MostInAFrame) {
        std::optional<PageRows> rows;
        {
            const std::lock_guard lock(_mutex);
            if (_ready.empty()) break;
            // Workers wait for room only while the queue is full, so other strips need no wake-up
            // here.
            if (_ready.size() == MostReady) _wakeReaders.notify_all();
            rows = std::move(_ready.front());
            _ready.pop_front();
        }
        const auto ticket = _tickets.find(rows->Page);
        // Stale strips are skipped before the count, so they use up nothing of the frame's share.
        if (ticket == _tickets.end() || ticket->second != rows->Ticket) continue;
        ++_takenInFrame;
        if (rows->AreLast()) _tickets.erase(ticket);
        return rows;
    }
    return std::nullopt;
}

void PageReader::Wait() {
    const auto start = std::chrono::steady_clock::now();  // the game's own clock stands still in a frame
    std::unique_lock lock(_mutex);
    // Call this only while a page is being read; with nothing on its way the wait would not end.
    _wakeMain.wait(lock, [this] { return !_ready.empty(); });
    // Lets `Next` hand out rows again even if this frame has had its share.
    _takenInFrame = 0;
    _secondsWaited += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// ---- on the threads

void PageReader::Serve() {
    while (true) {
        Reading reading;
        {
            std::unique_lock lock(_mutex);
            _wakeReaders.wait(lock, [this] { return _isEnding || !_waiting.empty(); });
            if (_isEnding) return;
            reading = std::move(_waiting.front());
            _waiting.pop_front();
        }
        try {
            Read(reading);
        } catch (const std::exception& error) {
            // The error travels in the same queue as the rows. Having no picture, it counts as the
            // last strip, so `Next` ends the page's ticket.
            Put({.Page = reading.page, .Error = error.what(), .Ticket = reading.ticket});
        }
    }
}

void PageReader::Read(const Reading& reading) {
    const std::optional<std::string> bytes = reading.file();
    if (!bytes) throw std::runtime_error("it cannot be read");
    PictureReader picture(*bytes);
    const Int2 size = picture.Size();
    if (std::max(size.x, size.y) > Texture::PageSize) throw std::runtime_error("it is larger than a page");
    for (int top = 0; top < size.y; top += RowsAtOnce) {
        const Int2 part{size.x, std::min(RowsAtOnce, size.y - top)};
        std::vector<std::uint8_t> pixels(std::size_t(part.x) * std::size_t(part.y) * 4);
        picture.Read(pixels);
        if (!Put({.Page = reading.page,
                  .PageHeight = size.y,
                  .Top = top,
                  .Picture = PreparedPicture(part, std::move(pixels)),
                  .Ticket = reading.ticket}))
            return;
    }
}

bool PageReader::Put(PageRows rows) {
    std::unique_lock lock(_mutex);
    // Shares `_wakeReaders` with the wait for pages in `Serve`, which is why that condition is
    // notified with `notify_all`.
    _wakeReaders.wait(lock, [this] { return _isEnding || _ready.size() < MostReady; });
    if (_isEnding) return false;
    _ready.push_back(std::move(rows));
    _wakeMain.notify_one();
    return true;
}
