/*
 * Declares the statistics tab and the item that draws one of its rows. The panel makes a Params
 * for each row, and the pooled scroll passes it on to an item, which copies the texts and the icon
 * into its controls and keeps no data itself.
 */
#pragma once
#include <string>
#include <vector>

#include "economy/account/profile/player_profile.h"
#include "ui/social/profile/pooled_scroll.h"
#include "ui/social/tabs/tab_item_panel.h"

class PlayerProfilePanel;

class SocialPlayerProfileStatisticsItem : public Component {
public:
    struct Params {
        std::string Description, Value, Icon;
        // The pool is asked for an item by this key. The icon serves because no two rows of
        // GetStatisticsParams share one.
        const std::string& What() const { return Icon; }
    };
    void Initialize(const Params& params);
    static void Describe(Fields<SocialPlayerProfileStatisticsItem>& f);

private:
    Ref<Label> _description, _value;
    Ref<Image> _icon;
};

/// The tab with a player's card and what that player has achieved.
class PlayerProfileStatisticsPanel : public TabItemPanel {
public:
    using Rows = std::vector<SocialPlayerProfileStatisticsItem::Params>;
    static Rows GetStatisticsParams(const PlayerProfile::ProfileStatisticsData& statistics);

    void SetTutorialState(const SocialTutorialParams& params) override;
    void Initialize() override;
    void CleanUp() override;
    TabItemToggle::Params GetTabItemToggleData() const override;

    static void Describe(Fields<PlayerProfileStatisticsPanel>& f);

private:
    void Refresh();

    Ref<PlayerProfilePanel> _profilePanel;
    PooledScroll<SocialPlayerProfileStatisticsItem> _statisticsItemScroll;
};
