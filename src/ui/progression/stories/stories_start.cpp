/*
 * Registers the storytellers' bubble and window as component types, and adds a question that
 * describes one storyteller as JSON.
 */
#include "ui/progression/stories/stories_start.h"

#include <nlohmann/json.hpp>

#include "activities/smart_invader_manager.h"
#include "activities/stories/smart_invader.h"
#include "engine/app/operations.h"
#include "engine/motion/animator.h"
#include "ui/progression/stories/smart_invader_window.h"

namespace {
// The first word is the storyteller's SID. With nobody walking `teller` is null, so `walks`,
// `bubble` and `waves` are all false, but the active and viewed stories are still listed.
Json SeenOfStoryteller(const Words& words) {
    const SmartInvaderSaveData& stories = SmartInvaderManager::StoriesOf(words.Int(0));
    const SmartInvader* teller = SmartInvaderManager::Walking(words.Int(0));
    return {{"walks", teller != nullptr},
            {"bubble", teller && teller->HasBubble()},
            {"waves", teller && teller->Animator->State().ends_with("_waving")},
            {"active", stories.ActiveStories},
            {"viewed", stories.ViewedStories}};
}
}  // namespace

void StartStories() {
    ComponentTypes::Get().Register<SmartInvaderNotification>();
    ComponentTypes::Get().Register<SmartInvaderWindow>();
    Operations::Get().AddQuestion("stories SID", SeenOfStoryteller);
}
