#include "engine/render/pictures/page_files.h"

#include <algorithm>
#include <atomic>
#include <condition_variable>
#include <latch>
#include <mutex>
#include <optional>
#include <thread>

#include "engine/assets/files.h"
#include "engine/render/gl/page_array.h"
#include "engine/render/pictures/picture_file.h"

namespace {

constexpr int RowsAtOnce = 32;

struct Job {
    PageFile* file = nullptr;
    std::string bytes;
    std::unique_ptr<PictureReader> reader;  // nothing when the file is broken

    void Open() {
        try {
            auto read = Files::Get().Read(file->Name);
            if (!read) throw std::runtime_error("there is no such file");
            bytes = std::move(*read);
            auto opened = std::make_unique<PictureReader>(bytes);
            if (std::max(opened->Size().x, opened->Size().y) > Texture::PageSize)
                throw std::runtime_error("it is larger than a page");
            reader = std::move(opened);
        } catch (const std::exception& e) {
            file->Error = e.what();
        }
    }
};

using Pixels = std::vector<std::uint8_t>;
struct Rows {
    const PageFile* file;
    int top;
    PreparedPicture picture;

    void Write() const {
        const Texture* page = file->Page.get();
        const int pageTop = int(page->UvOf({0, 0}).y * Texture::PageSize);
        for (int level = 0; level < PageArray::Levels; ++level)
            PageArray::Get().Write(page->Layer(), level, {0, (pageTop + top) >> level},
                                   PreparedPicture::SizeOf(picture.size, level), picture.levels[level].data());
    }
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
    /// Nothing when all readers have ended.
    std::optional<Rows> TakeFull() {
        std::unique_lock lock(_lock);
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

void Read(Job& job, Belt& belt) {
    const Int2 size = job.reader->Size();
    for (int top = 0; top < size.y; top += RowsAtOnce) {
        const Int2 part{size.x, std::min(RowsAtOnce, size.y - top)};
        Pixels pixels = belt.TakeEmpty();
        pixels.resize(std::size_t(part.x) * std::size_t(part.y) * 4);
        try {
            job.reader->Read(pixels);
        } catch (const std::exception& e) {
            job.file->Error = e.what();
            return belt.PutEmpty(std::move(pixels));
        }
        belt.PutFull({job.file, top, PreparedPicture(part, std::move(pixels))});
    }
}

}  // namespace

void ReadPages(std::span<PageFile> files) {
    std::vector<Job> jobs(files.size());
    for (std::size_t i = 0; i < files.size(); ++i) jobs[i].file = &files[i];
    const std::size_t readers = std::clamp<std::size_t>(std::thread::hardware_concurrency(), 1, jobs.size());
    Belt belt(readers);
    std::atomic<std::size_t> toOpen = 0, toRead = 0;
    std::latch areOpen{std::ptrdiff_t(readers) + 1};
    const auto work = [&] {
        for (std::size_t i = toOpen++; i < jobs.size(); i = toOpen++) jobs[i].Open();
        areOpen.arrive_and_wait();
        for (std::size_t i = toRead++; i < jobs.size(); i = toRead++)
            if (jobs[i].reader) Read(jobs[i], belt);
        belt.EndReader();
    };
    std::vector<std::jthread> threads;
    for (std::size_t i = 0; i < readers; ++i) threads.emplace_back(work);

    areOpen.arrive_and_wait();
    std::vector<int> heights;
    for (const Job& job : jobs)
        if (job.reader) heights.push_back(job.reader->Size().y);
    heights.push_back(Texture::PageSize / 2);  // for letters, which come next
    PageArray::Get().Reserve(heights);
    for (Job& job : jobs)
        if (job.reader) job.file->Page = std::make_unique<Texture>(PreparedPicture(job.reader->Size(), {}));

    while (auto rows = belt.TakeFull()) {
        rows->Write();
        belt.PutEmpty(std::move(rows->picture.levels[0]));
    }
    for (PageFile& file : files)
        if (!file.Error.empty()) file.Page.reset();
}
