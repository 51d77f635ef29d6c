#pragma once
#include <exception>
#include <string_view>

/// Tells the developers what the game did before a crash: the reporter keeps the last lines. Until the cloud services
/// are available, only the engine's log is written.
class CrashReportService {
public:
    bool IsAvailable() const;

    /// Writes a line for the crash reporter alone.
    void Log(std::string_view message) const;
    /// Writes a line for the crash reporter and the engine's log.
    void DoubleLog(std::string_view message) const;
    void LogException(const std::exception& exception) const;
    void SetUserId() const;
    void SetCustomKey(std::string_view key, std::string_view value) const;
};
