#pragma once
#include <functional>
#include <string>

#include "ui/framework/windows/window.h"

class Label;
class ProgressBar;

// What the simulated app store and advertiser put over the game. Both say that they are simulated.

/// Lies over everything until the player has agreed, or has closed it.
struct SimulatedScreenParams : IWindowParams {
    std::string Price;
    std::function<void()> OnAgreed;  // has paid, or has watched to the end
};

class SimulatedScreen : public Window<SimulatedScreenParams> {
public:
    bool OutlivesCity() const override { return true; }
    bool IsNeedDisableCameraComponent() const override { return false; }

    /// Shows the screen of that class until it is closed.
    static Routine Present(const ComponentType* type, SimulatedScreenParams params);
    /// On a phone these screens belong to another application: the game is paused for them, and comes back.
    static void LeaveAndReturn();

protected:
    void Initialize(Params* params) override { _params = params; }
    void Agree();

private:
    Ref<Params> _params;
};

/// Product and price, to pay or to cancel. It asks for nothing else.
class AppStoreSheet : public SimulatedScreen {
public:
    static void Describe(Fields<AppStoreSheet>& f);

protected:
    void Initialize(Params* params) override;

private:
    void Pay() { Agree(); }

    Ref<Label> _price;
};

/// Stands for a video.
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
