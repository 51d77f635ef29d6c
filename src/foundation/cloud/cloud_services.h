#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "engine/core/current.h"
#include "engine/core/event.h"

/// A phone's services for crash reports, push messages and short links. Devices without them have no `CloudServices`,
/// and the game only writes its log.
class CloudServices : public Current<CloudServices> {
public:
    enum class DependencyStatus { Available, UnavailableOther };
    virtual ~CloudServices() = default;

    /// Repairs the services where possible, and later calls `done` on the main thread, where the events are raised too.
    virtual void CheckAndFixDependencies(std::function<void(DependencyStatus)> done) = 0;

    /// Raised with the token under which this device gets push messages.
    Event<const std::string&> TokenReceived;
    Event<const std::string&> DynamicLinkReceived;

    // ---- the crash reporter
    virtual void Log(std::string_view message) = 0;
    virtual void RecordException(std::string_view message) = 0;
    virtual void SetUserId(std::string_view id) = 0;
    virtual void SetCustomKey(std::string_view key, std::string_view value) = 0;

    // ---- attribution
    virtual void SetPushToken(std::string_view token) = 0;
};
