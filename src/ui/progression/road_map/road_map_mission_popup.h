#pragma once
#include <vector>

#include "engine/scene/object.h"
#include "ui/framework/lists/item_pool.h"

class Label;
class ScrollView;
struct RoadMapMission;

/// One mission in a stage's list: what to do, and a tick once it is done.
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
    /// For each corner of the card, clockwise from the upper left: its pointer, and the place that the pointer points
    /// at.
    std::vector<Ref<Object>> _triangleImages, _focusRect;
};
