#pragma once
#include "engine/render/gl/material.h"
#include "ui/framework/windows/framing_window.h"
#include "ui/progression/transition_map_banner_panel.h"

struct TransitionMapWindowParams : IWindowParams {
    std::function<void()> OnWindowInitialize;
};

/// What lies over the travel map: the way to the road map, and the banner of the chosen world. The map opens it, and
/// ends when it closes.
class TransitionMapWindow : public FramingWindow<TransitionMapWindowParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    void Show() override;
    void OpenRoadMap();
    void ShowBanner(TransitionMapBannerPanel::Params params);
    void HideBanner() { _banner->HidePanel(); }
    /// A lesson speaks in its place.
    void HideTitle() { _header->SetActive(false); }

    static void Describe(Fields<TransitionMapWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    void StopShine();

    Ref<TransitionMapBannerPanel> _banner;
    Ref<Image> _roadMapShine;
    Ref<Object> _header;
    Material _shine{"VFX/Glow"};
    Sequence _roadMapShineSequence;
};
