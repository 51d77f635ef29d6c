#pragma once
#include <vector>

#include "ui/main/panel_slide.h"
#include "ui/main/screen/main_interface_icon_element.h"

class NotificationCounter;

/// The buttons along the lower edge of the main screen, with their badges.
class MainInterfaceBotCentralPanel : public Component {
public:
    void InitialInitialize();
    /// Shows the buttons that are unlocked, and makes those shine whose tutorial can begin.
    void Initialize();
    void Show() { SlidePanel(_animation, *Get<RectTransform>(), {0, 0}, _animSpeed); }
    void Hide() { SlidePanel(_animation, *Get<RectTransform>(), {0, -200}, _animSpeed); }
    void SetAnimSpeed(float seconds) { _animSpeed = seconds; }
    void RecountNotification();
    RectTransform& AreaOf(MainInterfaceElement button) const { return *ButtonOf(button).Get<RectTransform>(); }

    static void Describe(Fields<MainInterfaceBotCentralPanel>& f);

private:
    void ShowButtons();
    MainInterfaceIconElement& ButtonOf(MainInterfaceElement element) const;
    void SetShining(MainInterfaceElement button, bool isShining);

    void OnOpenShopButton();
    void OnOpenSettingsButton();
    void OnOpenStockButton();
    void OnTransformModeButton();
    void OnOpenFriendButton();
    void OnOpenNavigationButton();
    void OnLocationTranslation();

    std::vector<Ref<MainInterfaceIconElement>> _buttons;
    Ref<NotificationCounter> _stockNotificationCounter, _navigationNotificationCounter, _socialNotificationCounter;
    float _animSpeed = PanelsAnimationSpeed;
    Sequence _animation;
};
