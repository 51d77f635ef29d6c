#pragma once
#include "engine/core/ref.h"

class EventData;
class SmartInvader;
class SmartInvaderSaveContainerUser;
struct StoryDataItem;

/// Gives characters the stories that events bring, and lets each tell his one after the other.
class StoryService : public Watched {
public:
    explicit StoryService(SmartInvaderSaveContainerUser& save) : _save(save) {}

    /// He has come to town.
    void Start(SmartInvader& invader) const;
    void HandleEvent(SmartInvader& invader, const EventData& event) const;
    /// The player has tapped his bubble.
    void OnStartViewStory(SmartInvader& invader) const;

private:
    /// The first that waits, of those that the design data has; null without one.
    const StoryDataItem* NextStory(const SmartInvader& invader) const;
    void ShowStory(SmartInvader& invader) const;
    void OnStoryViewed(int sid, int storyId) const;

    SmartInvaderSaveContainerUser& _save;
};
