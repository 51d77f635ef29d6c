#pragma once
#include "ui/framework/windows/window.h"

class ContentPanel;

/// The window for sound, graphics, language, switches, accounts and profile, all in its `ContentPanel`.
class SettingsWindow : public Window<> {
public:
    /// Outlives the city: a sign-in from the settings may bring another city, and the player goes on with the settings.
    bool OutlivesCity() const override { return true; }
    /// Fills the window anew, since a sign-in may have brought another save while the window was covered.
    void Show() override;
    static void Describe(Fields<SettingsWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void Reinitialize(Params* params) override;
    void OnCleanUp() override;
    std::string AssetKey() const override;

private:
    Ref<ContentPanel> _panel;
};
