#pragma once
#include <vector>

#include "foundation/cloud/cloud_services.h"
#include "foundation/scene/singletons.h"
#include "social/links/short_link_service.h"
#include "social/simulated/simulated_answer.h"

/// Cloud services that reach no network: crash reports go nowhere, and a short link carries its whole message, so that
/// any other game can open it.
class SimulatedCloud : public MonoSingleton<SimulatedCloud>, public CloudServices, public IShortLinkService {
public:
    SimulatedAnswer ShortLinks = SimulatedAnswer::Succeed;
    /// Acts as if the player had tapped a link, short or long. The link waits until the game listens.
    void OpenLink(const std::string& address);

    void GetShortLink(const DynamicLinkComponents& components, Done done) override;

    void CheckAndFixDependencies(std::function<void(DependencyStatus)> done) override;
    void Log(std::string_view) override {}
    void RecordException(std::string_view) override {}
    void SetUserId(std::string_view) override {}
    void SetCustomKey(std::string_view, std::string_view) override {}
    void SetPushToken(std::string_view) override {}

private:
    std::vector<std::string> _waitingLinks;
};
