#pragma once
#include <cstdint>
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/windows/window.h"

class CanvasGroup;

/// The bars above and below a cut scene, the words that invite to skip it, and the dark in which it is cleared away.
class CutScenePanel : public Component {
public:
    static constexpr float FadeSeconds = 0.4f;

    void Initialize();
    void SetNextSkipTextActive(bool isActive) { _nextText->SetActive(isActive); }
    /// Turns the screen dark, runs `action` and lets the city be seen again.
    Sequence CloseEffect(std::function<void()> action);

    static void Describe(Fields<CutScenePanel>& f);

private:
    void ShowBorders(bool isShown);

    Ref<Object> _topBorder, _botBorder, _nextText;
    Ref<CanvasGroup> _fadeImage;
};

struct CutSceneWindowParams : IWindowParams {
    std::function<void()> OpenAction;   // begins the cut scene
    std::function<void()> CloseAction;  // runs in the dark when the player skips the cut scene
    int CutSceneId = 0;
    bool IsLockSkip = false;
};

/// Frames the city while a cut scene plays in it. After three seconds a tap anywhere skips the scene.
class CutSceneWindow : public Window<CutSceneWindowParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }

    bool Shows(int cutSceneId) const { return _isOpen && ActiveSelf() && _params.CutSceneId == cutSceneId; }
    bool IsFading() const { return _isFading; }
    void SetIsLockSkip(bool isLocked);
    /// Turns the screen dark, runs `action`, and closes the window unless another cut scene has opened it meanwhile.
    void CloseWithEffect(std::function<void()> action);

    static void Describe(Fields<CutSceneWindow>& f);

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    void OnTick();
    void OnClose();

    Ref<CutScenePanel> _panel;
    Params _params;
    std::int64_t _skipAllowedTime = 0;
    bool _isOpen = false, _isFading = false;
};
