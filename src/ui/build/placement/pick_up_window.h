#pragma once
#include "ui/build/placement/rearranging_window.h"

class CleaningTerritoryPanel;
class SimpleDialogPanel;

/// Open while a building is placed: it quiets the world, puts a cross on the dashboard, and holds the offer to clear
/// the ground. It has no closing animation, since a building that was bought opens only once it is gone.
class PickUpWindow : public RearrangingWindow {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    bool IsShowDashboard() const override { return true; }
    void Show() override;

    /// The cross, or a pause: closes the offer if that is open, and else cancels the placement.
    void OnClose();
    void ShowCleaningPanel();
    void HideCleaningPanel();

    static void Describe(Fields<PickUpWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<CleaningTerritoryPanel> _panelCleaning;
    Ref<SimpleDialogPanel> _simpleDialogPanel;
};
