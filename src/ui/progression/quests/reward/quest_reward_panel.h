/*
 * Holds all the state of one reward showing, from the loaded data to the payment callback. The
 * calls go in the order `LoadDependency`, `Initialize`, button action, `CleanUp`, and the panel
 * can then start over.
 */
#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/progression/quests/reward/quest_reward_service.h"

class Button;

/// The quest reward window's content: who asked for the quest, the card of rewards, and their flight to the counters.
class QuestRewardPanel : public Component {
public:
    Routine LoadDependency(QuestRewardData data, std::string assetKey);
    void Initialize(std::function<void()> getRewardCallback);
    void CleanUp();
    void GetRewardButtonAction();
    static void Describe(Fields<QuestRewardPanel>& f);

private:
    void AppendEntrance();
    void AppendRewards();
    void AppendButton();
    void FlyCopiesOf(const IconQuestReward& slot) const;

    Ref<Label> _messageText, _buttonText, _titleText;
    Ref<Image> _personageImage;
    // Their number limits how many rewards are shown.
    std::vector<Ref<IconQuestReward>> _iconsRewards;
    Ref<Button> _getRewardButton;
    Ref<Object> _buttonsRect, _contentPanel, _particles;
    std::string _rewardFlyItem;
    Ref<CanvasGroup> _backCanvasGroup, _contentCanvasGroup;

    QuestRewardData _params;
    // Empty once it has been called.
    std::function<void()> _getRewardCallback;
    // Members, so that `CleanUp` can complete an entrance or a collection that is still running.
    Sequence _showing, _collecting;
    bool _rewardGot = false;
};
