#pragma once
#include <optional>

#include "ui/framework/lists/item_pool.h"
#include "ui/framework/lists/scroll_controller.h"
#include "ui/progression/quests/bubbles/quest_bulb.h"

/// The current quests as a wheel of bubbles at the edge of the city ("parts/quests/bubbles_panel"). A tap on the middle
/// bubble opens the quest viewer, and holding a bubble tells its mission. No window has this wheel so far.
class QuestBubblesPanel : public Component {
public:
    void UpdateState(bool forceUpdate);
    void MoveButtonClick(bool isUp);

    // ---- called by the bubbles
    void BubbleDownEvent(QuestBulb& bubble);
    void BubleUpEvent(QuestBulb& bubble);
    void OnDragBubble(const PointerEvent& event);
    void OnDragEndBubble(const PointerEvent& event);

    static void Describe(Fields<QuestBubblesPanel>& f);

private:
    void Fill();
    void PlaceBubbles();
    void PositionChanges();
    void ShowAtItsHeight(QuestBulb& bubble) const;
    Routine Hold(Ref<QuestBulb> bubble);
    void Select(QuestBulb& bubble);
    /// Whether the bubbles turn like a wheel. Fewer than three stand still.
    bool IsWheel() const { return _controller.has_value(); }

    Ref<Label> _counter;
    ItemPool<QuestBulb> _bubbles;

    QuestBubblesService _service;
    std::optional<ScrollController> _controller;
    RoutineHandle _hold;
    float _itemSpace = 173;
    bool _isFilled = false, _isFourBubbles = false, _isMissionsShown = false;
};
