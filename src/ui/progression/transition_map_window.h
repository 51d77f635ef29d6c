#pragma once
#include "engine/render/gl/material.h"
#include "ui/framework/windows/framing_window.h"
#include "ui/progression/transition_map_banner_panel.h"

struct TransitionMapWindowParams : IWindowParams {
    std::function<void()> OnWindowInitialize;
};

/// Lies over the travel map: the button to the road map (the player's long-term goals), and the chosen world's banner.
/// The travel map opens this window, and ends when the window closes.
class TransitionMapWindow : public FramingWindow<TransitionMapWindowParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    void Show() override;
    void OpenRoadMap();
    void ShowBanner(TransitionMapBannerPanel::Params params);
    void HideBanner() { _banner->HidePanel(); }
    /// Hides the title, when a tutorial speaks in its place.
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
