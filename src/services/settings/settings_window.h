#pragma once
#include "ui/framework/windows/window.h"

class ContentPanel;

/// Sound, graphics, language, switches, accounts and profile. All of it is in its `ContentPanel`.
class SettingsWindow : public Window<> {
public:
    /// A sign-in from here may bring another city, and the player goes on with his settings.
    bool OutlivesCity() const override { return true; }
    /// A sign-in may have brought another save while it was covered.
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
