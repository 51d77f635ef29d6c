/*
 * Keeps two lists of story ids for each character, those still to tell and those heard. An id
 * enters the first once and moves to the second.
 */
#include "activities/stories/smart_invader_save_data.h"

#include <algorithm>

SmartInvaderSaveData& SmartInvaderSaveContainerUser::Entry(int sid) {
    const auto found = std::ranges::find(_smartInvaders, sid, &SmartInvaderSaveData::Id);
    return found != _smartInvaders.end() ? *found : _smartInvaders.emplace_back(SmartInvaderSaveData{.Id = sid});
}

bool SmartInvaderSaveContainerUser::Activate(int sid, int storyId) {
    SmartInvaderSaveData& entry = Entry(sid);
    if (std::ranges::count(entry.ActiveStories, storyId) || std::ranges::count(entry.ViewedStories, storyId))
        return false;
    entry.ActiveStories.push_back(storyId);
    SetDirty();
    return true;
}

void SmartInvaderSaveContainerUser::SetViewed(int sid, int storyId) {
    SmartInvaderSaveData& entry = Entry(sid);
    // An id that is not waiting is ignored, so a repeated report adds no duplicate.
    if (std::erase(entry.ActiveStories, storyId) == 0) return;
    entry.ViewedStories.push_back(storyId);
    SetDirty();
}
