#pragma once
#include <vector>

#include "engine/motion/sequence.h"
#include "ui/progression/popups/popup_window_panel.h"

class Button;
class Image;
class Label;

/// Base of pop-ups in which people of the town ask the player for one thing. The shared template
/// "parts/gifts/invitation" names their pictures and texts.
class InvitationPanel : public PopupWindowPanel {
public:
    Routine LoadDependency() override;
    void Initialize(const PopupWindowParams& params) override;
    static void Describe(Fields<InvitationPanel>& f);

protected:
    virtual void OnAccept() = 0;

    Ref<Button> _button;

private:
    struct Picture {
        Ref<Image> Into;
        std::string Sprite;
        static void Describe(Fields<Picture>& f);
    };
    struct Caption {
        Ref<Label> Into;
        std::string Key;
        static void Describe(Fields<Caption>& f);
    };

    std::vector<Picture> _pictures;
    std::vector<Caption> _captions;
    Ref<Object> _scalableRoot;
    float _showScaleTime = 0.3f;
    Sequence _showing;
};

/// Offers bucks for the first sign-in with the social network.
class PopUpFacebookPanel : public InvitationPanel {
public:
    bool Shows(const PopupWindowParams& params) const override { return params.Type == WindowType::FaceBook; }
    std::string AssetKey() const override { return "PopUpFacebookWindow"; }
    static void Describe(Fields<PopUpFacebookPanel>& f);

protected:
    void OnAccept() override;

private:
    void OnConnectSuccess(const std::function<void()>& close);

    Ref<Image> _moneyIcon;
    Event<> _connectFacebookSuccess;
};

/// Asks whether the game may send notifications.
class PopUpNotificationPanel : public InvitationPanel {
public:
    bool Shows(const PopupWindowParams& params) const override { return params.Type == WindowType::Notification; }
    std::string AssetKey() const override { return "PopUpNotificationWindow"; }

protected:
    void OnAccept() override;
};
