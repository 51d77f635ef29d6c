#pragma once
#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "engine/motion/sequence.h"
#include "ui/framework/windows/window.h"

class Image;
class Label;

/// A character's portrait, and a speech bubble with what the character says.
class TutorialMessagePanel : public Component {
public:
    /// Fades the panel in while the character's portrait and speech bubble pop up. With `takesTaps`, shows that it can
    /// be tapped.
    void Initialize(const std::string& message, const Image& portret, bool takesTaps);
    static void Describe(Fields<TutorialMessagePanel>& f);

private:
    /// Lets a character's portrait and speech bubble grow from nothing, one after the other.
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
    std::function<void()> OnClickAction;  // without an action taps pass through the message
    bool IsTapAnywhere = true;            // false: only a tap on the cloud counts
    std::function<void()> CloseCallback;
    MessagePosition Position = MessagePosition::Bottom;
    Speaker Portret = Speaker::Ziziz;
};

/// Shows what a character says during a tutorial's step, at an edge of the screen. The window closes without an
/// animation, so that the next message can follow in the same call.
class TutorialMessageWindow : public Window<TutorialMessageParams> {
public:
    /// The message stays open when another city is loaded: the tutorial's step closes it, and some steps lead to
    /// another world.
    bool OutlivesCity() const override { return true; }
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    using MessagePosition = TutorialMessageParams::MessagePosition;
    using Portret = TutorialMessageParams::Speaker;

    bool IsCanBeOverriden() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsLockedMainInput() const override { return false; }

    /// Brings a shown message in front of the tutorial's spotlight and of what blocks the player's taps.
    static void SetOnTop();
    static bool IsAwaitingTap();
    void OnClick();
    static void Describe(Fields<TutorialMessageWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<CanvasGroup> _group;
    Ref<Object> _trigger;
    std::vector<Ref<TutorialMessagePanel>> _panels;  // by `MessagePosition`
    std::vector<Ref<Image>> _portraits;              // by `Speaker`
    std::function<void()> _onClick, _onClose;
    Sequence _deafness;
};
