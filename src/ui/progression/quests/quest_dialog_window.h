#pragma once
#include <functional>

#include "gamedata/progression/quest_data_model.h"
#include "ui/framework/windows/window.h"

class QuestDialogPanel;

struct QuestDialogWindowParams : IWindowParams {
    QuestDataItem Quest;                 // a copy; a dialog that belongs to no quest only sets its `DialogId`
    std::function<void()> OnCloseEvent;  // runs once at the end, also when there was nothing to say
};

/// Shows a dialog of characters, with the city behind them.
class QuestDialogWindow : public Window<QuestDialogWindowParams> {
public:
    /// The dialog stays open when the player changes to another city, since it would not be played again. Only loading
    /// another save drops it.
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }
    bool IsNeedFadeMainThemeOnOpen() const override { return true; }
    static void Describe(Fields<QuestDialogWindow>& f);

protected:
    std::string AssetKey() const override { return "QuestDialogWindow"; }
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    void OnCleanUp() override;

private:
    Ref<QuestDialogPanel> _panel;
    std::function<void()> _onCloseEvent;
};
