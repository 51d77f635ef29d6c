#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/windows/framing_window.h"

class MainInterfacePanel;

/// The main screen over the city, under all other windows: the quest bubble, the column of gifts and offers, and the
/// bottom bar. Code that changes what they show tells the main screen:
///
///     if (auto* screen = WindowManager::Get<MainInterfaceWindow>()) screen->RecountNotification();
///
/// The main screen also refreshes itself whenever a window over it has closed.
class MainInterfaceWindow : public FramingWindow<> {
public:
    /// The main screen stays when the city changes, since `UISystem` itself opens and closes it.
    bool OutlivesCity() const override { return true; }
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    bool IsCanBeOverriden() const override { return true; }
    bool IsShowDashboard() const override { return true; }
    void Show() override;

    /// Refreshes the whole main screen, as after its elements have been switched on or off.
    void Reinitialize();
    /// Refreshes the number on the quest bubble.
    void QuestUpdates();
    /// Refreshes the badges of the bottom bar.
    void RecountNotification();
    /// Refreshes the right column, when an offer or gift has begun or ended.
    void ReloadOffersPanel();

    // ---- what a tutorial points at, once the window has been open
    RectTransform& ShopButton() const;
    RectTransform& SocialButton() const;
    RectTransform& TransformModeButton() const;
    RectTransform& MapButton() const;
    RectTransform& StockButton() const;
    RectTransform& QuestBubbleRect() const;
    /// The button behind which the player finds a reward: the friends' button for parts of a profile, else the stock's.
    RectTransform& GetRectTransformForSid(int sid) const;

    static void Describe(Fields<MainInterfaceWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void Reinitialize(Params*) override { Reinitialize(); }
    void HideAnimation(std::function<void()> done) override;

private:
    /// The panel with the parts of the main screen; null before the first opening, and during a load, when the managers
    /// cannot be asked.
    MainInterfacePanel* ReadyPanel() const;

    Ref<MainInterfacePanel> _panel;
    Sequence _cleanUpSeq;
    bool _isSetUp = false, _isJustOpened = false;
};
