/*
 * Shows one calendar day in one of three looks, chosen from `Today` and `Collected`: a shaking
 * box, a gift to come, or a tick. A change of look goes through `Initialize`, which also ends the
 * shake that `_seq` loops.
 */
#include "ui/progression/bonuses/day_item.h"

#include "engine/ui/label.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/tips/tip_handler.h"

void DayItem::Initialize(const Params& params) {
    // Stored first, because `GetSid` and `IsUnit` below read it.
    _params = params;
    _seq.Kill();
    _dayText->SetText(std::to_string(params.Day));
    _countText->SetText(ObjectExtensions::Times(params.Reward.Value));
    ImagePointerHelper::TipInitialize(*_icon, GetSid(), params.RewardIcon.Get());

    const bool isWrapped = params.Today && !params.Collected, isToCome = !params.Today && !params.Collected;
    _check->SetActive(params.Collected);
    _box->GetObject().SetActive(isWrapped);
    _boxGlow->SetActive(isWrapped);
    _gradient->SetActive(!isWrapped);
    _countText->GetObject().SetActive(isToCome && !IsUnit());
    // A collected unit keeps its picture beside the tick; any other collected gift leaves the tick
    // alone.
    _icon->GetObject().SetActive(isToCome || (params.Collected && IsUnit()));
    if (isWrapped) ShakeBox();
}

void DayItem::ShakeBox() {
    constexpr float Pause = 1;
    const Punch punch{_vibrato, _elasticity};
    // The box and its glow get the same tweens at the same times, so they move as one. Both start
    // from the rest pose, whatever an earlier loop left.
    for (Object* part : {&_box->GetObject(), _boxGlow.Get()}) {
        part->SetRotation(0);
        part->SetScale(1);
        // With a duration of 4, the turn runs from second 1 to 5 and the swelling from 5 to 9;
        // then the loop starts over with the pause.
        _seq.Insert(Pause, PunchRotation(part, 8, _rotationDuration, punch));
        _seq.Insert(Pause + _rotationDuration, PunchScale(part, Vec2(0.2f), _rotationDuration, punch));
    }
    _seq.Loop();
}

void DayItem::RunAnimation() {
    // `Collected` alone unwraps the day, so `Today` can stay as it is.
    Params taken = _params;
    taken.Collected = true;
    Initialize(taken);
}

bool DayItem::IsUnit() const {
    return AdminDataHelper::IsUnit(GetSid());
}

void DayItem::Describe(Fields<DayItem>& f) {
    f("dayText", &DayItem::_dayText);
    f("countText", &DayItem::_countText);
    f("icon", &DayItem::_icon);
    f("box", &DayItem::_box);
    f("check", &DayItem::_check);
    f("boxGlow", &DayItem::_boxGlow);
    f("gradient", &DayItem::_gradient);
    f("rotationDuration", &DayItem::_rotationDuration);
    f("vibrato", &DayItem::_vibrato);
    f("elasticity", &DayItem::_elasticity);
}
