/*
 * Turns the numbers of a player's profile into rows of caption, value and icon, and shows them in
 * a scroll list below the player's card. Initialize and Refresh both build the rows with
 * GetStatisticsParams, so a first fill and a later update follow the same rules. Initialize draws
 * the card and the list, then hands Refresh to ShowsWorld for the player and the stock. CleanUp
 * gives the items back to the pool and tells the card that its page was left.
 */
#include "ui/social/profile/player_profile_statistics_panel.h"

#include "foundation/lookups/texts.h"
#include "foundation/text/object_extensions.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/social/profile/player_profile_panel.h"

void SocialPlayerProfileStatisticsItem::Initialize(const Params& params) {
    _description->SetText(params.Description);
    _value->SetText(params.Value);
    _icon->SetSprite(params.Icon);
}

void SocialPlayerProfileStatisticsItem::Describe(Fields<SocialPlayerProfileStatisticsItem>& f) {
    f("description", &SocialPlayerProfileStatisticsItem::_description);
    f("value", &SocialPlayerProfileStatisticsItem::_value);
    f("icon", &SocialPlayerProfileStatisticsItem::_icon);
}

// ---- the tab

auto PlayerProfileStatisticsPanel::GetStatisticsParams(const PlayerProfile::ProfileStatisticsData& statistics) -> Rows {
    constexpr int Hour = 3600;
    Rows rows;
    const auto add = [&rows](const char* key, const char* icon, int value, const char* unit = "") {
        rows.push_back(
            {PointerHelper::LoadLocale(key), ObjectExtensions::ToStringWithThousandSeparator(value) + unit, icon});
    };
    // The row needs more than 3600 seconds, and the division drops the remainder: 3600 gives no
    // row, 7199 gives "1 h" and 7200 gives "2 h". The other rows are added even at zero, so there
    // are five rows or six.
    if (statistics.TimeInGame > Hour) add("flash:1593163400", "stopwatch", statistics.TimeInGame / Hour, " h");
    add("flash:1593163451", "QX_Food_Pack_S", statistics.FoodProfit);
    add("flash:1562168688", "coin", statistics.CoinsProfit);
    add("flash:1593503763", "quest_list", statistics.QuestCompleted);
    add("flash:1592577699", "trophy", statistics.AchievementComplete);
    add("flash:1592577661", "workers", statistics.WorkersAmountAcrossAllMaps);
    return rows;
}

void PlayerProfileStatisticsPanel::Initialize() {
    _profilePanel->InitializeItem();
    // Lights the button of the group only when the card reports the profile as the player's own.
    _masterToggle->SetSelected(_profilePanel->IsProfilePanelByMe());
    _statisticsItemScroll.Initialize(GetStatisticsParams(_profilePanel->PlayerProfile().Statistics));
    ShowsWorld(*this, {Shown::Player, Shown::Stock}, [this] { Refresh(); });
}

void PlayerProfileStatisticsPanel::Refresh() {
    _profilePanel->RefreshItem();
    const Rows rows = GetStatisticsParams(_profilePanel->PlayerProfile().Statistics);
    const auto items = _statisticsItemScroll.Items();
    // Five rows become six once the play time passes an hour. The items must then be taken from
    // the pool anew, which also scrolls the list back to its start.
    if (items.size() != rows.size()) return _statisticsItemScroll.Initialize(rows);
    // Pairs by position, so this relies on Items keeping the order in which the rows were filled
    // in.
    for (std::size_t i = 0; i < rows.size(); ++i) items[i]->Initialize(rows[i]);  // without moving the list
}

void PlayerProfileStatisticsPanel::CleanUp() {
    _masterToggle->SetSelected(false);
    _profilePanel->OnPageLeft();
    _statisticsItemScroll.CleanUp();
}

void PlayerProfileStatisticsPanel::SetTutorialState(const SocialTutorialParams& params) {
    _profilePanel->SetTutorialState(params);
}

TabItemToggle::Params PlayerProfileStatisticsPanel::GetTabItemToggleData() const {
    return {.Title = PointerHelper::LoadLocale("flash:1571648497")};
}

void PlayerProfileStatisticsPanel::Describe(Fields<PlayerProfileStatisticsPanel>& f) {
    f.Base<TabItemPanel>();
    f("profilePanel", &PlayerProfileStatisticsPanel::_profilePanel);
    f("statisticsItemScroll", &PlayerProfileStatisticsPanel::_statisticsItemScroll);
}
