#pragma once
#include <cstdint>
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/windows/window.h"

class CanvasGroup;

/// The bars above and below a cut scene, the invitation to skip it, and the dark under which it is tidied away.
class CutScenePanel : public Component {
public:
    static constexpr float FadeSeconds = 0.4f;

    void Initialize();
    void SetNextSkipTextActive(bool isActive) { _nextText->SetActive(isActive); }
    /// Goes dark, runs `action` and clears again.
    Sequence CloseEffect(std::function<void()> action);

    static void Describe(Fields<CutScenePanel>& f);

private:
    void ShowBorders(bool isShown);

    Ref<Object> _topBorder, _botBorder, _nextText;
    Ref<CanvasGroup> _fadeImage;
};

struct CutSceneWindowParams : IWindowParams {
    std::function<void()> OpenAction;   // the scene's script
    std::function<void()> CloseAction;  // runs under the fade when the player skips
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
    /// `action` runs in any case; the window closes unless it has gone on to another scene meanwhile.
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
