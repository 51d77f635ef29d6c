#pragma once
#include <optional>

#include "ui/facilities/houses/swap_window_service.h"
#include "ui/framework/elements/window_picture.h"

class Label;
class SpeedUpButton;
class SwapWindowItem;

/// The barter market's seller with her offer, the time that the offer has left, and the buttons.
class SwapWindowPanel : public Component {
public:
    Routine LoadDependency(std::string assetKey) { return WindowPicture::LoadAll(&_art, std::move(assetKey)); }
    /// Shows the offer of the barter market `house`, which must have one.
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
    /// True while flying goods or turning cards keep the player from seeing the current offer.
    bool IsChanging() const;

    Ref<SwapWindowItem> _itemA, _itemB;  // what the player gives, and what they get
    Ref<Label> _headerText, _bottomLabelText, _stopwatchLabelText, _stopwatchCounterText, _buttonSwapText,
        _upgradeButtonText;
    Ref<SpeedUpButton> _buttonRefresh;
    Ref<Object> _upgradeButtonBack;
    std::vector<WindowPicture> _art;

    std::optional<SwapWindowService> _service;  // only while the window is open
    bool _animationInProgress = false;          // true while the goods of an exchange are flying
};
