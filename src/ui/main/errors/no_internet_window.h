#pragma once
#include <string>

#include "engine/ui/label.h"
#include "ui/framework/windows/framing_window.h"
#include "ui/framework/windows/passing_window.h"

struct NoInternetWindowParams : IWindowParams {
    /// Sets the title "No access to the internet."
    NoInternetWindowParams();
    std::string TitleText;
    bool IsNeedDisableNoInternetIcon = false;
};

/// A short message that slides down from the upper edge and away again while the player plays on.
class NoInternetWindow : public FramingWindow<NoInternetWindowParams>, public PassingWindow {
public:
    bool OutlivesCity() const override { return true; }
    bool IsCanBeOverriden() const override { return true; }

    static void Describe(Fields<NoInternetWindow>& f) {
        using W = NoInternetWindow;
        f.Base<IWindow>();
        f("title", &W::_titleText);
        f("panel", &W::_panelRect);
        f("icon", &W::_iconNoInternet);
    }

protected:
    void Initialize(Params* params) override;
    void OnCleanUp() override { _sequence.Kill(); }

private:
    Ref<Label> _titleText;
    Ref<RectTransform> _panelRect;
    Ref<Object> _iconNoInternet;
    Sequence _sequence;
};
