#pragma once

class EventData;

/// Starts the cut scenes whose row in the design data names an event. The quests hand over every event after counting
/// it.
namespace CutSceneEventListener {
void HandleEvent(const EventData& event);
}  // namespace CutSceneEventListener
