/*
 * Fills a quest's card from its parameters and animates it between a folded and an open shape.
 * InitialInitialize stores the parameters, Initialize puts them into the controls and ends folded,
 * and CleanUp returns the rows and forgets the parameters. Taps, the list and the single window
 * all change the state through SetOn, which builds the matching sequence from ShapeFor and
 * TakeShape and then reports to the owner through OnToggled. The flag _isOn is the shared state:
 * it stops repeated toggles and ends the countdown.
 */
#include "ui/progression/quests/cards/quest_item.h"

#include "economy/audio/audio_manager.h"
#include "foundation/lifecycle/play_state.h"
#include "foundation/lookups/admin_data_helper.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/pictures.h"
#include "foundation/lookups/texts.h"
#include "server/time/unix_time.h"
#include "ui/framework/fields/slots.h"
#include "ui/framework/tips/tip_handler.h"
#include "ui/progression/quests/cards/requirement_field_element.h"

// ---- a reward

void UniversalItem::Initialize(const ScriptableIntInt& reward) {
    const bool isBuilding = AdminDataHelper::IsUnit(reward.Key);
    const Sprite* picture = isBuilding ? IconHelper::LoadSprite(reward.Key) : IconHelper::LoadIcon(reward.Key);
    ImagePointerHelper::TipInitialize(*_icon, reward.Key, picture);
    // A building goes without its amount only if its picture was found; otherwise the number still
    // shows.
    _amount->SetText(isBuilding && picture ? "" : std::to_string(reward.Value));
}

void UniversalItem::Describe(Fields<UniversalItem>& f) {
    f("icon", &UniversalItem::_icon);
    f("amount", &UniversalItem::_amount);
}

// ---- filling

void QuestItem::Initialize() {
    // A locked card takes no mission rows from the pool, so RowCount falls back to one, the room
    // for the lock line.
    if (_params.IsLock)
        _lockLine->Initialize(_params.ParentQuestName, _params.FindParentAction);
    else
        for (const MissionCard::Params& mission : _params.Missions) _missions.Take(mission.Id).Initialize(mission);
    FillSlots(_rewards, _params.RewardVisualizationData, &ScriptableIntInt::Key);
    _title->SetText(_params.TitleText);
    _description->SetText(_params.DescriptionText);
    _progress->SetText(_params.ProgressText);
    _rewardText->SetText(_params.RewardText);
    _buttonText->SetText(_params.ButtonText);
    _portrait->SetSprite(_params.PersonageSprite.Get());
    _portrait->SetGray(_params.IsLock);
    _lockImage->SetEnabled(_params.IsLock);
    _cross->GetObject().SetActive(_params.IsNeedCross);
    _blackout->SetAlpha(_params.IsNeedBlackoutOnStart ? 0.5f : 0);
    if (_dailyStages && _params.DailyParams) {
        _dailyStages->InitializeByDefault(_params.DailyParamsByDefault);
        _dailyStages->Initialize(*_params.DailyParams);
    }
    // Jumps straight to the end of folding, so a new card doesn't visibly shrink. The rows must be
    // taken by now, as Minimize hides those in use.
    Minimize().Complete();
}

void QuestItem::Reinitialize(const std::vector<MissionCard::Params>& missions) {
    // Rows are matched by position, not by mission id, so the new list must have the order of the
    // first filling. A locked card has no rows in use and stays as it is.
    for (std::size_t i = 0; i < std::min(missions.size(), _missions.InUse().size()); ++i)
        _missions.InUse()[i]->Initialize(missions[i]);
}

void QuestItem::CleanUp() {
    // The animations are stopped before the rows they move are returned to the pool.
    _sequence.Kill();
    _dimming.Kill();
    for (const Ref<MissionCard>& mission : _missions.InUse()) mission->CleanUp();
    _missions.ReturnAll();
    _lockLine->CleanUp();
    // Lets the next SetOn(true) through and makes a running CountToMidnight leave its loop.
    _isOn = false;
    _params = {};
}

void QuestItem::SetBlackout(bool isDimmed) {
    // Dimming has its own sequence, so that folding or unfolding, which kills _sequence, doesn't
    // cut it short.
    _dimming.Kill();
    _dimming.Append(isDimmed ? FadeTo(_blackout, 0.5f, 0.2f) : FadeTo(_blackout, 0, 0.05f));
}

// ---- opening and closing

void QuestItem::OnToggle() {
    // Blocks taps only: PlayOpenAnimation and PlayCloseAnimation call SetOn directly and still
    // work on such a card.
    if (_params.IsToggleInteractable) SetOn(!_isOn, 0);
}

void QuestItem::PlayAccentAnimation(float) {
    SetActive(true);
    SetOn(true, 0.15f);
}

void QuestItem::SetOn(bool isOn, float delay) {
    // Ignoring a state the card already has also ends the chain in which the list, told of one
    // card's opening, closes the others.
    if (isOn == _isOn || !PlayState::IsWorldLoaded()) return;
    // Set before OnToggled is called, because the list reads IsOn there to tell opening from
    // closing.
    _isOn = isOn;
    AudioManager::SfxPlayer.Play("Button2");
    // A fold still running would switch off the missions' parent at 0.1 s, even if the card has
    // been opened again by then.
    _sequence.Kill();
    _sequence = isOn ? Maximize() : Minimize();
    _sequence.Delay(delay).EndWith(*this);
    if (_params.OnToggled) _params.OnToggled(*this);
    if (isOn && Id() == DailyId && _remainingTime) Start(CountToMidnight());
}

