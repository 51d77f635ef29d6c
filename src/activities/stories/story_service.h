#pragma once
#include "engine/core/ref.h"

class EventData;
class SmartInvader;
class SmartInvaderSaveContainerUser;
struct StoryDataItem;

/// Gives characters the stories that events bring, and lets each character tell theirs one after the other.
class StoryService : public Watched {
public:
    explicit StoryService(SmartInvaderSaveContainerUser& save) : _save(save) {}

    /// Called when a character has come to town: lets them tell the next story that waits.
    void Start(SmartInvader& invader) const;
    void HandleEvent(SmartInvader& invader, const EventData& event) const;
    /// Called when the player has tapped a character's bubble: opens the window with the story.
    void OnStartViewStory(SmartInvader& invader) const;

private:
    /// The first of the character's waiting stories that the design data still has; null when there is none.
    const StoryDataItem* NextStory(const SmartInvader& invader) const;
    void ShowStory(SmartInvader& invader) const;
    void OnStoryViewed(int sid, int storyId) const;

    SmartInvaderSaveContainerUser& _save;
};
