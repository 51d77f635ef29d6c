#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/motion/sequence.h"
#include "ui/framework/windows/window.h"

class Image;
class Label;

/// A character's portrait with a cloud of words.
class TutorialMessagePanel : public Component {
public:
    /// Fades in while portrait and cloud pop up. With `takesTaps` it says so, and the cloud can be tapped.
    void Initialize(const std::string& message, const Image& portret, bool takesTaps);
    static void Describe(Fields<TutorialMessagePanel>& f);

private:
    /// Portrait and cloud grow from nothing, one after the other.
    static Sequence PopUp(Object& portrait, Object& cloud);

    Ref<Label> _mainText;
    Ref<CanvasGroup> _canvasGroup;
    Ref<Object> _cloud, _ziziz, _tapHint;
    Ref<Image> _portret;
    Sequence _appearing;
};

struct TutorialMessageParams : IWindowParams {
    enum class MessagePosition { Top, Bottom, Left, Right };
    enum class Speaker { Ziziz, Sam, Zevid, Jack };

    explicit TutorialMessageParams(std::string message = {}) : Message(std::move(message)) {}
    std::string Message;
    std::function<void()> OnClickAction;  // without it taps pass through the message
    bool IsTapAnywhere = true;            // else only on the cloud
    std::function<void()> CloseCallback;
    MessagePosition Position = MessagePosition::Bottom;
    Speaker Portret = Speaker::Ziziz;
};

/// What a character says during a tutorial's step, at an edge of the screen. It closes at once, so that the next
/// message can follow in the same call.
class TutorialMessageWindow : public Window<TutorialMessageParams> {
public:
    /// Its step closes it, and some steps lead to another world.
    bool OutlivesCity() const override { return true; }
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    using MessagePosition = TutorialMessageParams::MessagePosition;
    using Portret = TutorialMessageParams::Speaker;

    bool IsCanBeOverriden() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }

    /// Brings the message, if one is shown, in front of the blocks and the spotlight.
    static void SetOnTop();
    /// A message is shown that goes on at a tap.
    static bool IsAwaitingTap();
    void OnClick();
    static void Describe(Fields<TutorialMessageWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<CanvasGroup> _group;
    Ref<Object> _trigger;
    std::vector<Ref<TutorialMessagePanel>> _panels;  // by position
    std::vector<Ref<Image>> _portraits;              // by speaker
    std::function<void()> _onClick, _onClose;
    Sequence _deafness;
};
