/*
 * Builds the page of one world, with its stages spread over a top and a bottom row. The panel must
 * have been given its atlas before Initialize, which passes it on to each stage element. An
 * element draws its fixed parts once in LoadStage and renews only its completion mark in
 * CheckMissionsState. A tap on it goes out through the callback that the panel received, so
 * neither class knows the card of missions.
 */
#include "ui/progression/road_map/road_map_world_panel.h"

#include <fmt/format.h>

#include "engine/ui/label.h"
#include "foundation/lookups/counted_words.h"
#include "foundation/lookups/design_data.h"
#include "foundation/lookups/texts.h"
#include "progression/road_map_manager.h"
#include "ui/framework/windows/shows_world.h"

// ---- one stage

void RoadMapStageElement::Initialize(const RoadMapStage& stage, const Atlas& atlas, bool stageOnTop,
                                     OpenMissions openMissionWindow) {
    // The id, the row and the callback are kept because the tap and the later checks come after
    // `stage` may have gone out of reach.
    _stageId = stage.Id;
    _stageOnTop = stageOnTop;
    _openMissionWindow = std::move(openMissionWindow);
    LoadStage(stage, atlas);
    CheckMissionsState();
    ShowsWorld(*this, {Shown::Offers}, [this] { CheckMissionsState(); });
}

void RoadMapStageElement::LoadStage(const RoadMapStage& stage, const Atlas& atlas) {
    _mainImage->SetSprite(atlas.Find(stage.Image));
    // Levels 3 to 7 are passed on as "3 - 7", and CountedWords puts the wording round them.
    _levelsIndicatorText->SetText(CountedWords::Level(fmt::format("{} - {}", stage.Levels.From, stage.Levels.To)));
    _descritionText->SetText(PointerHelper::LoadLocale(stage.Title));

    // Only the arrow in use gets a sprite; the other one is switched off, so an old picture on it
    // does not show.
    const bool isUnder = stage.ArrowDirection == ArrowDirection::Under;
    (isUnder ? _arrowUnder : _arrowOver)->SetSprite(atlas.Find(isUnder ? "ArrowUnder" : "ArrowOver"));
    _arrowUnder->GetObject().SetActive(isUnder);
    _arrowOver->GetObject().SetActive(!isUnder);
}

void RoadMapStageElement::CheckMissionsState() {
    const RoadMapStage* stage = PointerHelper::LoadModel<RoadMapDataModel>()->GetStage(_stageId);
    // A stage that the model does not know counts as not done. The mark and the level range
    // exclude each other, so exactly one of them is switched on.
    const bool isDone = stage && RoadMapManager::RoadMapService().IsStageDone(*stage);
    _stageDoneChBox->SetActive(isDone);
    _levelsIndicator->SetActive(!isDone);
}

void RoadMapStageElement::OnToggleMissions() {
    // Reads the picture's position at the tap, so the card points at where the stage is now. An
    // empty callback makes the tap do nothing.
    if (_openMissionWindow) _openMissionWindow(_stageId, _mainImage->GetObject().WorldPosition(), _stageOnTop);
}

void RoadMapStageElement::Describe(Fields<RoadMapStageElement>& f) {
    f.Base<Component>();
    f("image", &RoadMapStageElement::_mainImage);
    f("arrowOver", &RoadMapStageElement::_arrowOver);
    f("arrowUnder", &RoadMapStageElement::_arrowUnder);
    f("levels", &RoadMapStageElement::_levelsIndicator);
    f("levelsText", &RoadMapStageElement::_levelsIndicatorText);
    f("done", &RoadMapStageElement::_stageDoneChBox);
    f("title", &RoadMapStageElement::_descritionText);
    f.Method("OnToggleMissions", &RoadMapStageElement::OnToggleMissions);
}

// ---- the page

void RoadMapWorldPanel::SetDependency(const Atlas& atlas) {
    // Keeps a pointer and no copy, so the atlas has to stay loaded for as long as Initialize may
    // be called.
    _atlas = &atlas;
    _backgroundPattern->SetSprite(atlas.Find("Pattern"));
}

void RoadMapWorldPanel::Initialize(WorldName worldName, const RoadMapStageElement::OpenMissions& openMissionWindow) {
    // Both rows are emptied before the world is looked up, so an unknown world leaves no stages of
    // the previous one, though the old title stays.
    _topStages.ReturnAll();
    _bottomStages.ReturnAll();
    const auto* model = PointerHelper::LoadModel<RoadMapDataModel>();
    const RoadMapDataItem* chapter = model->GetItemByWorldId(worldName);
    if (!chapter) return;
    _mainTitle->SetText(PointerHelper::LoadLocale(chapter->Title));

    bool isOnTop = true;
    for (const int id : chapter->Stages) {
        const RoadMapStage* stage = model->GetStage(id);
        // A missing stage is skipped before the row changes, so the rows still alternate. Stages
        // 11, 12, 13 go top, bottom, top; without 12 in the model, 13 goes to the bottom.
        if (!stage) continue;
        (isOnTop ? _topStages : _bottomStages).Take(id).Initialize(*stage, *_atlas, isOnTop, openMissionWindow);
        isOnTop = !isOnTop;
    }
}

void RoadMapWorldPanel::CleanUp() {
    // Only hides the page; its elements go back to their pools at the next Initialize.
    GetObject().SetActive(false);
}

void RoadMapWorldPanel::Describe(Fields<RoadMapWorldPanel>& f) {
    f.Base<Component>();
    f("topStages", &RoadMapWorldPanel::_topStages);
    f("bottomStages", &RoadMapWorldPanel::_bottomStages);
    f("title", &RoadMapWorldPanel::_mainTitle);
    f("pattern", &RoadMapWorldPanel::_backgroundPattern);
}
