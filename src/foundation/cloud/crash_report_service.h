#pragma once
#include <exception>
#include <string_view>

/// What the game tells its developers when it may soon be gone: the crash reporter keeps the last lines with the crash.
/// Until the cloud services are available, only the engine's log hears of it.
class CrashReportService {
public:
    bool IsAvailable() const;

    /// For the crash reporter alone.
    void Log(std::string_view message) const;
    /// For the engine's log as well.
    void DoubleLog(std::string_view message) const;
    void LogException(const std::exception& exception) const;
    void SetUserId() const;
    void SetCustomKey(std::string_view key, std::string_view value) const;
};
