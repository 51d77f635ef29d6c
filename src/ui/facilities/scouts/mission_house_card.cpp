/*
 * Shows one scout's card according to the state that the scouts' service reports, and folds it in
 * and out. `ShowState` is the centre: it runs at `Initialize`, at each fold, and when the
 * countdown ends, and it chooses which parts are visible and filled. The handlers for starting,
 * finding and collecting work only on an unfolded card. Starting and collecting fold it again
 * through `OnClick`, which also redraws it for the scout's new state.
 */
#include "ui/facilities/scouts/mission_house_card.h"

#include "activities/mission_house_manager.h"
#include "engine/ui/canvases.h"
#include "foundation/lookups/texts.h"
#include "progression/search_system.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/facilities/scouts/mission_house_require_field.h"
#include "ui/framework/elements/countdown.h"
#include "ui/framework/rewards/ui_reward_fx_system.h"
#include "ui/framework/windows/closer_of_window.h"

namespace {
MissionHouseScoutsService& ScoutsOfCards() {
    return MissionHouseManager::MissionHouseScoutsService();
}
}  // namespace

void MissionHouseCard::Describe(Fields<MissionHouseCard>& f) {
    using C = MissionHouseCard;
    f("picture", &C::_cardImage);
    f("scoutName", &C::_scoutName);
    f("timer", &C::_timer);
    f("timerField", &C::_timerField);
    f("pendingTimer", &C::_pendingTimer);
    f("requirements", &C::_requirementsObj);
    f("pending", &C::_pendingObj);
    f("reward", &C::_rewardObj);
    f("chest", &C::_chestImage);
    f("arrow", &C::_arrow);
    f("requireFields", &C::_requireFields);
    f("rewardFields", &C::_rewardFields);
    f.Method("OnClick", &C::OnClick);
    f.Method("OnScoutStartButtonClick", &C::OnScoutStartButtonClick);
    f.Method("OnFindScoutButtonClick", &C::OnFindScoutButtonClick);
    f.Method("OnCollectRewardButtonClick", &C::OnCollectRewardButtonClick);
    f.Method("OnInfoButtonClick", &C::OnInfoButtonClick);
}

void MissionHouseCard::Initialize(Params params) {
    _params = std::move(params);
    // Whatever the card showed before, it starts folded and without motion.
    _isCardViewOpen = false;
    Get<RectTransform>()->SetWidth(ViewSize);
    _arrow->SetRotation(0);
    _cardImage->SetSprite(_params.Picture);
    ShowState();
}

void MissionHouseCard::CleanUp() {
    // The countdown calls `ShowState` on this card, so it has to stop when the card is put away.
    _sequence.Kill();
    _timer->Stop();
    _pendingTimer->Stop();
}

// ---- what the card shows

void MissionHouseCard::ShowState() {
    const ScoutState state = ScoutsOfCards().StateOf(_params.Scout);
    _requirementsObj->SetActive(state == ScoutState::Inactive);
    _pendingObj->SetActive(state == ScoutState::InProgress);
    _rewardObj->SetActive(state == ScoutState::ReadyForPickUp);
    _chestImage->SetActive(state == ScoutState::ReadyForPickUp);
    // Hides this countdown while the card of a scout who is out is unfolded: an unfolded card has another countdown at
    // its side.
    _timerField->SetActive(state == ScoutState::Inactive || (state == ScoutState::InProgress && !_isCardViewOpen));
    // The scout's title is only the default: a ready card, and a folded card of a scout who is
    // out, replace it below.
    _scoutName->SetText(PointerHelper::LoadTitle(Design().Sid));

    // A scout without a save is shown as inactive. The other two states need the save, for its end
    // time or its reward.
    const MissionHouseScoutSave* scout = ScoutsOfCards().Find(_params.Scout);
    if (!scout) return SetAsInactive();
    state == ScoutState::InProgress ? SetAsInProgress(*scout) : SetAsReady(*scout);
}

void MissionHouseCard::SetAsInactive() {
    _timer->Show(Design().Time);
    _requireFields.ReturnAll();
    for (const ScriptableIntInt& requirement : Design().Requirements)
        _requireFields.Take(requirement.Key).Initialize(requirement);
}

