#pragma once
#include "engine/motion/sequence.h"
#include "ui/framework/elements/text_look.h"

class IconQuestReward;
struct TimeBonusItem;

/// One of the day's gifts, under the time that the player waits for it.
class TimeBonusCell : public Component {
public:
    enum class Stage { Taken, Current, Coming };

    void Initialize(const TimeBonusItem& gift);
    void SetStage(Stage stage);
    /// Shows the countdown to the current gift; at 0, the words that ask to take it.
    void ShowTimeLeft(int seconds);
    void LetGiftFly() const;
    /// Animates the check mark.
    Sequence PlayTaking();

    static void Describe(Fields<TimeBonusCell>& f);

private:
    Ref<IconQuestReward> _reward;
    Ref<Label> _timeText;
    Ref<Image> _check, _title, _getReward;
    Ref<Object> _activeBack, _timer;
    TextLook _activeFont, _inactiveFont;
};
