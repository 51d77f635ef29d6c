#pragma once
#include <vector>

#include "engine/scene/object.h"
#include "ui/framework/lists/item_pool.h"

class Label;
class ScrollView;
struct RoadMapMission;

/// One line of a stage's list: what to do, and a tick once it is reached.
class RoadMapMissionHandle : public Component {
public:
    void Initialize(int stageId, const RoadMapMission& mission);
    static void Describe(Fields<RoadMapMissionHandle>& f);

private:
    Ref<Object> _tickImage;
    Ref<Label> _missionText;
};

/// The missions of one stage, on a card that points at the stage from the side with more room.
class RoadMapMissionPopup : public Component {
public:
    void Initialize(int stageId, Vec2 stagePosition, bool stageOnTop);
    void Hide();
    static void Describe(Fields<RoadMapMissionPopup>& f);

private:
    void PointAt(Vec2 stagePosition, bool stageOnTop);

    ItemPool<RoadMapMissionHandle> _missions;
    Ref<Label> _missionsTitle;
    Ref<ScrollView> _scroll;
    /// By the card's corners, clockwise from the upper left: the pointer, and the place that it points at.
    std::vector<Ref<Object>> _triangleImages, _focusRect;
};
