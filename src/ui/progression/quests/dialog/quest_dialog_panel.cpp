/*
 * Works through a queue of messages, driven by taps and by callbacks from clips and sequences.
 * Initialize resets the stage and starts the opening clip, whose call to OnShowDialog enables taps
 * and takes the first step. OnNextButtonAction is the hub: it reads the front message and shows a
 * bubble, opens the choices, or starts a character's clip and leaves the message queued until the
 * clip's callback repeats the step. With the queue empty, the next step cleans up the window
 * above.
 */
#include "ui/progression/quests/dialog/quest_dialog_panel.h"

#include "engine/motion/animator.h"
#include "engine/ui/controls/button.h"
#include "foundation/lookups/texts.h"
#include "interaction/interaction_system.h"
#include "ui/framework/windows/window.h"
#include "ui/progression/quests/dialog/chose_system.h"
#include "ui/progression/quests/dialog/message_system.h"
#include "units/units_manager.h"

namespace {
/// The character whom a pose shows: "Sam" for "Sam_Laughing_summer".
std::string_view CharacterOf(const Sprite* pose) {
    // Without an underscore, find returns npos and the whole name is taken. The view points into
    // the sprite's name, so it must not outlive the sprite.
    return pose ? std::string_view(pose->Name).substr(0, pose->Name.find('_')) : std::string_view();
}
}  // namespace

void QuestDialogPanel::Initialize() {
    ClearStage();
    _nextText->SetText(PointerHelper::LoadLocale("flash:1539263392"));
    _nextText->GetObject().SetActive(true);
    if (const UnitBase* target = _params.TargetSid ? UnitsManager::GetSingle.BySid(_params.TargetSid) : nullptr)
        InteractionSystem::CameraControl().AimAll(target, {}, 2, false);
    // Taps stay off until OnShowDialog, so that none can reach the first message while the stage
    // is still opening.
    _clickNext->SetInteractable(false);
    ShowBorders();
    _animatorController->Play("ShowDialog");
}

void QuestDialogPanel::ShowBorders() {
    constexpr float Duration = 0.4f, Shade = 0.3f;
    // When the previous dialog left its bars in place, the new tweens start at their targets and
    // nothing seems to move.
    _borders.Kill();
    _borders.Append(MoveAnchoredTo(_topBorder, OnlyY(0), Duration))
        .Join(MoveAnchoredTo(_bottomBorder, OnlyY(0), Duration))
        .Join(FadeTo(_blurImage, Shade, Duration));
}

void QuestDialogPanel::CleanUp(bool anotherFollows) {
    ClearStage();
    _params = {};
    if (anotherFollows) return;
    _borders.Kill();
    // Each bar moves out by its own height: one that is 120 high goes to 120 at the top or to -120
    // at the bottom.
    _topBorder->SetAnchoredPosition({0, _topBorder->Size().y});
    _bottomBorder->SetAnchoredPosition({0, -_bottomBorder->Size().y});
    _blurImage->SetAlpha(0);
}

void QuestDialogPanel::ClearStage() {
    _animatorController->Play("Empty");
    // Completing the fade, rather than killing it, lets the swap in ChangePose restore the alphas;
    // the sprites are cleared further down.
    _reshowEmotion.Complete();
    _chooseSlide.Kill();
    _messageSystem->CleanUp();
    _choseSystem->CleanUp();
    // A slide killed halfway does not clear the moving flag, which would then block later steps,
    // so both flags are reset by hand.
    _isChosenPanelShowed = _isChosenPanelMoving = false;
    for (Side* side : {&_left, &_right}) {
        side->IsShowed = false;
        side->Content->SetAnchoredPosition({side->HiddenX, 0});
        side->Personage->SetSprite(nullptr);
        side->Mask->SetSprite(nullptr);
    }
}

// ---- step by step

void QuestDialogPanel::OnShowDialog() {
    _clickNext->SetInteractable(true);
    OnNextButtonAction();
}

void QuestDialogPanel::OnNextButtonAction() {
    // Calls from the clips pass this test too, so they must come when the clip has reached its
    // end; an earlier call is dropped.
    if (_animatorController->NormalisedTime() < 1 || _isChosenPanelMoving) return;
    // HideChoose calls this method again after its slide, with the flag cleared, and the step then
    // goes on to the next message.
    if (_isChosenPanelShowed) return HideChoose();
    if (!HasMessages()) return GetObject().GetAbove<IWindow>()->CleanUp();

    const QuestMessage& message = _params.Messages.front();
    if (message.IsChosen()) {
        ShowChoose(message.Choices);
    } else {
        _messageSystem->CleanUp();
        // True means that a clip has started. The message stays in front, because TakeSpeaker
        // reads its sprite from there and the clip's callback repeats this step.
        if (SetPersonage(message)) return;
        _messageSystem->AddMessage(message.MessageParams);
    }
    // The pop comes last, since the reference above points into the front element.
    _params.Messages.pop_front();
}

// ---- the characters

