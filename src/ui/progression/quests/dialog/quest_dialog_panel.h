#pragma once
#include "engine/motion/sequence.h"
#include "engine/ui/graphic.h"
#include "ui/progression/quests/dialog/quest_dialog_service.h"

class Animator;
class Button;
class ChoseSystem;
class Label;
class MessageSystem;

/// Plays a conversation step by step. The characters come and go by the clips of "animations/quest_dialog.json"; taps
/// do nothing until the clip calls this panel at its end.
class QuestDialogPanel : public Component {
public:
    void SetParams(QuestDialogPanelData params) { _params = std::move(params); }
    bool HasMessages() const { return !_params.Messages.empty(); }
    void Initialize();
    /// Clears away the conversation. The bars and the shade stay for a dialog that follows at once.
    void CleanUp(bool anotherFollows);
    void OnNextButtonAction();
    static void Describe(Fields<QuestDialogPanel>& f);

private:
    /// One side of the screen, and the character who stands there.
    struct Side {
        Ref<RectTransform> Content;
        Ref<Image> Personage, Mask;  // the mask shows the next pose while the last one fades
        float HiddenX = 0;
        std::string ShowClip, ReshowClip;
        bool IsShowed = false;
        static void Describe(Fields<Side>& f);
    };

    void ClearStage();
    void ShowBorders();
    /// Shows the speaker of a message. True when an animation must first bring them onto the screen.
    bool SetPersonage(const QuestMessage& message);
    void ChangePose(Side& side, const Ref<const Sprite>& pose);
    void ShowChoose(const std::vector<std::string>& choices);
    void HideChoose();
    void SlideChoose(float y, Sequence::Callback onArrived);

    // ---- called by the clips
    void OnShowDialog();
    void OnShowLeftPers() { OnShowPers(_left); }
    void OnShowRightPers() { OnShowPers(_right); }
    void OnShowPers(Side& side);
    void OnMiddleReshowLeftPers() { TakeSpeaker(_left); }
    void OnMiddleReshowRightPers() { TakeSpeaker(_right); }
    void TakeSpeaker(Side& side) const { side.Personage->SetSprite(_params.Messages.front().PersonageSprite.Get()); }

    Side _left, _right;
    Ref<Image> _blurImage;
    Ref<RectTransform> _topBorder, _bottomBorder;
    Ref<Label> _nextText;
    Ref<Button> _clickNext;
    Ref<MessageSystem> _messageSystem;
    Ref<ChoseSystem> _choseSystem;
    Ref<Animator> _animatorController;

    QuestDialogPanelData _params;
    Sequence _reshowEmotion, _borders, _chooseSlide;
    bool _isChosenPanelShowed = false, _isChosenPanelMoving = false;
};
