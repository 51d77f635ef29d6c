#pragma once
#include <string>

#include "ui/framework/windows/window.h"
#include "ui/social/tabs/social_tabs.h"

class TabPanel;

struct SocialWindowParams : IWindowParams, ParamsToOpenTab {
    explicit SocialWindowParams(SocialTab tab = SocialTab::FriendsAll, std::string playerId = {})
        : ParamsToOpenTab{tab, std::move(playerId)} {}
};

/// The friends window: friends, friend requests, the search for players and the player's own profile, each on a tab.
///
///     WindowManager::AddUnique<SocialWindow>(priority, SocialWindow::Params(SocialWindow::Tab::FriendsRequest, id));
class SocialWindow : public Window<SocialWindowParams> {
public:
    ::TutorialRole TutorialRole() const override { return ::TutorialRole::Known; }
    using Tab = SocialTab;
    using TutorialParams = SocialTutorialParams;
    static constexpr const char* ArtKey = "SocialWindow";

    void ChangeTab(const Params& params = Params());
    /// Lets the player touch only what this step of the tutorial is about; the last step lets them close the window
    /// again.
    void SetTutorialState(const TutorialParams& params);
    ::TabPanel& TabPanel() const { return *_tabPanel; }

    static void Describe(Fields<SocialWindow>& f);

protected:
    std::string AssetKey() const override { return ArtKey; }
    Routine LoadDependency(Ref<Params> params) override;
    void InitialInitialize() override;
    void Initialize(Params* params) override;
    void OnClosed() override;

private:
    Routine OfferWayOut();
    void OnCloseButtonClick();

    Ref<::TabPanel> _tabPanel;
    Ref<Object> _closeButton;
};
