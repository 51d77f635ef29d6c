#pragma once
#include "ui/framework/windows/framing_window.h"

class Label;
class ProfileLook;

/// Whose city this is, how much help is left there, and the buttons of a guest.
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

/// What lies over a friend's city in place of the player's own buttons.
class GuestFriendWindow : public FramingWindow<> {
public:
    /// `UISystem` brings it and takes it away.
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
