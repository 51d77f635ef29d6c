#include "engine/core/log.h"

#include <cstdio>
#include <mutex>

#include "engine/core/log_book.h"

void Log::Line(Level level, std::string_view text) {
    static std::recursive_mutex one;  // work in the background logs too
    std::lock_guard lock(one);
    if (level == Level::Error) LogBook::NoteError(text);
    if (Exists()) {
        if (!Get().IsEnabled) return;
        if (Get()._sink) return Get()._sink(level, text);
    }
    static constexpr const char* marks[] = {"", "warning: ", "error: "};
    std::fprintf(stderr, "%s%.*s\n", marks[int(level)], int(text.size()), text.data());
}

void Log::Write(Level level, fmt::string_view format, fmt::format_args args) {
    if (level != Level::Error && Exists() && !Get().IsEnabled) return;
    Line(level, fmt::vformat(format, args));
}