void MissionHouseCard::SetAsInProgress(const MissionHouseScoutSave& scout) {
    if (!_isCardViewOpen) _scoutName->SetText(PointerHelper::LoadLocale("flash:1597052856"));
    _pendingTimer->Run(scout.EndTime);
    // Both countdowns run to the same end, but only this one calls back, so the card is redrawn
    // once.
    _timer->Run(scout.EndTime, [this] { ShowState(); });
}

void MissionHouseCard::SetAsReady(const MissionHouseScoutSave& scout) {
    _scoutName->SetText(PointerHelper::LoadLocale("flash:1597140026"));
    _rewardFields.ReturnAll();
    for (const auto& [sid, amount] : scout.Reward) _rewardFields.Take(sid).Initialize(sid, std::to_string(amount));
}

// ---- folding

void MissionHouseCard::OnClick() {
    constexpr float Seconds = 0.5f;
    _isCardViewOpen = !_isCardViewOpen;
    const float width = _isCardViewOpen ? OpenViewSize : ViewSize;
    // Spreads the hidden part over the growth. From 470 to 1025 the card grows by 555; if 300
    // would be hidden, the list moves 300 / 555, about 0.54, for each unit, and so 300 in all. The
    // test of the width keeps the divisor above zero. Folding uses the same ratio, so the list
    // moves back.
    if (_isCardViewOpen && _params.HiddenWidth && Width() < width)
        _scrollByWidth = _params.HiddenWidth() / (width - Width());
    _sequence.Kill();
    _sequence
        .Append(
            Change<&MissionHouseCard::Width, &MissionHouseCard::SetWidth>(this, width, Seconds).Ease(Ease::OutCubic))
        .Join(RotateTo(_arrow, _isCardViewOpen ? 180 : 0, Seconds / 2));
    // Comes after the flag has changed, since the timer and the title depend on it.
    ShowState();
}

float MissionHouseCard::Width() const {
    return Get<RectTransform>()->Size().x;
}

void MissionHouseCard::SetWidth(float width) {
    // Taken before the width changes, as it is the difference to the old one. A step from 470 to
    // 500 at 0.54 moves the list by 16.2; a shrinking card gives a negative way.
    const float way = (width - Width()) * _scrollByWidth;
    Get<RectTransform>()->SetWidth(width);
    Get<RectTransform>()->MarkForLayout();
    if (!_params.OnScrollMoveToLeft) return;
    Canvases::Get().Arrange();  // or the list, which is still too short, would glide back
    _params.OnScrollMoveToLeft(way);
}

// ---- the card's buttons; a card that is folding takes no taps, or a double tap would meet the next button

void MissionHouseCard::OnScoutStartButtonClick() {
    if (!_isCardViewOpen || ScoutsOfCards().StateOf(_params.Scout) != ScoutState::Inactive) return;
    PurchasingWindow::Params request;
    request.Requirements = Design().Requirements;
    request.OnSearch = CloserOfWindow(*this);
    request.TransactionContext.Target = _params.AdminItem->sId;
    // When something is missing, the purchase window opens and this tap ends here. The request has
    // no `OnCompleted`, so after buying the player has to tap the start button again.
    if (!PurchasingWindow::CheckStock(std::move(request))) return;
    if (!ScoutsOfCards().SendScout(_params.Scout, *_params.AdminItem)) return;
    // The card is known to be open here, so this folds it and shows the scout as sent.
    OnClick();
    if (_params.UnitStartJob) _params.UnitStartJob();
}

void MissionHouseCard::OnFindScoutButtonClick() {
    if (!_isCardViewOpen) return;
    SearchSystem::SearchByMissionHouseEntity(Design().Sid);
    CloserOfWindow (*this)();
}

void MissionHouseCard::OnCollectRewardButtonClick() {
    if (!_isCardViewOpen || !ScoutsOfCards().PickUpScout(_params.Scout, false)) return;
    // The icons are gathered before `OnClick` redraws the card, while the reward fields still
    // stand for what was picked up.
    std::vector<RewardFX::Params> flights;
    for (const auto& field : _rewardFields.InUse())
        flights.push_back(UiRewardV2FxSystem::GetParamsFromIcon(field->GetSid(), field->GetImage(), true));
    UiRewardV2FxSystem::Play(std::move(flights), CloserOfWindow(*this));
    OnClick();
}

void MissionHouseCard::OnInfoButtonClick() {
    // Called without a test, unlike `UnitStartJob`, so whoever fills `Params` has to set it.
    _params.OpenScoutInfoPanel();
}
