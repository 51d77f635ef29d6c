#include "services/settings/settings_window.h"

#include "services/settings/content_panel.h"

Routine SettingsWindow::LoadDependency(Ref<Params>) {
    return _panel->LoadDependency();
}
void SettingsWindow::InitialInitialize() {
    _panel->InitialInitialize();
}
void SettingsWindow::Initialize(Params*) {
    _panel->Initialize();
}
void SettingsWindow::Reinitialize(Params*) {
    _panel->Reinitialize();
}
void SettingsWindow::Show() {
    if (ActiveInHierarchy()) _panel->Initialize();
}
void SettingsWindow::OnCleanUp() {
    _panel->CleanUp();
}
std::string SettingsWindow::AssetKey() const {
    return ContentPanel::AssetKey;
}

void SettingsWindow::Describe(Fields<SettingsWindow>& f) {
    f.Base<IWindow>();
    f("panel", &SettingsWindow::_panel);
}
