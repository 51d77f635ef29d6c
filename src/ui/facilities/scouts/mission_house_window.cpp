/*
 * Fills the scout camp's window with one card for each researcher of the camp's admin item.
 * LoadDependency has to fetch the world's art first, because Initialize closes the window when
 * ScoutLooks isn't loaded. Each card gets a callback that shows its scout in the shared info
 * panel, and the last card also gets two callbacks with which it can measure and scroll itself
 * into view. The template reaches ShowInfoPanel and ShowRewardPanel by the names given in
 * Describe.
 */
#include "ui/facilities/scouts/mission_house_window.h"

#include "foundation/lookups/texts.h"
#include "gamedata/world_name.h"
#include "ui/facilities/scouts/mission_house_card.h"
#include "ui/facilities/scouts/mission_house_info_panel.h"
#include "ui/facilities/scouts/scout_looks.h"
#include "world/world_manager.h"

void MissionHouseWindow::Describe(Fields<MissionHouseWindow>& f) {
    using W = MissionHouseWindow;
    f.Base<IWindow>();
    f("title", &W::_titleText);
    f("description", &W::_descriptionText);
    f("viewContent", &W::_viewContent);
    f("infoPanel", &W::_infoPanel);
    f("cards", &W::_cards);
    f.Method("ShowInfoPanel", &W::ShowInfoPanel);
    f.Method("ShowRewardPanel", &W::ShowRewardPanel);
}

Routine MissionHouseWindow::LoadDependency(Ref<Params>) {
    return Get<ScoutLooks>()->LoadDependency(AssetKey());
}

void MissionHouseWindow::Initialize(Params* params) {
    if (!params || !params->AdminItem || !Get<ScoutLooks>()->IsLoaded()) return CleanUp();
    // Kept for ShowInfoPanel and ShowRewardPanel, which run later, on their own, and do nothing
    // while it is null.
    _params = params;
    const bool hasCanals = WorldManager::CurrentWorldName() == WorldName::VavoveduvIriz;
    _titleText->SetText(PointerHelper::LoadTitle(params->AdminItem->sId));
    _descriptionText->SetText(PointerHelper::LoadLocale(hasCanals ? "flash:1609857313" : "flash:1596728613"));
    _infoPanel->Hide();
    _cards.ReturnAll();
    for (int index = 0; index < int(params->AdminItem->Researchers.size()); ++index) AddCard(*params, index);
    _viewContent->SetAnchoredPosition({0, 0});
    // Comes after the cards are added, since Apply dresses just the decor that it finds below the
    // window at that moment.
    Get<ScoutLooks>()->Apply();
}

void MissionHouseWindow::AddCard(const Params& params, int index) {
    const std::vector<MissionHouseScoutAdminItem>& scouts = params.AdminItem->Researchers;
    MissionHouseCard::Params card;
    card.Scout = {params.UnitId, index};
    card.AdminItem = params.AdminItem;
    // Picture names count from 1, so the scout with index 0 gets "card1".
    card.Picture = Get<ScoutLooks>()->Picture(fmt::format("card{}", index + 1));
    card.UnitStartJob = params.StartJob;
    // The scout's data is copied into the callback, so a later click doesn't depend on the params'
    // list.
    card.OpenScoutInfoPanel = [this, scout = scouts[std::size_t(index)], picture = card.Picture] {
        _infoPanel->ShowScout(scout, picture);
    };
    MissionHouseCard& view = _cards.Take(index);
    // With three scouts this is index 2. The callback holds a reference to the card's view, which
    // must therefore outlive it.
    if (index + 1 == int(scouts.size())) {
        card.HiddenWidth = [this, &view] { return HiddenWidth(view); };
        card.OnScrollMoveToLeft = [this](float way) { ScrollMoveToLeft(way); };
    }
    view.Initialize(std::move(card));
}

/// Measures from where the scout's card is now, since another unfolded card may have pushed it to the right.
float MissionHouseWindow::HiddenWidth(const MissionHouseCard& card) const {
    constexpr float Margin =
        75;  // as in the window's template, whose wide gaps keep the neighbours of an unfolded card out of sight
    // For a card whose left edge is at 400, the end is 400 + OpenViewSize + 75. A result of zero
    // or less means that the unfolded card fits.
    const float end = card.Get<RectTransform>()->WorldBounds().Min.x + MissionHouseCard::OpenViewSize + Margin;
    return end - _viewContent->ParentRect()->WorldBounds().Max.x;
}

void MissionHouseWindow::ScrollMoveToLeft(float way) {
    // A way of 120 moves the content from x 0 to x -120, and Initialize sets it back to 0.
    _viewContent->SetAnchoredPosition(_viewContent->AnchoredPosition() - Vec2(way, 0));
}

void MissionHouseWindow::ShowInfoPanel() {
    if (_params) _infoPanel->ShowCamp(*_params->AdminItem);
}

void MissionHouseWindow::ShowRewardPanel() {
    if (_params) _infoPanel->ShowRewards(*_params->AdminItem);
}

void MissionHouseWindow::OnCleanUp() {
    for (const auto& card : _cards.InUse()) card->CleanUp();
}
