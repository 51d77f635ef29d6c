/*
 * Runs the window over the travel map: it frees the map's camera, pulses a glow on the road map's
 * picture and passes the chosen world on to the banner. `Show` starts the glow if the road map
 * asks for it, and `OnCleanUp` ends it together with the banner and the map.
 */
#include "ui/progression/transition_map_window.h"

#include "activities/transition_map_controller.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/pictures.h"
#include "gamedata/world/world_characteristic_model.h"
#include "progression/road_map_manager.h"
#include "ui/framework/windows/window_manager.h"
#include "ui/progression/road_map/road_map_window.h"

void TransitionMapWindow::Describe(Fields<TransitionMapWindow>& f) {
    f.Base<IWindow>();
    f("banner", &TransitionMapWindow::_banner);
    f("header", &TransitionMapWindow::_header);
    f("roadMapShine", &TransitionMapWindow::_roadMapShine);
    f.Method("OpenRoadMap", &TransitionMapWindow::OpenRoadMap);
}

void TransitionMapWindow::InitialInitialize() {
    // The image gets a pointer to the window's own material, so the changes made to `_shine` later
    // show on it.
    _roadMapShine->SetMaterial(&_shine);
}

void TransitionMapWindow::Initialize(Params* params) {
    // Brings back a title that `HideTitle` took away.
    _header->SetActive(true);
    if (params && params->OnWindowInitialize) params->OnWindowInitialize();
}

void TransitionMapWindow::Show() {
    TransitionMapController::ReleaseCamera();
    // Comes before the early return, so a glow left from an earlier showing goes dark even when
    // none is needed now.
    StopShine();
    if (!RoadMapManager::RoadMapService().IsNeedShowShineIcon) return;
    // One pulse lasts two seconds: one up to full intensity and one back down to 0, where the loop
    // starts again without a jump.
    _roadMapShineSequence = Sequence()
                                .Append(ChangeParameter(&_shine, "_Intensity", 1.f, 1).Ease(Ease::OutSine))
                                .Append(ChangeParameter(&_shine, "_Intensity", 0.f, 1).Ease(Ease::InSine))
                                .Loop();
}

void TransitionMapWindow::StopShine() {
    _roadMapShineSequence.Kill();
    _shine.Set("_Intensity", 0.f);
}

void TransitionMapWindow::OnCleanUp() {
    StopShine();
    // Goes before `DisableMap`, as `HidePanel` still deselects the current tile of the map.
    _banner->HidePanel();
    TransitionMapController::DisableMap();
}

void TransitionMapWindow::OpenRoadMap() {
    WindowManager::AddUnique<RoadMapWindow>(WindowPriority::OverOtherWindows);
}

void TransitionMapWindow::ShowBanner(TransitionMapBannerPanel::Params params) {
    // Without data for the world, the banner still opens, with whatever sprite the caller gave.
    if (const auto* world = PointerHelper::LoadData<WorldCharacteristicModel>(params.WorldName))
        params.BannerSprite = PointerHelper::LoadSprite(world->BannerView, AtlasPackingTag::UI);
    _banner->ShowPanel(params);
}
