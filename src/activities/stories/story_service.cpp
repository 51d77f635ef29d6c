/*
 * Turns game events into stories that wait with a character, and has them told one at a time. A
 * matching event puts the story's id in the save, the first waiting story makes the character call
 * the player, and a tap opens its window. When that reports the story as viewed, the id moves on
 * in the save and the next story is called for.
 */
#include "activities/stories/story_service.h"

#include <algorithm>

#include "activities/smart_invader_manager.h"
#include "activities/stories/smart_invader.h"
#include "economy/events/event_data.h"
#include "gamedata/units/cars_citizen_data_model.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/stories/smart_invader_window.h"
#include "world/world_manager.h"

namespace {

const StoryDataItem* StoryOf(const SmartInvader& invader, int id) {
    const std::vector<StoryDataItem>& history = invader.OriginData().History;
    const auto found = std::ranges::find(history, id, &StoryDataItem::Id);
    return found == history.end() ? nullptr : &*found;
}

bool BringsStory(const EventData& event, const StoryDataItem& story) {
    return story.StartParams.EventParams.EventType == event.Event && event.IsStoryItemValid(story) &&
           std::ranges::count(story.StartParams.WorldException, int(WorldManager::CurrentWorldName())) == 0;
}

}  // namespace

void StoryService::Start(SmartInvader& invader) const {
    // Unknown ids are only logged and stay in the save; `NextStory` passes over them.
    for (const int id : _save.Of(invader.OriginData().Sid).ActiveStories)
        if (!StoryOf(invader, id)) Log::Error("Not found active story:{}", id);
    ShowStory(invader);
}

const StoryDataItem* StoryService::NextStory(const SmartInvader& invader) const {
    for (const int id : _save.Of(invader.OriginData().Sid).ActiveStories)
        if (const StoryDataItem* story = StoryOf(invader, id)) return story;
    return nullptr;
}

void StoryService::HandleEvent(SmartInvader& invader, const EventData& event) const {
    for (const StoryDataItem& story : invader.OriginData().History) {
        if (!BringsStory(event, story) || !_save.Activate(invader.OriginData().Sid, story.Id)) continue;
        // Calls only if the new story is first in line: with story 5 waiting, adding 7 leaves 5
        // next and the running call untouched. Both pointers lead into the same `History`, so
        // comparing addresses is enough.
        if (NextStory(invader) == &story) ShowStory(invader);
    }
}

void StoryService::ShowStory(SmartInvader& invader) const {
    if (const StoryDataItem* story = NextStory(invader)) invader.CallThePlayer(story->Timeout);
}

void StoryService::OnStartViewStory(SmartInvader& invader) const {
    const StoryDataItem* story = NextStory(invader);
    Log::Info("SmartInvaderNotification click {}", story ? story->Id : 0);
    if (!story) return Log::Error("SaveData.ActiveStories is empty");
    SmartInvaderWindow::Params params;
    params.Story = *story;
    params.TellerSid = invader.OriginData().Sid;
    // Keeps ids instead of the character, who may have left before the story is viewed.
    params.OnStoryViewed = [self = Ref<const StoryService>(this), sid = params.TellerSid, id = story->Id] {
        if (self) self->OnStoryViewed(sid, id);
    };
    WindowManager::AddQueue<SmartInvaderWindow>(WindowPriority::High, std::move(params));
}

void StoryService::OnStoryViewed(int sid, int storyId) const {
    // Must come before `ShowStory`, which would otherwise find the same story again.
    _save.SetViewed(sid, storyId);
    if (SmartInvader* invader = SmartInvaderManager::Walking(sid)) ShowStory(*invader);
}
