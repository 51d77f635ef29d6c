#pragma once
#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <optional>
#include <span>
#include <string>
#include <thread>
#include <vector>

#include "engine/assets/files.h"
#include "engine/core/current.h"
#include "engine/core/frame_slice.h"
#include "engine/render/gl/texture.h"

struct Vertex;

/// Some rows of a page of an atlas, on their way from a file of the game into the device.
struct PageRows {
    int Page = 0, PageHeight = 0, Top = 0;
    std::optional<PreparedPicture> Picture = {};
    std::string Error = {};  // instead of a picture, when the file is broken; no more rows come then
    unsigned Ticket = 0;

    bool AreLast() const { return !Picture || Top + Picture->size.y == PageHeight; }
};

/// Reads pages for the page array on threads of its own, and hands over their rows from the top down. An application on
/// a screen has one, so that frames go on meanwhile. Without one a frame waits for the pages that it draws, so that
/// every run of a drive is the same.
class PageReader : public Current<PageReader> {
public:
    ~PageReader();

    /// False while pages that the vertices name are still to come, for those who can go on showing something else until
    /// then; asking sends for them.
    static bool AreThere(std::span<const Vertex> vertices);

    void Read(int page, Files::Reader file);
    /// Until its last rows have been taken.
    bool IsReading(int page) const { return _tickets.contains(page); }
    void Forget(int page) { _tickets.erase(page); }
    /// No value when none are there yet, or when this frame has spent enough time on them.
    std::optional<PageRows> Next();
    /// Waits for the next rows, for a frame that cannot do without them.
    void Wait();

private:
    struct Reading {
        int page;
        unsigned ticket;
        Files::Reader file;
    };
    void Serve();
    void Read(const Reading& reading);
    /// Waits while too many are there. False when nobody wants them any more.
    bool Put(PageRows rows);

    std::map<int, unsigned> _tickets;  // of the pages being read: a forgotten one may be wanted again
    unsigned _lastTicket = 0;
    static constexpr double LongestInAFrame = 0.004;  // of the main thread's seconds
    FrameSlice _slice{LongestInAFrame};

    std::mutex _mutex;
    std::condition_variable _wakeReaders, _wakeMain;
    std::deque<Reading> _waiting;
    std::deque<PageRows> _ready;
    bool _isEnding = false;
    std::vector<std::jthread> _threads;
};
