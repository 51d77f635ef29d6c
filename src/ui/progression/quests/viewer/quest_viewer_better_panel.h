#pragma once
#include <vector>

#include "gamedata/pairs.h"
#include "ui/progression/quests/quest_list_parts.h"
#include "ui/progression/quests/viewer/quest_viewer_mission.h"

class Atlas;
class IconFieldPanel;
class QuestStateData;
struct QuestViewerTutorialParams;

/// The chosen quest in the quest viewer: who asks for it and in which words, the missions and the reward. Its sheet
/// grows with the missions.
class QuestViewerBetterPanel : public Component {
public:
    void InitialInitialize();
    /// Prepares the panel, which stays hidden until a quest is chosen.
    void Initialize(const Atlas* fittedAtlas);
    /// Shows a quest, or only its changes if it is shown already.
    void SetPanelView(int questId);
    void SetTutorial(const QuestViewerTutorialParams& params);
    void SetHelpArrowOnMission();
    void CleanUp() { _fingerTapTutorialDelay.Stop(); }
    static void Describe(Fields<QuestViewerBetterPanel>& f);

private:
    void ShowReward(const std::vector<ScriptableIntInt>& reward);
    void ReinitializePanel(const QuestStateData& quest);
    void SetPanelSize(int missions);
    /// Opens the bank: 0 for coins, 1 for bucks, 2 for food.
    void ChangeTabAction(int i);

    Ref<Image> _portrait, _buildRewardBs;
    Ref<Label> _dialogText, _rewardText, _titleText, _giverName;
    Ref<IconFieldPanel> _rewardPanel;
    Ref<Object> _buildingRewardPanel, _bottomGradient, _topGradient;
    QuestListParts _parts;
    Ref<QuestViewerMissionScroll> _scrollBase;
    Ref<RectTransform> _rewardRect, _headerRect;

    QuestViewerMissionScroll::Rows _missions;
    Ref<const Atlas> _fittedAtlas;
    RoutineHandle _fingerTapTutorialDelay;
    int _questId = 0;
};
