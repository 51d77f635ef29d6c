#pragma once
#include "ui/build/placement/rearranging_window.h"

class CleaningTerritoryPanel;
class SimpleDialogPanel;

/// The window that is open while the player places a building, with the cross that cancels the placement and the offer
/// to clear the ground. It has no closing animation, since a new building's own window opens only once this one is
/// gone.
class PickUpWindow : public RearrangingWindow {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    bool IsShowDashboard() const override { return true; }
    void Show() override;

    /// Called when the player taps the cross or pauses the game: closes the offer to clear the ground if it is open, or
    /// else cancels the placement.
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
