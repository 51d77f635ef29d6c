/*
 * Puts one availability test before each call to the cloud reporter, so game code can report at
 * any moment. What comes too early is dropped there, not queued, though exceptions and doubled
 * lines still reach the engine's log.
 */
#include "foundation/cloud/crash_report_service.h"

#include <string>

#include "engine/core/log.h"
#include "foundation/cloud/cloud_services_manager.h"
#include "server/identity/authentification_manager.h"

bool CrashReportService::IsAvailable() const {
    return CloudServicesManager::IsAvailable() && CloudServices::Exists();  // the services may end before the game does
}

void CrashReportService::Log(std::string_view message) const {
    if (IsAvailable()) CloudServices::Get().Log(message);
}

void CrashReportService::DoubleLog(std::string_view message) const {
    ::Log::Line(::Log::Level::Info, message);
    Log(message);
}

void CrashReportService::LogException(const std::exception& exception) const {
    ::Log::Line(::Log::Level::Error, exception.what());
    if (IsAvailable()) CloudServices::Get().RecordException(exception.what());
}

void CrashReportService::SetCustomKey(std::string_view key, std::string_view value) const {
    if (IsAvailable()) CloudServices::Get().SetCustomKey(key, value);
}

void CrashReportService::SetUserId() const {
    // Reads the id at the moment of the call, so a later change needs another call.
    if (IsAvailable()) CloudServices::Get().SetUserId(AuthentificationManager::ServerId());
}
