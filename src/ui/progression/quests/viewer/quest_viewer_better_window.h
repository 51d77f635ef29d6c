#pragma once
#include <functional>
#include <optional>

#include "content/addressables/addressable_manager.h"
#include "ui/framework/windows/window.h"

class Image;
class QuestViewerBetterPanel;
class QuestViewerBubblesPanel;

/// For a tutorial: only the "Find" button of one mission can be tapped, and does nothing but call back.
struct QuestViewerTutorialParams {
    int FocusMissionId = 0;
    int TapFingerDelay = 0;  // seconds
    std::function<void()> ClickCallback{};
};
struct QuestViewerBetterWindowParams : IWindowParams {
    int QuestSelected = 0;                   // not read: the viewer returns to the quest that was looked at last
    bool IsFocusHelpArrowOnMission = false;  // true when an arrow points at the first open mission
    std::optional<QuestViewerTutorialParams> TutorialParams;
};

/// The player's quests in this world: a column of bubbles, and the chosen quest with its missions.
class QuestViewerBetterWindow : public Window<QuestViewerBetterWindowParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::OfSteps; }
    using TutorialParamsData = QuestViewerTutorialParams;
    bool IsShowDashboard() const override { return true; }
    void Refresh() override;
    static void Describe(Fields<QuestViewerBetterWindow>& f);

protected:
    std::string AssetKey() const override { return "QuestViewerBetterWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;
    void OnClosed() override;

private:
    Ref<QuestViewerBetterPanel> _panel;
    Ref<QuestViewerBubblesPanel> _panelBubble;
    Ref<Image> _background;
    AssetReference _fittedAtlasedSprite;
    Ref<const Atlas> _fittedAtlas;
};
