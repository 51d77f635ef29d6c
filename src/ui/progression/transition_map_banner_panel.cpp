/*
 * Shows the world chosen on the travel map in a banner that slides in and out. `ShowPanel`
 * remembers the world and calls `Fill`, which sets the price, the height of the slide and the
 * buttons; a refresh calls `Fill` again with new params from `ParamsOf`. `HidePanel` slides the
 * banner away and resets `_worldName` to `Undefined`, at which the refresh, `OnGoToWorld` and
 * `OnBuyWorld` do nothing.
 */
#include "ui/progression/transition_map_banner_panel.h"

#include "activities/transition_map_controller.h"
#include "engine/core/text/strings.h"
#include "foundation/lookups/texts.h"
#include "foundation/scene/scene_navigator.h"
#include "gamedata/world_name.h"
#include "services/statistics/statistics_manager.h"
#include "start/entry_point.h"
#include "tutorial/tutorial_map_state.h"
#include "ui/facilities/purchase/purchasing_window.h"
#include "ui/framework/fields/material_field.h"
#include "ui/framework/guidance/raycast_blocker.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"
#include "ui/framework/windows/window_manager.h"
#include "world/world_manager.h"

void TransitionMapBannerPanel::Describe(Fields<TransitionMapBannerPanel>& f) {
    using P = TransitionMapBannerPanel;
    f("banner", &P::_mapBannerPanel);
    f("main", &P::_mainPanel);
    f("costs", &P::_costPanel);
    f("hideButton", &P::_hideBannerPanelButton);
    f("goButton", &P::_goButton);
    f("buyButton", &P::_buyButton);
    f("openLevel", &P::_openLevel);
    f("openLevelText", &P::_openLevelText);
    f("worldName", &P::_worldNameText);
    f("image", &P::_bannerImage);
    f("icons", &P::_icons);
    f.Method("HidePanel", &P::HidePanel);
    f.Method("OnGoToWorld", &P::OnGoToWorld);
    f.Method("OnBuyWorld", &P::OnBuyWorld);
}

// The level is checked before the price: a world above the player's level gets only `OpenLevel`,
// and one within reach but still closed gets only its costs. An opened world keeps the defaults, 0
// and no costs.
TransitionMapBannerPanel::Params TransitionMapBannerPanel::ParamsOf(::WorldName world) {
    Params params{.WorldName = world};
    if (!WorldManager::IsWorldAvailableByLevel(world))
        params.OpenLevel = WorldManager::GetWorldOpenLevel(world);
    else if (!WorldManager::IsWorldOpened(world))
        params.CostParams = ScriptableListHelper::ToDictionarySafe(WorldManager::GetCostForWorldOpen(world));
    return params;
}

void TransitionMapBannerPanel::ShowPanel(const Params& params) {
    _worldName = params.WorldName;
    _worldNameText->SetText(PointerHelper::LoadLocale(_worldName));
    // Set here and not in `Fill`, because the params that a refresh gets from `ParamsOf` have no
    // sprite and would wipe the picture.
    _bannerImage->SetSprite(params.BannerSprite);
    _hideBannerPanelButton->SetActive(true);
    Fill(params);
    StatisticsManager::Handler().TransitionMapLandSelect(_worldName, true);
    ShowsWorld(*this, {Shown::Player, Shown::Stock, Shown::Buildings}, [this] {
        // `Fill` slides the banner up, so without this check a refresh would bring back one that
        // is hidden.
        if (_worldName != WorldName::Undefined) Fill(ParamsOf(_worldName));
    });
}

void TransitionMapBannerPanel::Fill(const Params& params) {
    constexpr float Margin = 85;
    ShowCosts(params.CostParams);
    // `ShowCosts` has to run first, as it decides whether the cost panel is active and so which
    // height counts. A panel 200 high gives 200 + 85 = 285.
    SlideTo((_costPanel->IsActiveSelf() ? _mainPanel : _mapBannerPanel)->Size().y + Margin);

    const bool isOpened = WorldManager::IsWorldOpened(_worldName), isTooEarly = params.OpenLevel > 0;
    // At most one of the buy button, the go button and the level note shows. An opened world
    // within the player's level that they are already in shows none of them.
    _buyButton->SetActive(!isOpened && !isTooEarly);
    _goButton->SetActive(isOpened && !isTooEarly && _worldName != WorldManager::CurrentWorldName());
    _openLevel->SetActive(isTooEarly);
    _openLevelText->SetText(
        Replace(PointerHelper::LoadLocale("flash:1591868430"), "%n", std::to_string(params.OpenLevel)));
}

// Pairs costs and fields in order: with two costs and three fields, the first two fields are
// filled and the third is hidden. An empty map hides the whole cost panel.
void TransitionMapBannerPanel::ShowCosts(const OrderedMap<int, int>& costs) {
    _costPanel->SetActive(costs.begin() != costs.end());
    auto cost = costs.begin();
    for (const auto& field : _icons) {
        field->GetObject().SetActive(cost != costs.end());
        if (cost == costs.end()) continue;
        field->Initialize({.Sid = cost->first, .Count = cost->second});
        ++cost;
    }
}

void TransitionMapBannerPanel::HidePanel() {
    constexpr float BelowTheScreen = -100;
    SlideTo(BelowTheScreen);
    // Waits for the slide to end. If the banner is shown again before that, `SlideTo` kills this
    // sequence, so the button stays for the new world.
    _moveSeq.Call([this] { _hideBannerPanelButton->SetActive(false); });
    TransitionMapController::DeselectCurrentTile();
    // Reported only while a world is chosen, so hiding a hidden banner adds nothing to the
    // statistics.
    if (_worldName != WorldName::Undefined) StatisticsManager::Handler().TransitionMapLandSelect(_worldName, false);
    _worldName = WorldName::Undefined;
}

void TransitionMapBannerPanel::SlideTo(float y) {
    // Ends a slide still under way, so that two never pull the panel to different heights.
    _moveSeq.Kill();
    _moveSeq = Sequence().Append(MoveAnchoredTo(_mainPanel, OnlyY(y), 0.5f).Ease(Ease::OutCubic)).EndWith(*this);
}

void TransitionMapBannerPanel::OnGoToWorld() {
    const WorldName world = _worldName;  // copied, since closing the window forgets it
    if (world == WorldName::Undefined) return;
    GetObject().GetAbove<IWindow>()->CleanUp();
    SceneNavigator::StartCoroutine(EntryPoint::LoadNewWorld(world));
}

void TransitionMapBannerPanel::OnBuyWorld() {
    if (_worldName == WorldName::Undefined) return;  // the banner is sliding away
    // A purchase that succeeds hides the banner. Otherwise it stays, and a purchasing window opens
    // over it with the world's full price.
    if (WorldManager::BuyWorld(_worldName)) return HidePanel();
    PurchasingWindow::Params request;
    request.Requirements = WorldManager::GetCostForWorldOpen(_worldName);
    WindowManager::AddUnique<PurchasingWindow>(WindowPriority::OverOtherWindows, std::move(request));
}

// Acts on `OnMapTileSelect` alone: the hide button is then the one exception to the block on the
// interface. `nextStep` is moved away, so it must not be used after the call.
void TransitionMapBannerPanel::SetTutorialState(TutorialMapState state, std::function<void()> nextStep) {
    if (state == TutorialMapState::OnMapTileSelect)
        UISystem::UiRaycastBlocker().UiBlockAllExcept(true, std::move(nextStep), RaycastBlocker::BlockMode::UiMode,
                                                      {_hideBannerPanelButton});
}