Routine QuestItem::CountToMidnight() {
    // Nobody has to stop this: after the card folds, the next check, at most a second later, ends
    // the loop and the text is cleared.
    while (_isOn) {
        _remainingTime->SetText(PointerHelper::LoadLocale("flash:1496045454917") + " " +
                                CountedWords::TimeLeft(UnixTime::GetRemainingTimeProcess(UnixTime::FutureMidnight())));
        co_await Seconds(1);
    }
    _remainingTime->SetText("");
}

QuestItem::Shape QuestItem::ShapeFor(bool isOn) const {
    if (!isOn)
        return {.Duration = 0.2f,
                .Top = 0,
                .TitleSize = 60,
                .ToggleHeight = 210,
                .Content = {1130, 240},
                .Row = {1130, 240},
                .PortraitSize = {174, 210},
                .Portrait = {20, -12},
                .Title = {220, -12},
                .RewardSize = {600, 76},
                .Reward = {-62, -174}};
    // Only the open shape depends on the rows: with three, the content is 3 * 140 + 345 = 765 high
    // and its place in the list 805; with one, or a locked quest, 485 and 515.
    return {.Duration = 0.3f,
            .Top = 30,
            .TitleSize = 58,
            .ToggleHeight = 310,
            .Content = {1150, RowCount() * 140 + 345},
            .Row = {1150, GetMaximizedItemHeight()},
            .PortraitSize = {245, 300},
            .Portrait = {40, 12},
            .Title = {340, -12},
            .RewardSize = {780, 76},
            .Reward = {136, -250}};
}

Sequence QuestItem::TakeShape(const Shape& shape) {
    constexpr Vec2 Gap{0, 20};  // below each card
    TextStyle style = _title->Style();
    style.Size = shape.TitleSize;
    // Title size and toggle height change at once, even when SetOn delays the sequence; the rest
    // moves over the shape's duration.
    _title->SetStyle(style);
    _toggle->SetHeight(shape.ToggleHeight);
    const float time = shape.Duration;
    // The list lays out the card's parent, so its preferred size has to grow along with the card,
    // or the open card would cover the next one. Folded, that is 240 + 20 = 260 high.
    LayoutElement* row = GetObject().Parent()->Get<LayoutElement>();
    return Sequence()
        .Append(SizeTo(_content, shape.Content, time))
        .Join(MoveAnchoredTo(_content, OnlyY(-shape.Top), time))
        .Join(Change<&LayoutElement::Preferred, &LayoutElement::SetPreferred>(row, shape.Row + Gap, time))
        .Join(SizeTo(_portraitFrame, shape.PortraitSize, time))
        .Join(MoveAnchoredTo(_portraitFrame, shape.Portrait, time))
        .Join(MoveAnchoredTo(_title, shape.Title, time))
        .Join(SizeTo(_rewardBlock, shape.RewardSize, time))
        .Join(MoveAnchoredTo(_rewardBlock, shape.Reward, time));
}

Sequence QuestItem::Maximize() {
    // Folding leaves the rows' parent inactive, so it is switched on before the rows are shown.
    _missions.Parent().SetActive(true);
    _lockLine->SetVisibility(_params.IsLock);
    Sequence sequence = TakeShape(ShapeFor(true));
    // The lock and the cross fade in on every card, but Initialize has disabled them where they
    // aren't wanted.
    sequence.Insert(0, FadeTo(_lockImage, 1, 0.2f))
        .Insert(0, FadeTo(_progress, 0, 0.14f))
        .Insert(0, FadeTo(_cross, 1, 0.3f))
        .Insert(0, FadeTo(_maximizeButton, 0, 0.05f))
        .Insert(0.05f, FadeTo(_description, 1, 0.14f));
    float at = 0;
    // The time grows before it is used, so the rows appear one after another at 0.1, 0.2, 0.3 s
    // and so on.
    for (const Ref<MissionCard>& mission : _missions.InUse()) sequence.Insert(at += 0.1f, mission->Show());
    return sequence;
}

Sequence QuestItem::Minimize() {
    _lockLine->SetVisibility(false);
    Sequence sequence = TakeShape(ShapeFor(false));
    sequence.Insert(0, FadeTo(_lockImage, 0, 0.1f))
        .Insert(0.05f, FadeTo(_progress, 1, 0.4f))
        .Insert(0, FadeTo(_cross, 0, 0.2f))
        .Insert(0.05f, FadeTo(_maximizeButton, 1, 0.4f))
        .Insert(0, FadeTo(_description, 0, 0.05f))
        .CallAt(0.1f, [this] { _missions.Parent().SetActive(false); });
    for (const Ref<MissionCard>& mission : _missions.InUse()) sequence.Insert(0, mission->Hide());
    return sequence;
}

void QuestItem::Describe(Fields<QuestItem>& f) {
    using Q = QuestItem;
    f("content", &Q::_content);
    f("toggle", &Q::_toggle);
    f("portraitFrame", &Q::_portraitFrame);
    f("portrait", &Q::_portrait);
    f("rewardBlock", &Q::_rewardBlock);
    f("blackout", &Q::_blackout);
    f("lock", &Q::_lockImage);
    f("cross", &Q::_cross);
    f("title", &Q::_title);
    f("description", &Q::_description);
    f("progress", &Q::_progress);
    f("rewardText", &Q::_rewardText);
    f("buttonText", &Q::_buttonText);
    f("maximizeButton", &Q::_maximizeButton);
    f("rewards", &Q::_rewards);
    f("missions", &Q::_missions);
    f("lockLine", &Q::_lockLine);
    f("dailyStages", &Q::_dailyStages);
    f("remainingTime", &Q::_remainingTime);
    f.Method("OnToggle", &Q::OnToggle);
}
