#include "services/settings/rate_us_window.h"

#include "services/settings/rating/rate_us_panel.h"

Routine RateUsWindow::LoadDependency(Ref<Params>) {
    return WindowPicture::LoadAll(&_art, AssetKey());
}

void RateUsWindow::Initialize(Params* params) {
    if (params) _panel->SetParams(*params);
    _panel->Initialize();
}

void RateUsWindow::Describe(Fields<RateUsWindow>& f) {
    f.Base<IWindow>();
    f("art", &RateUsWindow::_art);
    f("panel", &RateUsWindow::_panel);
}
