#pragma once
#include <functional>
#include <string>

#include "engine/core/ref.h"

class EventData;
struct AchievementItem;

/// The achievements of the device's own game service.
class IAchievementService {
public:
    using Done = std::function<void(bool isComplete)>;
    virtual ~IAchievementService() = default;
    virtual void Unlock(const std::string& achievementName, Done done) = 0;
    virtual void ReportProgress(const std::string& achievementName, double progress, Done done) = 0;
};

/// Tells the game service what the player has achieved, for as long as this listener exists.
class AchievementEventListener : public Watched {
public:
    explicit AchievementEventListener(IAchievementService& service);
    /// Unlocks the achievements reached before this listener existed. Needs a loaded world.
    void AchievementsAutoComplete();

private:
    void HandleEvent(const EventData& event);
    static IAchievementService::Done CallbackFor(const AchievementItem& item);

    IAchievementService& _service;
};
