#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class InputField;
class RectTransform;

/// A folder of the player's papers, in which they type their name or throw the dice for one.
class NameEnterWindow : public Window<> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<NameEnterWindow>& f);

protected:
    std::string AssetKey() const override { return "NameEnterPanel"; }
    Routine LoadDependency(Ref<Params>) override { return WindowPicture::LoadAll(&_art, AssetKey()); }
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override { _seq.Kill(); }

private:
    void SetName(const std::string& name);
    void OnRandomNameButton();
    void OnInputValueChanged();
    void OnPlayButton();
    /// `ShowUpFolder` moves the folder of papers out of the keyboard's way, `HideFolder` moves it back.
    void ShowUpFolder();
    void HideFolder();
    Sequence& SlideFolder(float height);

    std::vector<WindowPicture> _art;
    Ref<RectTransform> _folder;
    Ref<InputField> _nameInput;
    Ref<Object> _continueButton;
    Sequence _seq;
    bool _lockHidePanel = false;  // the folder moves, so a tap may have been meant for something else
    bool _isLeaving = false;
};
