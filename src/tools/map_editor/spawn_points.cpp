/*
 * Shows spawn points on the editor's map from their own copy of the data. Initialize stores that
 * copy first and the other methods read it, so code that edits SpawnPointData must then call
 * UpdatePosition, or OnChangeRadius for a radius. An animated point also runs a looping routine.
 */
#include "tools/map_editor/spawn_points.h"

#include "activities/map_animations/map_animation_spawn_service.h"
#include "activities/spawn_places.h"
#include "engine/motion/animator.h"
#include "engine/render/components/sprite_renderer.h"
#include "foundation/lookups/design_data.h"

// ---- animals

void AnimalSpawnPoint::Initialize(const Data& data) {
    SpawnPointData = data;
    OnChangeRadius();
    UpdatePosition();
}
void AnimalSpawnPoint::UpdatePosition() {
    GetObject().SetPosition(VectorExtension::toWorldDimension(Int2(SpawnPointData.Position)));
}
void AnimalSpawnPoint::OnChangeRadius() {
    // Radius 3 gives a grid of 6 by 6 cells. The shift below uses the new grid's centre, so it
    // comes second.
    _grid->CreateGrid(Int2(2 * SpawnPointData.Radius), CellColorType::Red);
    _grid->GetObject().SetPosition(-_grid->GetCenter());
}
void AnimalSpawnPoint::Describe(Fields<AnimalSpawnPoint>& f) {
    f.Base<Component>();
    f("grid", &AnimalSpawnPoint::_grid);
}

// ---- scenes

void MapAnimationSpawnPoint::Initialize(const Data& data) {
    AddPicture();
    SpawnPointData = data;
    const auto* model = PointerHelper::LoadData<MapAnimationModel>({});
    const auto item = std::ranges::find(model->MapAnimation, data.MapAnimationId, &MapAnimationDataItem::Id);
    if (item != model->MapAnimation.end()) _programme = MapAnimationSpawnService::GetProgramme(*item);
    _plainMark->SetActive(!_programme);
    UpdatePosition();
    StartAnimation();
}

void MapAnimationSpawnPoint::UpdatePosition() {
    // Copied anew each time, since a click or the flip toggle may have changed SpawnPointData.
    _point.Data = SpawnPointData;
    if (_programme) return SetDependency(*_programme, _point);
    GetObject().SetPosition(VectorExtension::toWorldDimension(Int2(SpawnPointData.Position)));
}

void MapAnimationSpawnPoint::StartAnimation() {
    // Initialize and OnEnable both come here; the check for a running routine keeps two loops from
    // driving one animator.
    if (_programme && !_life.IsRunning() && IsWorking()) _life = Start(LifeCycle());
}
void MapAnimationSpawnPoint::OnEnable() {
    StartAnimation();  // hiding the editor has stopped the scene
}

Routine MapAnimationSpawnPoint::LifeCycle() {
    while (true) {
        _animator->Speed = 1;
        co_await ShowScene();
        _animator->Speed = 0;
        co_await Seconds(1);
    }
}

void MapAnimationSpawnPoint::Describe(Fields<MapAnimationSpawnPoint>& f) {
    f.Base<Component>();
    f("plainMark", &MapAnimationSpawnPoint::_plainMark);
}
