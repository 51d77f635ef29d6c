#include "engine/core/log_book.h"

#include <algorithm>
#include <cstdio>
#include <utility>

#include "engine/core/text/utf8.h"

namespace {

/// The most errors that the log book keeps until someone takes them: in a player's game nobody does.
constexpr std::size_t MostKeptErrors = 20;

std::string WithoutColors(std::string_view text) {
    std::string plain;
    while (!text.empty()) {
        const bool isTag = text.starts_with("<color=") || text.starts_with("</color>");
        const std::size_t end = isTag ? text.find('>') : text.npos;
        if (end == text.npos) plain += text.front();
        text.remove_prefix(end == text.npos ? 1 : end + 1);
    }
    return plain;
}

}  // namespace

LogBook::LogBook(const std::filesystem::path& file) {
    std::error_code noEarlierRun;
    std::filesystem::rename(file, std::filesystem::path(file).replace_extension(".old.log"), noEarlierRun);
    _file.open(file);
}

void LogBook::Write(Log::Level level, std::string_view text) {
    static constexpr const char* marks[] = {"", "warning: ", "error: "};
    const std::string plain = WithoutColors(text), line = marks[int(level)] + plain + "\n";
    const std::lock_guard lock(_mutex);
    Remember(level, plain);
    _file << line << std::flush;  // the last lines before a crash are the ones that matter
    if (IsVerbose || level == Log::Level::Warning || (level == Log::Level::Error && !IsAllowed(plain)))
        std::fputs(line.c_str(), stderr);
}

void LogBook::Remember(Log::Level level, std::string_view text) {
    constexpr std::size_t LongestEntry = 2000;  // in bytes; some lines hold a whole save
    if (_recent.size() == MostRecentEntries) _recent.pop_front();
    _recent.push_back({level, CleanUtf8(text.substr(0, LongestEntry))});
    ++_countOfEntries;
}

std::vector<LogBook::Entry> LogBook::Recent(std::size_t most) {
    const std::lock_guard lock(_mutex);
    return {_recent.end() - std::ptrdiff_t(std::min(most, _recent.size())), _recent.end()};
}

std::size_t LogBook::CountOfEntries() {
    const std::lock_guard lock(_mutex);
    return _countOfEntries;
}

void LogBook::NoteError(std::string_view text) {
    if (!Exists()) return;
    LogBook& book = Get();
    std::string error = WithoutColors(text);
    const std::lock_guard lock(book._mutex);
    if (Log::Exists() && !Log::Get().IsEnabled) book.Remember(Log::Level::Error, error);
    if (book._errors.size() < MostKeptErrors && !book.IsAllowed(error) && !std::ranges::count(book._errors, error))
        book._errors.push_back(std::move(error));
}

void LogBook::Allow(std::string text) {
    const std::lock_guard lock(_mutex);
    _allowed.push_back(std::move(text));
    // Also forgets earlier errors with the announced text: the game starts before a script can announce which errors it
    // expects.
    std::erase_if(_errors, [this](const std::string& error) { return IsAllowed(error); });
}

std::vector<std::string> LogBook::TakeErrors() {
    const std::lock_guard lock(_mutex);
    return std::exchange(_errors, {});
}

bool LogBook::IsAllowed(std::string_view error) const {
    return std::ranges::any_of(_allowed, [error](const std::string& text) { return error.find(text) != error.npos; });
}
