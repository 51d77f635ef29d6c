#pragma once
#include <functional>

#include "engine/motion/sequence.h"
#include "ui/framework/windows/framing_window.h"

class MainInterfacePanel;

/// The city's own screen, which lies under all other windows: the quest bubble, the column of what is due, and the
/// bottom bar. Whoever changes what they show tells it:
///
///     if (auto* screen = WindowManager::Get<MainInterfaceWindow>()) screen->RecountNotification();
///
/// It also looks anew by itself whenever a window over it has closed.
class MainInterfaceWindow : public FramingWindow<> {
public:
    /// `UISystem` brings it and takes it away.
    bool OutlivesCity() const override { return true; }
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    bool IsCanBeOverriden() const override { return true; }
    bool IsShowDashboard() const override { return true; }
    void Show() override;

    /// Elements have been switched on or off: everything is looked at anew.
    void Reinitialize();
    /// The number on the quest bubble.
    void QuestUpdates();
    /// The badges of the bottom bar.
    void RecountNotification();
    /// Something for the right column has begun or ended; `MidRightService` asks the managers what is due.
    void ReloadOffersPanel();

    // ---- what a tutorial points at, once the window has been open
    RectTransform& ShopButton() const;
    RectTransform& SocialButton() const;
    RectTransform& TransformModeButton() const;
    RectTransform& MapButton() const;
    RectTransform& StockButton() const;
    RectTransform& QuestBubbleRect() const;
    /// The friends' button for what belongs to a profile, else the stock's.
    RectTransform& GetRectTransformForSid(int sid) const;

    static void Describe(Fields<MainInterfaceWindow>& f);

protected:
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void Reinitialize(Params*) override { Reinitialize(); }
    void HideAnimation(std::function<void()> done) override;

private:
    /// Null before the first opening, and during a load, when the managers cannot be asked.
    MainInterfacePanel* ReadyPanel() const;

    Ref<MainInterfacePanel> _panel;
    Sequence _cleanUpSeq;
    bool _isSetUp = false, _isJustOpened = false;
};
