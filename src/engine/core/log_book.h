#pragma once
#include <deque>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/log.h"

/// Where the running application's log goes: all of it into a file, warnings and errors to the terminal as well. It
/// also keeps the errors that nobody has announced, even while the log is switched off, so that drives and tests fail
/// at them.
class LogBook : public Current<LogBook> {
public:
    /// The file of the run before is kept beside it, as "*.old.log".
    explicit LogBook(const std::filesystem::path& file);

    /// The terminal gets every line.
    bool IsVerbose = false;

    void Write(Log::Level level, std::string_view text);

    struct Entry {
        Log::Level Level;
        std::string Text;
    };
    static constexpr std::size_t MostRecentEntries = 500;
    /// The last lines, the oldest first; errors are among them even while the log is switched off.
    std::vector<Entry> Recent(std::size_t most = MostRecentEntries);
    /// Grows with each of them.
    std::size_t CountOfEntries();

    /// `Log` calls it for each error. Does nothing while no application runs.
    static void NoteError(std::string_view text);
    /// Errors that contain this text are wanted, and stay off the terminal. The empty text allows all.
    void Allow(std::string text);
    /// The unannounced errors since the last call.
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
