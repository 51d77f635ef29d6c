#pragma once
#include <deque>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/log.h"

/// Writes the application's log into a file, and its warnings and errors to the terminal as well. Keeps the errors that
/// nobody has announced by `Allow`, even while the log is switched off, so that scripts and tests fail on them.
class LogBook : public Current<LogBook> {
public:
    /// Begins a new log file. The previous run's file is kept beside it, as "*.old.log".
    explicit LogBook(const std::filesystem::path& file);

    /// True when the terminal gets every line of the log.
    bool IsVerbose = false;

    void Write(Log::Level level, std::string_view text);

    struct Entry {
        Log::Level Level;
        std::string Text;
    };
    static constexpr std::size_t MostRecentEntries = 500;
    /// The last lines of the log, the oldest first; errors are among them even while the log is switched off.
    std::vector<Entry> Recent(std::size_t most = MostRecentEntries);
    /// How many lines have been logged in all. When the number has grown, `Recent` has new lines.
    std::size_t CountOfEntries();

    /// Called by `Log` for each error, to keep it. Does nothing while no application runs.
    static void NoteError(std::string_view text);
    /// Announces errors: those with this text are expected, and stay off the terminal. The empty text allows all.
    void Allow(std::string text);
    /// Returns the errors since the last call that `Allow` has not announced, and forgets them.
    std::vector<std::string> TakeErrors();

private:
    bool IsAllowed(std::string_view error) const;
    void Remember(Log::Level level, std::string_view text);

    std::mutex _mutex;  // work in the background logs too
    std::ofstream _file;
    std::vector<std::string> _allowed, _errors;
    std::deque<Entry> _recent;
    std::size_t _countOfEntries = 0;
};
