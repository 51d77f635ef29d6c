#pragma once
#include <vector>

#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "services/settings/tabs/permission_item.h"
#include "services/settings/tabs/settings_tab_content.h"
#include "services/settings/tabs/slider_permission_item.h"
#include "ui/framework/lists/item_pool.h"

/// The first tab of the settings: volumes, switches, sign-ins, links, and the player's id.
class MainTabContent : public SettingsTabContent {
public:
    MainTabContent() : SettingsTabContent(Type::Main) {}
    void InitialInitialize() override;
    static void Describe(Fields<MainTabContent>& f);

protected:
    void Fill() override;

private:
    /// The two buttons for one kind of account: one for players who are signed in, one for those who are not. At most
    /// one is shown.
    struct AccountButtons {
        Ref<Button> Active, Unactive;  // for a player who is signed in, and for one who is not
        void Show(bool isSignedIn, bool canSignIn) const;
        static void Describe(Fields<AccountButtons>& f);
    };

    void InitPermissions();
    void InitButtons();
    void InitScrollRects();

    void ButtonActionOnFacebookActive();
    void ButtonActionOnFacebookUnactive();
    void ButtonActionOnGameServiceActive();
    void ButtonActionOnGameServiceUnactive();
    void ButtonActionGoToCommunity();
    void ButtonActionGoToPrivacy();
    void ButtonActionDoSupport();
    void OnCopyToBuffer();

    AccountButtons _facebook, _gpgs, _gameCenter;
    Ref<Label> _userId, _version, _linkToCommunityText, _languageText;
    Ref<Object> _startNewGameButton;
    std::vector<Ref<SliderPermissionItem>> _sliders;
    ItemPool<PermissionItem> _permissionItems;
    Ref<ConfirmDialog> _confirmDialog;
    Ref<PermissionDescriptionTips> _tips;
    std::vector<Ref<ScrollView>> _scrollRects;
};
