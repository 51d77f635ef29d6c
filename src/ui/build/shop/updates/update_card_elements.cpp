/*
 * Shows an update's picture and a foot that follows its download. The foot's `Initialize` picks
 * one of four contents; a waiting update runs the dots, which ask every 0.4 seconds whether its
 * turn has come. Once it has, the dots end and progress events from `LoadingManager` drive the
 * bar, until the end of loading refills the whole card. `CleanUp` ends the routine and the
 * subscriptions, so it must come before new data.
 */
#include "ui/build/shop/updates/update_card_elements.h"

#include "foundation/lifecycle/loading_manager.h"
#include "foundation/text/string_extension.h"
#include "ui/framework/elements/masked_progress_bar.h"

// ---- the picture

void SplashScreenViewElement::Describe(Fields<SplashScreenViewElement>& f) {
    f("preview", &SplashScreenViewElement::_previewImage);
    f("border", &SplashScreenViewElement::_borderImage);
}

void SplashScreenViewElement::Initialize(const Sprite* sprite, const Material* material) {
    _previewImage->SetMaterial(material);
    if (sprite) _previewImage->SetSprite(sprite);
}

void SplashScreenElement::Describe(Fields<SplashScreenElement>& f) {
    f("newLabel", &SplashScreenElement::_newLabel);
    f("view", &SplashScreenElement::_viewElement);
    f.Method("OnMoreInfoButtonAction", &SplashScreenElement::OnMoreInfoButtonAction);
}

void SplashScreenElement::Initialize(const UpdateSplashScreenData& data) {
    _newLabel->SetActive(data.IsNewLabel);
    _viewElement->Initialize(data.PreviewSprite.Get(), data.PreviewMaterial.Get());
    _onMoreInfoAction = data.MoreInfoButtonAction;
}

void SplashScreenElement::OnMoreInfoButtonAction() {
    if (_onMoreInfoAction) _onMoreInfoAction();
}

// ---- the foot

void BottomElement::Look::Describe(Fields<Look>& f) {
    f("fill", &Look::Fill);
    f("text", &Look::Text);
}

void BottomElement::Describe(Fields<BottomElement>& f) {
    using B = BottomElement;
    f("completionLabel", &B::_completionLabel);
    f("yellowButton", &B::_yellowMoreButton);
    f("yellowText", &B::_yellowMoreButtonText);
    f("blueButton", &B::_blueMoreButton);
    f("blueText", &B::_blueMoreButtonText);
    f("noInternetIcon", &B::_noInternetIconImage);
    f("bar", &B::_maskedProgressBar);
    f("fill", &B::_fillProgressBarImage);
    f("progressLabel", &B::_progressLabel);
    f("downloadingLook", &B::_downloadingLook);
    f("waitingLook", &B::_waitingLook);
    f.Method("ButtonAction", &B::ButtonAction);
}

void BottomElement::Initialize(UpdateBottomElementData data) {
    using enum UpdateBottomElementData::Content;
    // Ends the dots and subscriptions of the earlier data, which would otherwise go on writing to
    // this card.
    CleanUp();
    _data = std::move(data);
    if (_completionLabel) _completionLabel->SetActive(_data.ContentType == Completion);
    _yellowMoreButton->GetObject().SetActive(_data.ContentType == YellowButton);
    _blueMoreButton->GetObject().SetActive(_data.ContentType == BlueButton);
    _maskedProgressBar->GetObject().SetActive(_data.ContentType == YellowBar);
    _yellowMoreButtonText->SetText(_data.ButtonText);
    _blueMoreButtonText->SetText(_data.ButtonText);
    _maskedProgressBar->SetProgressState(0);
    _noInternetIconImage->SetAlpha(0);

    SetLook(_data.IsDownloading ? _downloadingLook : _waitingLook);
    // May change `IsNeedAnimateDots`, so it precedes `AnimateDots`: if it is not yet this update's
    // turn, the dots start even when the data did not ask for them.
    if (_data.IsDownloading) TryVizualizeDownloading();
    AnimateDots();
}

void BottomElement::CleanUp() {
    _dots.Stop();
    _sequence.Complete();
    LoadingManager::OnIncrementSubProgress().Unsubscribe(this);
    LoadingManager::OnFinishLoading().Unsubscribe(this);
}

