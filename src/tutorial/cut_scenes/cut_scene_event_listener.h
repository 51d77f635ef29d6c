#pragma once

class EventData;

/// Starts the cut scenes whose row in the design data names an event. The quests hand over every event after they have
/// counted it themselves.
namespace CutSceneEventListener {
void HandleEvent(const EventData& event);
}  // namespace CutSceneEventListener
