#include "services/settings/rating/rate_us_panel.h"

#include "economy/account/user_manager.h"
#include "economy/events/event_listener.h"
#include "economy/events/event_records.h"
#include "engine/store/store.h"
#include "server/configuration/app_config_root.h"
#include "services/settings/rate_us_window.h"
#include "services/support/support_window.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/framework/windows/window_manager_helper.h"

namespace {
constexpr int BestRating = 5, NoRating = 0;
constexpr float WaitingButtonAlpha = 0.45f;

void PublishRating(int stars) {
    EventListener::OnDataUpdate(SimpleEventData(EventType::RateUs, stars));
}

/// Stores and reports the stars that the player has given. For the best rating it also opens the app store, and returns
/// true.
bool SendFeedback(int stars) {
    UserManager::RateUs().SetStars(stars);
    PublishRating(stars);
    if (stars < BestRating) return false;
    WindowManagerHelper::OpenAddress(AppConfigRoot::Get().GetMarketUrl());
    return true;
}

Tween PunchStar(TweenObject star, float seconds) {
    return PunchScale(star, {0.1f, 0.1f}, seconds, {.Vibrato = 0, .Elasticity = 0});
}
}  // namespace

void RateUsPanel::SetParams(const RateUsWindowParams& params) {
    _isWindowWasShown = params.IsWindowWasShown;
    _userClickedAction = params.UserClickedAction;
}

void RateUsPanel::Initialize() {
    ResetPanel();
    _dontRemindButton->SetActive(_isWindowWasShown);
    Store::Get().SetInt("isShownEarlier", 1);
}

void RateUsPanel::ResetPanel() {
    _sequence.Complete();
    _currentStar = 0;
    for (const Star& star : _stars) star.Filling->SetAlpha(0);
    _starsGroup->SetAlpha(1);
    _starsGroup->GetObject().SetActive(true);
    _sendFeedbackButton->SetAlpha(WaitingButtonAlpha);
    _sendFeedbackButton->GetObject().SetActive(true);
    _feedbackText->GetObject().SetActive(false);
    _okButton->SetActive(false);
}

// ---- the stars

void RateUsPanel::OnStarButton(int indexStar) {
    constexpr float StarTime = 0.2f, ButtonTime = 0.5f;
    if (_okButton->IsActiveSelf()) return;  // the rating is given, and the stars are fading
    _sequence.Complete();
    const auto turn = [&](int index, float alpha) {
        const Star& star = _stars.at(std::size_t(index));
        _sequence.Append(PunchStar(star.Outline, StarTime)).Join(FadeTo(star.Filling, alpha, StarTime));
    };
    for (int i = _currentStar; i < indexStar; ++i) turn(i, 1);
    for (int i = _currentStar - 1; i >= indexStar; --i) turn(i, 0);
    if (_currentStar == 0) _sequence.Append(FadeTo(_sendFeedbackButton, 1, ButtonTime));
    _currentStar = indexStar;
}

void RateUsPanel::PointAtStars() {
    constexpr float StarTime = 0.15f;
    _sequence.Complete();
    for (const Star& star : _stars) _sequence.Append(PunchStar(star.Outline, StarTime));
}

// ---- the answers

void RateUsPanel::OnSendFeddbackButton() {
    _dontRemindButton->SetActive(false);
    if (_currentStar == 0) return PointAtStars();
    if (_userClickedAction) _userClickedAction();
    SendFeedback(_currentStar) ? Close() : ShowApology();
}

void RateUsPanel::ShowApology() {
    constexpr float FadeTime = 0.5f;
    _sequence.Complete();
    _sendFeedbackButton->GetObject().SetActive(false);
    _okButton->SetActive(true);
    _feedbackText->SetAlpha(0);
    _feedbackText->GetObject().SetActive(true);
    _sequence.Append(FadeTo(_starsGroup, 0, FadeTime))
        .Call([this] { _starsGroup->GetObject().SetActive(false); })
        .Append(FadeTo(_feedbackText, 1, FadeTime))
        .EndWith(*this);
}

void RateUsPanel::OnOkButton() {
    WindowManager::AddUnique<SupportWindow>(WindowPriority::High);
    Close();
}

void RateUsPanel::OnUserClickedDontShowAgain() {
    if (_userClickedAction) _userClickedAction();
    PublishRating(NoRating);
    Close();
}

void RateUsPanel::CloseWindow() {
    PublishRating(NoRating);
    UserManager::RateUs().IsShowRateUse = true;
    Close();
}

void RateUsPanel::Close() {
    GetObject().GetAbove<RateUsWindow>()->CleanUp();
}

void RateUsPanel::Star::Describe(Fields<Star>& f) {
    f("outline", &Star::Outline);
    f("filling", &Star::Filling);
}

void RateUsPanel::Describe(Fields<RateUsPanel>& f) {
    using P = RateUsPanel;
    f("stars", &P::_stars);
    f("starsGroup", &P::_starsGroup);
    f("sendFeedbackButton", &P::_sendFeedbackButton);
    f("okButton", &P::_okButton);
    f("dontRemindButton", &P::_dontRemindButton);
    f("feedbackText", &P::_feedbackText);
    f.Method("OnStarButton", &P::OnStarButton);
    f.Method("OnSendFeddbackButton", &P::OnSendFeddbackButton);
    f.Method("OnOkButton", &P::OnOkButton);
    f.Method("OnUserClickedDontShowAgain", &P::OnUserClickedDontShowAgain);
    f.Method("CloseWindow", &P::CloseWindow);
}