bool QuestDialogPanel::SetPersonage(const QuestMessage& message) {
    // Ends a fade between poses first, so that the comparison below sees the newest pose and not
    // the one fading out.
    _reshowEmotion.Complete();
    const ScreenSide from = message.MessageParams.ScreenSide;
    Side& side = from == ScreenSide::Left ? _left : _right;
    if (!side.IsShowed) {
        if (from == ScreenSide::Center) return false;  // a voice from the middle has no character
        TakeSpeaker(side);
        _animatorController->Play(side.ShowClip);
        return true;
    }
    const Sprite *shown = side.Personage->Sprite(), *wanted = message.PersonageSprite.Get();
    if (shown == wanted) return false;
    // An empty side or the same character only needs a cross-fade: "Sam_Laughing" to "Sam_Sad"
    // fades, while "Sam_Laughing" to "Ann_Sad" goes on to the reshow clip.
    if (!shown || CharacterOf(shown) == CharacterOf(wanted)) {
        ChangePose(side, message.PersonageSprite);
        return false;
    }
    // The clip's middle callback sets the new sprite, so when its end repeats the step, both
    // sprites are equal and the bubble can appear.
    _animatorController->Play(side.ReshowClip);
    return true;
}

void QuestDialogPanel::OnShowPers(Side& side) {
    // Set before the step is repeated, or SetPersonage would start the show clip again.
    side.IsShowed = true;
    OnNextButtonAction();
}

void QuestDialogPanel::ChangePose(Side& side, const Ref<const Sprite>& pose) {
    side.Mask->SetSprite(pose.Get());
    // The pose is captured by value, because the message that owns it is popped before the fade
    // ends.
    const auto swap = [&side, pose] {
        side.Personage->SetSprite(pose.Get());
        side.Personage->SetAlpha(1);
        side.Mask->SetAlpha(0);
    };
    // The new pose fades in early and the old one fades out late, so that the city never shows through the character.
    _reshowEmotion.Append(FadeTo(side.Personage, 0, 0.3f).Ease(Ease::InCubic))
        .Join(FadeTo(side.Mask, 1, 0.3f).Ease(Ease::OutCubic))
        .OnComplete(swap)
        .EndWith(*this);
}

// ---- the player's turn

void QuestDialogPanel::ShowChoose(const std::vector<std::string>& choices) {
    const auto onChosen = [this] { _clickNext->SetInteractable(true); };
    // Goes on with the dialog once the answer is chosen, unless an impatient tap has done that already.
    const auto onFolded = [this] {
        // If a tap has already started the slide out, the shown flag is still set, but the moving
        // flag makes this call return early.
        if (_isChosenPanelShowed) OnNextButtonAction();
    };
    // With the button off, only an answer can move the dialog on; onChosen turns it back on.
    _clickNext->SetInteractable(false);
    _nextText->GetObject().SetActive(false);
    _choseSystem->Initialize(choices, onChosen, onFolded);
    _choseSystem->Get<RectTransform>()->SetAnchoredPosition({0, -450});
    SlideChoose(250, [this] { _isChosenPanelShowed = true; });
}

void QuestDialogPanel::HideChoose() {
    _messageSystem->CleanUp();  // a question that stayed would look as if nobody replied
    SlideChoose(-500, [this] {
        // Cleared before the next step, which would otherwise start hiding the panel again.
        _isChosenPanelShowed = false;
        _choseSystem->CleanUp();
        _nextText->GetObject().SetActive(true);
        OnNextButtonAction();
    });
}

void QuestDialogPanel::SlideChoose(float y, Sequence::Callback onArrived) {
    _isChosenPanelMoving = true;
    _chooseSlide = Sequence().Append(MoveAnchoredTo(_choseSystem, OnlyY(y), 0.5f)).EndWith(*this);
    _chooseSlide.OnComplete([this, onArrived] {
        // Cleared before the callback, since the one from HideChoose calls OnNextButtonAction,
        // which does nothing while the flag is set.
        _isChosenPanelMoving = false;
        onArrived();
    });
}

void QuestDialogPanel::Side::Describe(Fields<Side>& f) {
    f("content", &Side::Content);
    f("personage", &Side::Personage);
    f("mask", &Side::Mask);
    f("hiddenX", &Side::HiddenX);
    f("showClip", &Side::ShowClip);
    f("reshowClip", &Side::ReshowClip);
}

void QuestDialogPanel::Describe(Fields<QuestDialogPanel>& f) {
    using P = QuestDialogPanel;
    f("left", &P::_left);
    f("right", &P::_right);
    f("shade", &P::_blurImage);
    f("topBorder", &P::_topBorder);
    f("bottomBorder", &P::_bottomBorder);
    f("nextText", &P::_nextText);
    f("clickNext", &P::_clickNext);
    f("messages", &P::_messageSystem);
    f("choices", &P::_choseSystem);
    f("animator", &P::_animatorController);
    f.Method("OnNextButtonAction", &P::OnNextButtonAction);
    f.Method("OnShowDialog", &P::OnShowDialog);
    f.Method("OnShowLeftPers", &P::OnShowLeftPers);
    f.Method("OnShowRightPers", &P::OnShowRightPers);
    f.Method("OnMiddleReshowLeftPers", &P::OnMiddleReshowLeftPers);
    f.Method("OnMiddleReshowRightPers", &P::OnMiddleReshowRightPers);
    // After a reshow only the waiting step has to be repeated, so both names lead straight to
    // OnNextButtonAction.
    f.Method("OnReshowLeftPers", &P::OnNextButtonAction);
    f.Method("OnReshowRightPers", &P::OnNextButtonAction);
}
