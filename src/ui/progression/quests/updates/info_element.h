#pragma once
#include <functional>
#include <string>
#include <vector>

#include "ui/framework/elements/text_look.h"

enum class InfoElementState { DifficultLevel, LockState, RemaingTime, TimeCounter, Recomandation };
enum class StarColorType { Golden, Blue };

struct UpdateInfoElementData {
    ::InfoElementState InfoElementState = ::InfoElementState::DifficultLevel;
    int StarsAmount = 0;
    StarColorType ColorType = StarColorType::Golden;
    std::string ProgressText, RemainingTimeText, RemainingTimeProgressText, LockText;
    std::function<std::string()> GetRemaingTimeText;
};

/// The line on an update's card: how many of its quests are done, that it is locked, or how long it lasts.
class InfoElement : public Component {
public:
    void Initialize(const UpdateInfoElementData& data);
    void SetColorCorrection(Color backdrop, const TextLook& text);
    void CleanUp() { _counter.Stop(); }
    static void Describe(Fields<InfoElement>& f);

protected:
    void OnDestroy() override { CleanUp(); }

private:
    static Routine Count(Ref<Label> label, std::function<std::string()> text);

    Ref<Label> _text;
    Ref<Image> _imageBackdropGradient;
    Ref<Object> _starRow, _lock;
    std::vector<Ref<Image>> _stars;
    std::vector<Color> _starColors;  // in the order of `StarColorType`
    RoutineHandle _counter;
};
