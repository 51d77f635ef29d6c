#pragma once

class EventData;

/// Starts the scenes whose row in the design data names an event. The quests hand it every event after their own turn.
namespace CutSceneEventListener {
void HandleEvent(const EventData& event);
}  // namespace CutSceneEventListener
