#pragma once
#include <optional>

#include "ui/facilities/houses/swap_window_service.h"
#include "ui/framework/elements/window_picture.h"

class Label;
class SpeedUpButton;
class SwapWindowItem;

/// The seller with her offer, the time that it has left, and the buttons.
class SwapWindowPanel : public Component {
public:
    Routine LoadDependency(std::string assetKey) { return WindowPicture::LoadAll(&_art, std::move(assetKey)); }
    /// The house has an offer.
    void Initialize(UnitBase& house, std::function<void()> closeWindow);
    void CleanUp();

    void OnStartButton();

    static void Describe(Fields<SwapWindowPanel>& f);

private:
    void InitText(const UnitBase& house);
    void OnTimerTick();
    void ShowOffer(bool instantly);
    void Refresh();
    void OnForcedRefresh();
    void ProcessSwap();
    void SetAnimationInProgress(bool value);
    /// The offer in force is not the one that the player sees.
    bool IsChanging() const;

    Ref<SwapWindowItem> _itemA, _itemB;  // what the player gives, and what he gets
    Ref<Label> _headerText, _bottomLabelText, _stopwatchLabelText, _stopwatchCounterText, _buttonSwapText,
        _upgradeButtonText;
    Ref<SpeedUpButton> _buttonRefresh;
    Ref<Object> _upgradeButtonBack;
    std::vector<WindowPicture> _art;

    std::optional<SwapWindowService> _service;  // while it is open
    bool _animationInProgress = false;          // the goods of an exchange are flying
};
