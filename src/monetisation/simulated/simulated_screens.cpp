/*
 * Runs two simulated windows from opening to answer. Present opens a window by its type and holds
 * the caller until that window has closed. Meanwhile Agree, reached from Pay or from the end of
 * the countdown, calls OnAgreed and closes the window. A return from Present alone therefore does
 * not mean that the player agreed.
 */
#include "monetisation/simulated/simulated_screens.h"

#include <cmath>

#include "engine/app/application.h"
#include "engine/ui/controls/progress_bar.h"
#include "engine/ui/label.h"
#include "ui/framework/windows/window_manager.h"

Routine SimulatedScreen::Present(const ComponentType* type, SimulatedScreenParams params) {
    WindowManager::AddUnique(*type, WindowPriority::OverOtherWindows, std::move(params));
    co_await WindowManager::WaitForWindowClose(*type);
}

void SimulatedScreen::LeaveAndReturn() {
    Application::Get().Pause();
    Application::Get().Resume();
}

void SimulatedScreen::Agree() {
    // Without this, a second call during closing would report the agreement twice.
    if (IsClosing()) return;
    if (_params && _params->OnAgreed) _params->OnAgreed();
    CleanUp();
}

// ---- the app store's sheet

void AppStoreSheet::Initialize(Params* params) {
    SimulatedScreen::Initialize(params);
    if (!params) return CleanUp();
    _price->SetText(params->Price);
}

void AppStoreSheet::Describe(Fields<AppStoreSheet>& f) {
    f.Base<IWindow>();
    f("price", &AppStoreSheet::_price);
    f.Method("Pay", &AppStoreSheet::Pay);
}

// ---- the advertiser's placard

void AdvertPlacard::Initialize(Params* params) {
    SimulatedScreen::Initialize(params);
    Start(CountDown());
}

Routine AdvertPlacard::CountDown() {
    // The end is fixed on the real clock, so slow frames do not lengthen the countdown.
    const double end = Clock::Get().RealTime() + Length;
    for (double left = Length; left > 0; left = end - Clock::Get().RealTime()) {
        _progress->SetValue(1 - float(left / Length));
        // Rounds up: 4.2 seconds left read as 5, and 0 is not shown.
        _secondsLeft->SetText(std::to_string(int(std::ceil(left))));
        co_await NextFrame();
    }
    Agree();
}

void AdvertPlacard::Describe(Fields<AdvertPlacard>& f) {
    f.Base<IWindow>();
    f("progress", &AdvertPlacard::_progress);
    f("secondsLeft", &AdvertPlacard::_secondsLeft);
}
