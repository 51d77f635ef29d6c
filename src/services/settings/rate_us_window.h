#pragma once
#include <functional>
#include <vector>

#include "ui/framework/elements/window_picture.h"
#include "ui/framework/windows/window.h"

class RateUsPanel;

struct RateUsWindowParams : IWindowParams {
    RateUsWindowParams(bool isWindowWasShown, std::function<void()> userClickedAction)
        : IsWindowWasShown(isWindowWasShown), UserClickedAction(std::move(userClickedAction)) {}
    bool IsWindowWasShown;                    // it was shown before: the player may ask never to see it again
    std::function<void()> UserClickedAction;  // called when the player rates, or asks never to see it again
};

/// Asks for a rating: five stars lead to the app store, fewer to support.
class RateUsWindow : public Window<RateUsWindowParams> {
public:
    bool IsNeedDisableCameraComponent() const override { return false; }
    static void Describe(Fields<RateUsWindow>& f);

protected:
    Routine LoadDependency(Ref<Params> params) override;
    void Initialize(Params* params) override;
    std::string AssetKey() const override { return "RateUsWindow"; }

private:
    std::vector<WindowPicture> _art;
    Ref<RateUsPanel> _panel;
};
