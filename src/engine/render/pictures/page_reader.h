#pragma once
#include <condition_variable>
#include <cstdint>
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
#include "engine/render/gl/texture.h"

struct Vertex;

/// Rows of pixels of an atlas's page, on their way from a file into the page's texture.
struct PageRows {
    int Page = 0, PageHeight = 0, Top = 0;
    std::optional<PreparedPicture> Picture = {};
    std::string Error = {};  // instead of a picture, when the file is broken; no more rows come then
    unsigned Ticket = 0;

    bool AreLast() const { return !Picture || Top + Picture->size.y == PageHeight; }
};

/// Reads pages of pictures on threads of its own, and hands over their rows from the top down. A game on a screen has a
/// reader, so that frames go on meanwhile. Without one a frame waits for the pages that it draws, so that every run of
/// a scripted test is the same.
class PageReader : public Current<PageReader> {
public:
    /// With `mostThreads` 1, pages are read in the order of the calls to `Read`.
    explicit PageReader(unsigned mostThreads = 4) : _mostThreads(mostThreads) {}
    ~PageReader();

    /// False while some of the pages are still to be read, for callers that can show something else until then. Asking
    /// starts the reading.
    static bool AreThere(std::span<const int> pages);
    static bool AreThere(std::span<const Vertex> vertices);

    void Read(int page, Files::Reader file);
    /// True until the last pixels of the page have come from its file.
    bool IsReading(int page) const { return _tickets.contains(page); }
    bool IsReading() const { return !_tickets.empty(); }
    void Forget(int page);
    /// Puts a page before all others that wait to be read.
    void Hurry(int page);
    /// Takes the next rows that were read; no value when there are none yet, or when this frame has taken enough.
    std::optional<PageRows> Next();
    /// Waits until the next rows of a page have been read, for a frame that cannot be drawn without them.
    void Wait();
    /// How many seconds frames have waited for pages so far, to measure how smoothly the game runs.
    double SecondsWaited() const { return _secondsWaited; }

private:
    struct Reading {
        int page;
        unsigned ticket;
        Files::Reader file;
    };
    void Serve();
    void Read(const Reading& reading);
    /// Hands over rows of pixels that were read, once not too many others wait to be taken. False when the reader ends.
    bool Put(PageRows rows);

    std::map<int, unsigned> _tickets;  // of pages being read; a forgotten page that is read again gets a new one
    unsigned _lastTicket = 0;
    double _secondsWaited = 0;
    std::int64_t _frame = 0;
    int _takenInFrame = 0;

    std::mutex _mutex;
    std::condition_variable _wakeReaders, _wakeMain;
    std::deque<Reading> _waiting;
    std::deque<PageRows> _ready;
    bool _isEnding = false;
    const unsigned _mostThreads;
    std::vector<std::jthread> _threads;
};
