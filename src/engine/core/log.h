#pragma once
#include <fmt/format.h>

#include <functional>
#include <source_location>
#include <string>
#include <string_view>

#include "engine/core/current.h"

/// Messages of the program to its developers: `Log::Warning("no sprite {}", name)`. Rich-text colour tags pass through.
/// Without a running `Log` (tools, small tests) messages go to the standard error stream.
class Log : public Current<Log> {
public:
    enum class Level { Info, Warning, Error };
    using Sink = std::function<void(Level, std::string_view)>;

    /// `sink` gets all logged lines; without one they go to the standard error stream.
    explicit Log(Sink sink = {}) : _sink(std::move(sink)) {}

    bool IsEnabled = true;

    template <class... Args>
    static void Info(fmt::format_string<Args...> format, Args&&... args) {
        Write(Level::Info, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    static void Warning(fmt::format_string<Args...> format, Args&&... args) {
        Write(Level::Warning, format, fmt::make_format_args(args...));
    }
    template <class... Args>
    static void Error(fmt::format_string<Args...> format, Args&&... args) {
        Write(Level::Error, format, fmt::make_format_args(args...));
    }
    /// Logs a text as it stands, never as a format string.
    static void Line(Level level, std::string_view text);

private:
    static void Write(Level level, fmt::string_view format, fmt::format_args args);
    Sink _sink;
};
