/*
 * Shows a calendar of numbered days, in which the player checks in with a button to reach a prize.
 * The marks are taken once, in the order of the days, and ShowDays relies on that order when it
 * gives each its state from UserManager::CalendarCountdown. MarkingButtonAction checks in, redraws
 * the days and then animates the mark of the day that was current before. OnTick redraws an open
 * calendar when a check-in becomes due.
 */
#include "ui/main/navigation/gifts/calendar_panel.h"

#include "economy/account/user_manager.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "server/time/timer.h"
#include "ui/framework/elements/text_look.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/main/navigation/gifts/calendar_service.h"

// ---- a day

void CalendarMarkItem::Describe(Fields<CalendarMarkItem>& f) {
    using C = CalendarMarkItem;
    f("highlighted", &C::_canvasGroupHighlighted);
    f("default", &C::_canvasGroupDefault);
    f("back", &C::_imageBack);
    f("check", &C::_checkMark);
    f("day", &C::_textMeshDay);
    f("shine", &C::_shine);
}

void CalendarMarkItem::InitialInitialize(int day) {
    GetObject().Name = fmt::format("day{}", day);
    _textMeshDay->SetText(std::to_string(day));
}

void CalendarMarkItem::Initialize(State state) {
    constexpr Color Pale{0.662f, 0.858f, 1}, Deep{0.356f, 0.568f, 0.717f}, Ink{0.109f, 0.309f, 0.431f};
    const bool isLit = state == State::Highlight, isChecked = state == State::Checked;
    // Ends an animation that is still running, so that it cannot go on changing the mark after the
    // new state is set.
    _sequence.Complete();
    _imageBack->SetColor(isLit ? Deep : Pale);
    (isChecked ? TextLook{.Fill = Ink} : TextLook{.Edge = Ink}).ApplyTo(*_textMeshDay);
    // The bool becomes an alpha of 1 or 0. The default look is full only for days to come; it is
    // at half strength under the highlight and on checked days, which also shrink to 0.9.
    _canvasGroupHighlighted->SetAlpha(isLit);
    _canvasGroupDefault->SetAlpha(state == State::Default ? 1 : 0.5f);
    _canvasGroupDefault->GetObject().SetScale(isChecked ? 0.9f : 1);
    _textMeshDay->GetObject().SetScale(isChecked ? 0.9f : 1);
    _checkMark->GetObject().SetActive(isChecked);
    _shine->SetActive(false);
}

// Expects a mark that Initialize has already set to Checked, since the check mark is not activated
// here. It fills from 0 to 1 while the punch, half as long, starts together with it.
void CalendarMarkItem::SetSequence() {
    _shine->SetActive(true);
    _checkMark->SetFill(0);
    _sequence = Sequence()
                    .Append(Change<&Image::Fill, &Image::SetFill>(_checkMark, 1, 1.2f))
                    .Join(PunchScale(_checkMark, Vec2(0.2f), 0.6f, {.Vibrato = 1, .Elasticity = 0}));
}

// ---- the prize

void CalendarRepresentation::Describe(Fields<CalendarRepresentation>& f) {
    f("picture", &CalendarRepresentation::_imageBeautyShot);
    f("title", &CalendarRepresentation::_title);
}

void CalendarRepresentation::InitialInitialize(int sid) {
    // Sid 0 stands for no prize: it gives no sprite and an empty title.
    ImagePointerHelper::TipInitialize(*_imageBeautyShot, sid, sid ? IconHelper::LoadSprite(sid) : nullptr);
    _title->SetText(sid ? PointerHelper::LoadTitle(sid) : "");
}

// ---- the section

void CalendarPanel::Describe(Fields<CalendarPanel>& f) {
    using C = CalendarPanel;
    f.Base<NavigationPanel>();
    f("items", &C::_items);
    f("prize", &C::_representation);
    f("button", &C::_gameObjectButton);
    f("buttonText", &C::_textButton);
    f("bottomText", &C::_bottomText);
    f("headerImage", &C::_headerImage);
    f.Method("MarkingButtonAction", &C::MarkingButtonAction);
}

void CalendarPanel::InitialInitialize() {
    for (int day = 1; day <= CalendarService::DaysCount; ++day) _items.Take(day).InitialInitialize(day);
    // The ticks do not depend on the panel being open, so OnTick checks that itself.
    Timer::OnTick().Subscribe(this, [this] { OnTick(); });
}

void CalendarPanel::Initialize() {
    const bool isLastDay = UserManager::CalendarCountdown() == CalendarService::DaysCount;
    _representation->InitialInitialize(CalendarService::RewardId());
    _textButton->SetText(PointerHelper::LoadLocale(isLastDay ? "flash:1504614197776" : "flash:1561625120"));
    ShowDays();
    NavigationPanel::Initialize();
}

CalendarMarkItem::State CalendarPanel::GetCurrent(int current, int day) {
    using enum CalendarMarkItem::State;
    // With 3 as the current day, days 1 and 2 are checked, 3 is highlighted and later ones are
    // default. With 0, all are default.
    return current == day ? Highlight : current < day ? Default : Checked;
}

void CalendarPanel::ShowDays() {
    int day = 0;
    for (const auto& mark : _items.InUse()) mark->Initialize(GetCurrent(UserManager::CalendarCountdown(), ++day));
    const bool isDue = CalendarService::InteractEnabled();
    _gameObjectButton->SetActive(isDue);
    // The button and this text never show together, and both are hidden once the calendar has
    // ended.
    _bottomText->SetActive(!isDue && CalendarService::IsRunning());  // "until tomorrow" is untrue on the last day
}

/// Refreshes the calendar when midnight comes while the player looks at it.
void CalendarPanel::OnTick() {
    // A visible button means that the due check-in is shown already, so the redraw happens once
    // and not at each tick.
    if (!IsOpen() || !IsHubInUse() || _gameObjectButton->IsActiveSelf() || !CalendarService::InteractEnabled()) return;
    ShowDays();
    Reinitialize();
}

void CalendarPanel::MarkingButtonAction() {
    // Read before CheckIn, which may move the countdown. If it goes from 3 to 4, ShowDays checks
    // day 3, and its mark at index 2 is animated. A countdown of 0 has no mark, hence the test
    // below.
    const int day = UserManager::CalendarCountdown();
    if (!CalendarService::CheckIn()) return;
    ShowDays();
    if (day > 0) _items.InUse()[std::size_t(day - 1)]->SetSequence();
    // No longer running after a successful check-in means that this was the last one, so the
    // effect starts from the prize's picture.
    if (!CalendarService::IsRunning()) UiRewardV2FxSystem::Play(0, _representation->GetImage(), true);
    Reinitialize();
}
