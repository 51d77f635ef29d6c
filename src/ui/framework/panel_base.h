#pragma once
#include <functional>
#include <vector>

#include "engine/ui/rect_transform.h"

/// Base of the parts that windows are built of. Its window calls it in the rhythm of its own life: `InitialInitialize`
/// once, `Initialize` at each opening, `CleanUp` when it closes.
class PanelBase : public Component {
public:
    virtual void UpdateDisplayedState() {}
    virtual void InitialInitialize() {}
    virtual void Initialize() {}
    virtual void Reinitialize() {}
    virtual void CleanUp() {}
    /// With an animation, if it has one; only panels that have one call back.
    virtual void Show(std::function<void()> /*callback*/ = {}) {}
    virtual void Hide(std::function<void()> /*callback*/ = {}) {}
    virtual void SetVisibility(bool value) { GetObject().SetActive(value); }

    bool IsActiveSelf() const { return GetObject().IsActiveSelf(); }
    /// Moves it into another object; on the screen it stays where it is.
    void SetContent(Object& parent) { GetObject().SetParent(&parent, Keep::WorldPlace); }
    /// Arranges what the template names, for those who need the sizes now.
    void StartLayoutsRebuildProcess() {
        for (const auto& rect : _layoutsRebuild)
            if (rect) rect->Rebuild();
    }

    static void Describe(Fields<PanelBase>& f) { f("layoutsRebuild", &PanelBase::_layoutsRebuild); }

private:
    std::vector<Ref<RectTransform>> _layoutsRebuild;
};

/// Base of panels that leave it to a plain service to find out what they show.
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

/// Lets buttons and animations of templates sound: { "click": ["PlaySound.Play", "Coin"] }.
class PlaySound : public Component {
public:
    void Play(std::string soundName);
    static void Describe(Fields<PlaySound>& f) { f.Method("Play", &PlaySound::Play); }
};