void BottomElement::ButtonAction() {
    // Without a connection the tap only shows the icon; the action is not run and the button
    // stays.
    if (_data.IsAvailableForDownload && _data.IsNoInternet) return ShowNoInternetIcon();
    UpdateBottomElementData data = _data;  // the action may give this card to another update
    if (data.ButtonAction) data.ButtonAction();
    if (!data.IsAvailableForDownload) return;
    // Puts the foot into its waiting state at once, without fetching fresh card data; the dots
    // then watch for the update's turn.
    data.ContentType = UpdateBottomElementData::Content::YellowBar;
    data.IsAvailableForDownload = false;
    data.IsNeedAnimateDots = true;
    Initialize(std::move(data));
}

void BottomElement::SetLook(const Look& look) {
    _fillProgressBarImage->SetSprite(look.Fill);
    look.Text.ApplyTo(*_progressLabel);
}

void BottomElement::AnimateDots() {
    // `OnEnable` comes here too, so a running routine is stopped first to keep two from writing
    // the same label. The flag is false once progress is shown, so enabling the card later does
    // not bring the dots back.
    _dots.Stop();
    if (_data.IsNeedAnimateDots && IsWorking()) _dots = Start(DotsAnimation());
}

Routine BottomElement::DotsAnimation() {
    // The condition does work of its own: when the turn comes, it subscribes to the progress and
    // ends the loop. Steps 0, 1, 2, 3 give 1, 2, 3, 1 dots.
    for (std::size_t step = 0; !TryVizualizeDownloading(); ++step) {
        _progressLabel->SetText(_data.InQueueText + std::string(step % 3 + 1, '.'));
        co_await Seconds(0.4);
    }
}

bool BottomElement::TryVizualizeDownloading() {
    const bool isItsTurn = _data.IsThisCurrentlyDownloadingUpdate && _data.IsThisCurrentlyDownloadingUpdate();
    // Clearing the flag keeps `AnimateDots` from calling this again, which would subscribe twice.
    // An absent function counts as still waiting.
    _data.IsNeedAnimateDots = !isItsTurn;
    if (!isItsTurn) return false;
    _maskedProgressBar->SetProgressState(0);
    _progressLabel->SetText("0%");
    LoadingManager::OnIncrementSubProgress().Subscribe(this,
                                                       [this](LoadingStage& stage) { IncrementSubProgress(stage); });
    if (_data.ReinitializeUpdateItem) LoadingManager::OnFinishLoading().Subscribe(this, _data.ReinitializeUpdateItem);
    return true;
}

void BottomElement::IncrementSubProgress(const LoadingStage& stage) {
    using StringExtension::SizeSuffix;
    SetLook(_downloadingLook);
    // Stages without an amount still switch the look above, but leave the bar and text alone; the
    // check also prevents a division by zero. The percentage is cut, not rounded: 2 of 3 gives
    // 66%.
    if (!stage.IsShowDownloadProgress || stage.AmountOfSubStages <= 0) return;
    const float part = float(stage.CurrentAmountOfSubStages) / float(stage.AmountOfSubStages);
    _maskedProgressBar->SetProgressState(part);
    _progressLabel->SetText(fmt::format("({}/{}) {}%", SizeSuffix(stage.CurrentAmountOfSubStages, 1),
                                        SizeSuffix(stage.AmountOfSubStages, 1), int(part * 100)));
}

void BottomElement::ShowNoInternetIcon() {
    _sequence.Kill();
    _noInternetIconImage->SetAlpha(0);
    // Makes room and shows the icon in 0.7 seconds, holds for 2, and goes back in 0.7. The targets
    // are absolute, so a tap that kills a run halfway still leads back to width 340 and x 0.
    _sequence = Sequence().Append(MakeRoomForIcon(310, 56, 1)).Wait(2).Append(MakeRoomForIcon(340, 0, 0));
}

Sequence BottomElement::MakeRoomForIcon(float width, float x, float iconAlpha) const {
    constexpr float Duration = 0.7f;
    return Sequence()
        .Append(SizeTo(_yellowMoreButton, {width, 100}, Duration))
        .Join(MoveAnchoredTo(_yellowMoreButton, OnlyX(x), Duration))
        .Join(FadeTo(_noInternetIconImage, iconAlpha, Duration).Ease(Ease::OutCubic));
}
