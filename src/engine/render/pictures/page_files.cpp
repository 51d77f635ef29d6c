/*
 * Reads several page files in parallel and passes their pixels on in strips of up to 32 rows.
 * Reader threads take a free buffer from a `Belt`, fill it and put it on the full side; the
 * caller's thread takes it off, passes it to `take` and returns the memory. The fixed number of
 * buffers, four per reader, holds readers back when the caller is slower. Full strips come off in
 * no fixed order, even within one file, so `take` has to go by `file` and `top`.
 */
#include "engine/render/pictures/page_files.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <thread>

namespace {

constexpr int RowsAtOnce = 32;

using Pixels = std::vector<std::uint8_t>;
struct Rows {
    std::size_t file;
    int top;
    PreparedPicture picture;
};

/// Carries rows from the threads that read them to the one that talks to the device, and their memory back.
class Belt {
public:
    explicit Belt(std::size_t readers) : _empty(4 * readers), _readers(readers) {}

    Pixels TakeEmpty() {
        std::unique_lock lock(_lock);
        _changed.wait(lock, [this] { return !_empty.empty(); });
        return Pop(_empty);
    }
    void PutEmpty(Pixels pixels) { Put(_empty, std::move(pixels)); }

    void PutFull(Rows rows) { Put(_full, std::move(rows)); }
    /// No value when all readers have ended.
    std::optional<Rows> TakeFull() {
        std::unique_lock lock(_lock);
        // Strips that are left come out before the end is reported, even when the last reader is
        // already gone.
        _changed.wait(lock, [this] { return !_full.empty() || _readers == 0; });
        if (_full.empty()) return std::nullopt;
        return Pop(_full);
    }
    void EndReader() {
        const std::lock_guard lock(_lock);
        --_readers;
        _changed.notify_all();
    }

private:
    template <class T>
    void Put(std::vector<T>& to, T one) {
        const std::lock_guard lock(_lock);
        to.push_back(std::move(one));
        _changed.notify_all();
    }
    template <class T>
    static T Pop(std::vector<T>& from) {
        T one = std::move(from.back());
        from.pop_back();
        return one;
    }

    std::mutex _lock;
    std::condition_variable _changed;
    std::vector<Pixels> _empty;
    std::vector<Rows> _full;
    std::size_t _readers;
};

void ReadRows(PageFile& file, std::size_t index, Belt& belt) {
    const Int2 size = file.Picture->Size();
    for (int top = 0; top < size.y; top += RowsAtOnce) {
        const Int2 part{size.x, std::min(RowsAtOnce, size.y - top)};
        Pixels pixels = belt.TakeEmpty();
        // The last strip may be lower: a page 70 rows high gives 32, 32 and 6.
        pixels.resize(std::size_t(part.x) * std::size_t(part.y) * 4);
        try {
            file.Picture->Read(pixels);
        } catch (const std::exception& e) {
            file.Error = e.what();
            // Without its buffer back, the belt would run short for the other readers. Strips
            // handed over before the error stay valid.
            return belt.PutEmpty(std::move(pixels));
        }
        belt.PutFull({index, top, PreparedPicture(part, std::move(pixels))});
    }
}

}  // namespace

PageFile::PageFile(std::optional<std::string> bytes) {
    if (!bytes) throw std::runtime_error("it cannot be read");
    // The reader keeps a view of these bytes, so they get a place of their own that stays the same
    // when the `PageFile` is moved.
    Bytes = std::make_unique<const std::string>(std::move(*bytes));
    Picture = std::make_unique<PictureReader>(*Bytes);
    if (std::max(Picture->Size().x, Height()) > Texture::PageSize) throw std::runtime_error("it is larger than a page");
}

void ReadPages(std::span<PageFile> files,
               const std::function<void(std::size_t file, int top, const PreparedPicture& rows)>& take) {
    const std::size_t readers = std::min<std::size_t>(std::max(std::thread::hardware_concurrency(), 1u), files.size());
    Belt belt(readers);
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        // The atomic counter gives each index to one thread, so no two threads touch the same
        // `PageFile`.
        for (std::size_t i = next++; i < files.size(); i = next++) ReadRows(files[i], i, belt);
        belt.EndReader();
    };
    // Declared after `belt` and `next`, so the threads are joined before those go.
    std::vector<std::jthread> threads;
    for (std::size_t i = 0; i < readers; ++i) threads.emplace_back(work);
    while (auto rows = belt.TakeFull()) {
        take(rows->file, rows->top, rows->picture);
        belt.PutEmpty(std::move(rows->picture.levels[0]));
    }
}
