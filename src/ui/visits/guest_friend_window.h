#pragma once
#include "ui/framework/windows/framing_window.h"

class Label;
class ProfileLook;

/// Shows a guest whose city they are in and how much help they can still give there, with a guest's buttons.
class GuestFriendPanel : public Component {
public:
    void Initialize();
    void CleanUp();
    static void Describe(Fields<GuestFriendPanel>& f);

private:
    void ShowHost();
    void RefreshIndicatorGuestEnergy();

    void OnHomeButtonAction();
    void OnGuestRewardButtonWindow();
    void OnSocialManagementWindowButtonAction();

    Ref<ProfileLook> _look;
    Ref<Label> _friendLvl, _friendName, _availableGuestActions;
    Ref<Object> _counter, _returnTomorrow;
};

/// The window over a friend's city, in place of the player's own main screen.
class GuestFriendWindow : public FramingWindow<> {
public:
    /// The window outlives the city, since `UISystem` opens and closes it.
    bool OutlivesCity() const override { return true; }
    bool IsCanBeOverriden() const override { return true; }

    void Refresh() override;
    static void Describe(Fields<GuestFriendWindow>& f);

protected:
    void Initialize(Params*) override { Refresh(); }
    void OnCleanUp() override;

private:
    Ref<GuestFriendPanel> _panel;
};
