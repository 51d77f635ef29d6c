#pragma once
#include <vector>

#include "activities/stories/smart_invader_save_data.h"
#include "activities/stories/story_service.h"
#include "foundation/lifecycle/manager.h"
#include "save/savable.h"

struct SmartInvaderDataItem;

/// Lets characters with stories walk through their worlds, once the player has the level that each asks for.
class SmartInvaderManager final
    : public SingleSavableRepresentative<SmartInvaderManager, SmartInvaderSaveContainerUser>,
      public IManager {
public:
    /// The character with this sid, null when they are not in this world.
    static SmartInvader* Walking(int sid);
    static const SmartInvaderSaveData& StoriesOf(int sid) { return Instance()->SaveContainer.Of(sid); }

    Routine Load(GameState state) override;
    void Unload(GameState state) override;

private:
    void HandleEvent(const EventData& event);
    void TrySpawnAll();
    void Create(const SmartInvaderDataItem& character);

    StoryService _stories{SaveContainer};
    std::vector<Ref<SmartInvader>> _spawned;
};
