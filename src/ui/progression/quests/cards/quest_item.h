#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <vector>

#include "gamedata/pairs.h"
#include "ui/framework/lists/base_scroll_item.h"
#include "ui/framework/lists/item_pool.h"
#include "ui/progression/quests/cards/mission_card.h"
#include "ui/progression/quests/cards/quest_daily_stages.h"

class QuestItem;
class RequirementFieldElement;

/// One reward on a quest's card: a material with its amount, or the picture of a building.
class UniversalItem : public Component {
public:
    void Initialize(const ScriptableIntInt& reward);
    static void Describe(Fields<UniversalItem>& f);

private:
    Ref<Image> _icon;
    Ref<Label> _amount;
};

struct QuestItemParams {
    int Id = 0;
    std::string TitleText, DescriptionText, ProgressText, RewardText, ButtonText;
    std::string ParentQuestName;  // shown by a locked quest in place of its missions
    std::vector<MissionCard::Params> Missions;
    std::vector<ScriptableIntInt> RewardVisualizationData;
    Ref<const Sprite> PersonageSprite;
    std::optional<QuestDailyStages::Params> DailyParams;
    QuestDailyStages::ParamsByDefault DailyParamsByDefault;
    bool IsLock = false, IsToggleInteractable = true, IsNeedCross = true, IsNeedBlackoutOnStart = false;

    // ---- set by the list
    std::function<void(QuestItem&)> OnToggled;
    std::function<void()> FindParentAction;

    int What() const { return Id; }
};

/// A quest as a card, which a tap unfolds to its missions.
class QuestItem : public IScrollItem<QuestItemParams> {
public:
    using Params = QuestItemParams;
    static constexpr int DailyId = -1;  // id of a card that counts down to midnight

    void InitialInitialize(const Params& params) override { _params = params; }
    void Initialize() override;
    void Reinitialize(const std::vector<MissionCard::Params>& missions);
    void CleanUp() override;
    void PlayAccentAnimation(float delay) override;

    int Id() const { return _params.Id; }
    bool IsOn() const { return _isOn; }
    void PlayOpenAnimation() { SetOn(true, 0); }
    void PlayCloseAnimation() { SetOn(false, 0); }
    void SetBlackout(bool isDimmed);
    int GetMaximizedItemHeight() const { return RowCount() * 145 + 370; }

    static void Describe(Fields<QuestItem>& f);

private:
    /// Where the parts of the quest's card stand while it is folded, or open.
    struct Shape {
        float Duration, Top, TitleSize, ToggleHeight;
        Vec2 Content, Row, PortraitSize, Portrait, Title, RewardSize, Reward;
    };
    Shape ShapeFor(bool isOn) const;
    /// The number of rows on the open card. A locked quest has one row, for the quest that must come first.
    int RowCount() const { return std::max(int(_missions.InUse().size()), 1); }
    void OnToggle();
    void SetOn(bool isOn, float delay);
    Sequence TakeShape(const Shape& shape);
    Sequence Maximize();
    Sequence Minimize();
    Routine CountToMidnight();

    Ref<RectTransform> _content, _toggle, _portraitFrame, _rewardBlock;
    Ref<Image> _portrait, _blackout, _lockImage, _cross;
    Ref<Label> _title, _description, _progress, _rewardText, _buttonText;
    Ref<CanvasGroup> _maximizeButton;
    std::vector<Ref<UniversalItem>> _rewards;
    ItemPool<MissionCard> _missions;
    Ref<RequirementFieldElement> _lockLine;
    Ref<QuestDailyStages> _dailyStages;  // only the template of a daily card has this and `_remainingTime`
    Ref<Label> _remainingTime;

    Params _params;
    Sequence _sequence, _dimming;
    bool _isOn = false;
};
