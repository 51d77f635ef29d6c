#pragma once
#include <functional>
#include <string>

#include "ui/framework/windows/window.h"

class Label;
class ProgressBar;

// The windows that the simulated app store and advertiser put over the game. Both say that they are simulated.

/// What a simulated screen shows and calls. The screen lies over everything until the player agrees or closes it.
struct SimulatedScreenParams : IWindowParams {
    std::string Price;
    std::function<void()> OnAgreed;  // the player has paid, or has watched to the end
};

class SimulatedScreen : public Window<SimulatedScreenParams> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }

    /// Shows the simulated screen of this class until it is closed.
    static Routine Present(const ComponentType* type, SimulatedScreenParams params);
    /// Pauses the game and brings it back, as on a phone, where the screens of an app store or advertiser belong to
    /// another application.
    static void LeaveAndReturn();

protected:
    void Initialize(Params* params) override { _params = params; }
    void Agree();

private:
    Ref<Params> _params;
};

/// The simulated app store's sheet: a price, to pay or to cancel. It asks for nothing else.
class AppStoreSheet : public SimulatedScreen {
public:
    static void Describe(Fields<AppStoreSheet>& f);

protected:
    void Initialize(Params* params) override;

private:
    void Pay() { Agree(); }

    Ref<Label> _price;
};

/// The placard that stands for an advertiser's video.
class AdvertPlacard : public SimulatedScreen {
public:
    static constexpr int Length = 5;  // seconds
    static void Describe(Fields<AdvertPlacard>& f);

protected:
    void Initialize(Params* params) override;

private:
    Routine CountDown();

    Ref<ProgressBar> _progress;
    Ref<Label> _secondsLeft;
};
