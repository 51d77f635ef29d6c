/*
 * Fills a card with the missions of one stage and places it so that one of its corners points at
 * that stage. Each line looks up its own mission's state and can renew its tick without the card
 * being filled again. The card takes its lines from a pool, and it is moved only after it has been
 * switched on and filled.
 */
#include "ui/progression/road_map/road_map_mission_popup.h"

#include <algorithm>

#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "progression/road_map_manager.h"
#include "ui/framework/ui_system.h"
#include "ui/framework/windows/shows_world.h"

// ---- one line

void RoadMapMissionHandle::Initialize(int stageId, const RoadMapMission& mission) {
    // Captures the ids and not the state, which is looked up on each run; a mission without a
    // state shows no tick.
    const auto showTick = [this, stageId, id = mission.Id] {
        const RoadMapStateData* state = RoadMapManager::RoadMapService().GetState(stageId, id);
        _tickImage->SetActive(state && state->IsReached());
    };
    showTick();
    ShowsWorld(*this, {Shown::Offers}, showTick);

    constexpr float SizeOnWideScreen = 38, WideScreen = 9.0f / 16;
    const Vec2 screen = UISystem::Canvas().RectTransform().Size();
    TextStyle style = _missionText->Style();
    // The size grows with the screen's height relative to its width: 1920 x 1080 gives 38, 2048 x
    // 1536 about 50.7. A wider screen gives less, but never below the style's smallest size.
    style.Size = std::max(style.SmallestSize, screen.y / screen.x * SizeOnWideScreen / WideScreen);
    _missionText->SetStyle(style);
    _missionText->SetText(PointerHelper::LoadLocale(mission.Title));
}

void RoadMapMissionHandle::Describe(Fields<RoadMapMissionHandle>& f) {
    f.Base<Component>();
    f("tick", &RoadMapMissionHandle::_tickImage);
    f("text", &RoadMapMissionHandle::_missionText);
}

// ---- the card

void RoadMapMissionPopup::Initialize(int stageId, Vec2 stagePosition, bool stageOnTop) {
    const RoadMapStage* stage = PointerHelper::LoadModel<RoadMapDataModel>()->GetStage(stageId);
    // An unknown stage leaves the card as it was, shown or hidden.
    if (!stage) return;
    GetObject().SetActive(true);
    _missionsTitle->SetText(PointerHelper::LoadLocale(stage->Title));
    _missions.ReturnAll();
    for (const RoadMapMission& mission : stage->Missions)
        _missions.Take(stageId, mission.Id).Initialize(stageId, mission);
    // A scroll still under way is stopped first, or it could carry the new list away from the
    // position set next.
    _scroll->Stop();
    _scroll->SetVerticalPosition(1);
    PointAt(stagePosition, stageOnTop);
}

void RoadMapMissionPopup::PointAt(Vec2 stagePosition, bool stageOnTop) {
    const bool isOnLeft = UISystem::Canvas().GameObject().WorldPosition().x > stagePosition.x;
    // Corners count clockwise from the upper left. A stage in the top row and left of the canvas's
    // position gives 0, in the bottom row 3; on the right they are 1 and 2.
    const std::size_t corner = stageOnTop ? (isOnLeft ? 0 : 1) : (isOnLeft ? 3 : 2);
    Object& card = GetObject();
    // Shifts the card by the gap between the stage and the corner's focus point: with the focus at
    // (300, 700) and the stage at (500, 800) it moves by (200, 100).
    card.SetWorldPosition(card.WorldPosition() + stagePosition - _focusRect.at(corner)->WorldPosition());
    for (std::size_t i = 0; i < _triangleImages.size(); ++i) _triangleImages[i]->SetActive(i == corner);
}

void RoadMapMissionPopup::Hide() {
    GetObject().SetActive(false);
}

void RoadMapMissionPopup::Describe(Fields<RoadMapMissionPopup>& f) {
    f.Base<Component>();
    f("missions", &RoadMapMissionPopup::_missions);
    f("title", &RoadMapMissionPopup::_missionsTitle);
    f("scroll", &RoadMapMissionPopup::_scroll);
    f("triangles", &RoadMapMissionPopup::_triangleImages);
    f("focus", &RoadMapMissionPopup::_focusRect);
    f.Method("Hide", &RoadMapMissionPopup::Hide);
}
