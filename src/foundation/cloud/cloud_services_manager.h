/*
 * Keeps the result of the dependency check where static callers can read it, with or without an
 * instance, and offers a crash reporter that has no state of its own and relies on that status.
 */
#pragma once
#include <string>

#include "foundation/cloud/cloud_services.h"
#include "foundation/cloud/crash_report_service.h"
#include "foundation/lifecycle/manager.h"
#include "foundation/lifecycle/representative.h"

/// Connects the game with the device's cloud services once, at the first start:
///
///     CloudServicesManager::CrashReport.DoubleLog("[Started on Application Pause Activated]");
class CloudServicesManager final : public Representative<CloudServicesManager>, public IManager {
public:
    static constexpr CrashReportService CrashReport{};

    static CloudServices::DependencyStatus Status();
    static bool IsAvailable() { return Status() == CloudServices::DependencyStatus::Available; }

    Routine Load(GameState state) override;

private:
    void Connect(CloudServices::DependencyStatus result);
    static void OnTokenReceived(const std::string& token);
    static void SetCloudMessagingToken(const std::string& token);

    // Stays unavailable until `Connect` stores the result, so reports made while the check runs
    // skip the cloud.
    CloudServices::DependencyStatus _status = CloudServices::DependencyStatus::UnavailableOther;
};
