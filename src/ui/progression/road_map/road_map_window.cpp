#include "ui/progression/road_map/road_map_window.h"

#include "progression/road_map_manager.h"
#include "ui/progression/road_map/road_map_mission_popup.h"
#include "ui/progression/road_map/road_map_panel.h"
#include "ui/progression/road_map/road_map_world_panel.h"

Routine RoadMapWindow::LoadDependency(Ref<Params>) {
    const Atlas* atlas = co_await AddressableManager::LoadAtlas(&_atlasReference, ReferenceKey);
    if (!atlas) throw std::runtime_error("the road map has no pictures");
    _roadMapPanel->SetDependency(*atlas);
    _roadMapWorldPanel->SetDependency(*atlas);
}

void RoadMapWindow::Initialize(Params*) {
    _roadMapPanel->Initialize();
    _roadMapMissionPopup->Hide();
    // Fills the page of a world again if the window was closed on it: its pictures were released with the window, and
    // more of its stages may have been completed since.
    if (_shownWorld != WorldName::Undefined) GoToWorld(_shownWorld);
    RoadMapManager::RoadMapService().IsNeedShowShineIcon = false;
}

void RoadMapWindow::GoToWorld(WorldName world) {
    _shownWorld = world;
    _roadMapPanel->GetObject().SetActive(false);
    _roadMapWorldPanel->GetObject().SetActive(true);
    _roadMapWorldPanel->Initialize(world, [popup = _roadMapMissionPopup](int stageId, Vec2 place, bool isOnTop) {
        popup->Initialize(stageId, place, isOnTop);
    });
}

void RoadMapWindow::BackButtonClick() {
    _shownWorld = WorldName::Undefined;
    _roadMapMissionPopup->Hide();
    _roadMapWorldPanel->CleanUp();
    _roadMapPanel->GetObject().SetActive(true);
    _roadMapPanel->Initialize();  // the chart's glow has gone while it was hidden
}

void RoadMapWindow::Describe(Fields<RoadMapWindow>& f) {
    f.Base<IWindow>();
    f("chapters", &RoadMapWindow::_roadMapPanel);
    f("stages", &RoadMapWindow::_roadMapWorldPanel);
    f("missions", &RoadMapWindow::_roadMapMissionPopup);
    f("atlas", &RoadMapWindow::_atlasReference);
    f.Method("BackButtonClick", &RoadMapWindow::BackButtonClick);
}
