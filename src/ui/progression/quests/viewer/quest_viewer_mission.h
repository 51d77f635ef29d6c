#pragma once
#include "ui/framework/lists/base_scroll_item.h"

class Image;
class Label;
class MissionStateData;
class ProgressBar;

struct QuestViewerMissionParams {
    int QuestId = 0, MissionId = 0;
    int What() const { return QuestId * 1000 + MissionId; }
};

/// One mission in the quest viewer: what to do, how far it has come, and "Find" or a check mark.
class QuestViewerMission : public IScrollItem<QuestViewerMissionParams> {
public:
    using Params = QuestViewerMissionParams;
    void InitialInitialize(const Params& params) override;
    void CleanUp() override { LeaveRoomForArrow(0); }

    int MissionId() const { return _params.MissionId; }
    bool IsDone() const { return _check->IsActiveSelf(); }
    RectTransform& SearchButton() const { return *_searchButton; }
    /// Points an arrow at the "Find" button, and makes room for the arrow in the mission's text.
    void PointAtSearch();
    static void Describe(Fields<QuestViewerMission>& f);

private:
    /// The mission's state; null when another save has taken the mission away.
    const MissionStateData* Mission() const;
    void LeaveRoomForArrow(float width);
    void ShowProgress();
    void OnSearch();
    void OnSkipButtonAction();

    Ref<Label> _counter, _description;
    Ref<ProgressBar> _bar;
    Ref<Image> _icon;
    Ref<RectTransform> _searchButton;
    Ref<Object> _check, _skipButton;
    Params _params;
    float _arrowRoom = 0;
};

enum class QuestViewerMissionState { Default };
class QuestViewerMissionScroll
    : public BaseScrollItem<QuestViewerMission, QuestViewerMissionParams, QuestViewerMissionState> {};
