#pragma once
#include <functional>
#include <vector>

#include "engine/ui/rect_transform.h"

/// Base of the panels that windows are built of. A window calls `InitialInitialize` once, `Initialize` at each opening,
/// and `CleanUp` when it closes.
class PanelBase : public Component {
public:
    virtual void UpdateDisplayedState() {}
    virtual void InitialInitialize() {}
    virtual void Initialize() {}
    virtual void Reinitialize() {}
    virtual void CleanUp() {}
    /// Shows or hides the panel with its animation, and then runs `callback`. Panels without an animation do neither.
    virtual void Show(std::function<void()> /*callback*/ = {}) {}
    virtual void Hide(std::function<void()> /*callback*/ = {}) {}
    virtual void SetVisibility(bool value) { GetObject().SetActive(value); }

    bool IsActiveSelf() const { return GetObject().IsActiveSelf(); }
    /// Moves the panel into another object; on the screen it stays where it is.
    void SetContent(Object& parent) { GetObject().SetParent(&parent, Keep::WorldPlace); }
    /// Arranges the layouts that the template names, for callers who need their sizes at once.
    void StartLayoutsRebuildProcess() {
        for (const auto& rect : _layoutsRebuild)
            if (rect) rect->Rebuild();
    }

    static void Describe(Fields<PanelBase>& f) { f("layoutsRebuild", &PanelBase::_layoutsRebuild); }

private:
    std::vector<Ref<RectTransform>> _layoutsRebuild;
};

/// Base of panels with a `Service`, a class that works out what the panel shows.
template <class TService>
class NPanelBase : public Component {
public:
    virtual void ShowAnimation(std::function<void()> /*callback*/ = {}) {}
    virtual void HideAnimation(std::function<void()> callback = {}) {
        if (callback) callback();
    }
    virtual void InitialInitialize() {}
    virtual void Initialize() {}
    virtual void CleanUp() {}
    virtual void Reinitialize() {}
    virtual void Refresh() {}

    void SetActive(bool value) { GetObject().SetActive(value); }

protected:
    TService Service;
};

/// Plays a sound for the buttons and animations of templates: { "click": ["PlaySound.Play", "Coin"] }.
class PlaySound : public Component {
public:
    void Play(std::string soundName);
    static void Describe(Fields<PlaySound>& f) { f.Method("Play", &PlaySound::Play); }
};
