/*
 * Lets the developer place, select, edit, load and save spawn points, of which one kind is shown
 * at a time. _params holds both kinds as last collected, while the shown points live in their
 * service; Collect copies these back, and must run before _params is saved or compared. A load
 * turns on the controls and the tap handler. A tap selects a point, and a map click moves the
 * selected one or creates another. Changes of selection end in ShowSelected, which updates the two
 * detail panels.
 */
#include "tools/map_editor/spawn_points_view.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/core/clock.h"
#include "engine/scene/picking.h"
#include "foundation/lookups/design_data.h"
#include "interaction/interaction_system.h"
#include "tools/map_editor/map_editor.h"
#include "world/world_manager.h"

// ---- the selected point

void AnimalSpawnPointView::UpdateView(AnimalSpawnPoint* point) {
    _activeSpawnPoint = point;
    GetObject().SetActive(point);
    if (!point) return;
    const AnimalSpawnPointData& data = point->SpawnPointData;
    _spawnPointId->SetText(fmt::format("Spawn Point: {0}", data.ID));
    _xCoordinate->SetText(std::to_string(data.Position.x));
    _yCoordinate->SetText(std::to_string(data.Position.y));
    _radiusText->SetText(std::to_string(data.Radius));
    _spawnLimitText->SetText(std::to_string(data.SpawnLimit));
}

void AnimalSpawnPointView::ChangeRadius(int by) {
    if (!_activeSpawnPoint) return;
    int& radius = _activeSpawnPoint->SpawnPointData.Radius;
    // A radius of 1 lowered by 2 stops at 0. The reference writes into the point itself, where
    // Collect finds the new value.
    radius = std::max(0, radius + by);
    _activeSpawnPoint->OnChangeRadius();
    UpdateView(_activeSpawnPoint.Get());
}
void AnimalSpawnPointView::ChangeSpawnLimit(int by) {
    if (!_activeSpawnPoint) return;
    int& limit = _activeSpawnPoint->SpawnPointData.SpawnLimit;
    // Stays at 1 or more, 1 being the limit that ClickOnMap gives a new point.
    limit = std::max(1, limit + by);
    UpdateView(_activeSpawnPoint.Get());
}

void AnimalSpawnPointView::Describe(Fields<AnimalSpawnPointView>& f) {
    using V = AnimalSpawnPointView;
    f.Base<Component>();
    f("spawnPointId", &V::_spawnPointId);
    f("xCoordinate", &V::_xCoordinate);
    f("yCoordinate", &V::_yCoordinate);
    f("radiusText", &V::_radiusText);
    f("spawnLimitText", &V::_spawnLimitText);
    f.Method("OnPlusRadius", &V::OnPlusRadius);
    f.Method("OnMinusRadius", &V::OnMinusRadius);
    f.Method("OnPlusSpawnLimit", &V::OnPlusSpawnLimit);
    f.Method("OnMinusSpawnLimit", &V::OnMinusSpawnLimit);
}

void MapAnimationSpawnPointView::UpdateView(MapAnimationSpawnPoint* point) {
    _activeSpawnPoint = point;
    GetObject().SetActive(point);
    if (!point) return;
    const MapAnimationSpawnPointData& data = point->SpawnPointData;
    _spawnPointId->SetText(fmt::format("Spawn Point: {0}", data.ID));
    _xCoordinate->SetText(std::to_string(data.Position.x));
    _yCoordinate->SetText(std::to_string(data.Position.y));
    _flipX->SetOn(data.FlipX);
}
void MapAnimationSpawnPointView::OnFlip() {
    if (!_activeSpawnPoint) return;
    _activeSpawnPoint->SpawnPointData.FlipX = _flipX->IsOn();
    // Passes the changed data on to the scene, which works from its own copy.
    _activeSpawnPoint->UpdatePosition();
}

void MapAnimationSpawnPointView::Describe(Fields<MapAnimationSpawnPointView>& f) {
    using V = MapAnimationSpawnPointView;
    f.Base<Component>();
    f("spawnPointId", &V::_spawnPointId);
    f("xCoordinate", &V::_xCoordinate);
    f("yCoordinate", &V::_yCoordinate);
    f("flipX", &V::_flipX);
    f.Method("OnFlip", &V::OnFlip);
}

// ---- the file

std::filesystem::path SpawnPointsParamsLoader::ParamsPath() {
    return MapEditor::ParamsPath() / WorldFiles::SpawnPointsFile;
}
std::optional<SpawnPointsData> SpawnPointsParamsLoader::LoadParams() {
    SpawnPointsData params;
    const bool isThere = WorldFiles::Read(ParamsPath(), params);
    // Held whether or not the file exists; without one, the held text is that of default data.
    _held.Hold(ParamsPath(), ToJson(params));
    if (isThere) return params;
    Log::Error("Not contains param on path {}", ParamsPath().generic_string());
    return std::nullopt;
}
void SpawnPointsParamsLoader::SaveParams(const SpawnPointsData& params) {
    _held.CheckSave(ParamsPath());
    WorldFiles::Write(ParamsPath(), params);
    _held.Hold(ParamsPath(), ToJson(params));
    TellInEditor("Saved {}", ParamsPath().generic_string());
}

// ---- taps

void SpawnPointsClickHandler::Initialize(std::function<void(Object&)> onTap) {
    TouchInput& input = InteractionSystem::Input();
    // OnLoadClick comes here again with each load. Dropping the earlier subscriptions first keeps
    // one tap from being handled twice.
    input.BeganInputEvent.Unsubscribe(this);
    input.EndedInputEvent.Unsubscribe(this);
    _onTap = std::move(onTap);
    input.BeganInputEvent.Subscribe(this, [this] { BeganInput(); });
    input.EndedInputEvent.Subscribe(this, [this] { EndInput(); });
}
void SpawnPointsClickHandler::BeganInput() {
    _startClickTme = Clock::Get().RealTime();
    _startClickPosition = InteractionSystem::Input().Position();
}
void SpawnPointsClickHandler::EndInput() const {
    const TouchInput& input = InteractionSystem::Input();
    // A tap is short and still: a longer hold, a move beyond ClickDelta or a release over the
    // interface selects nothing. The distance is measured on the pointer's own positions, before
    // the conversion to the world.
    if (input.IsPointerOverUiElement() || Clock::Get().RealTime() - _startClickTme > ClickTime ||
        glm::distance(input.Position(), _startClickPosition) > ClickDelta)
        return;
    std::vector<Picking::Hit> hits;
    Picking::Get().At(InteractionSystem::CameraControl().ScreenToWorldPoint(input.Position()), ~0u, hits);
    for (const Picking::Hit& hit : hits) _onTap(*hit.object);
}

// ---- the tool

void SpawnPointsView::InitialInitialize(Object& pointsParent) {
    _animalSpawnPoint.emplace(pointsParent);
    _mapAnimationSpawnPoint.emplace(pointsParent);
    std::vector<std::string> types;
    // OnChangeSpawnPointType casts the chosen index straight to SpawnPointType, so the names must
    // come in the order of values that start at 0.
    for (const auto& [name, type] : NamesOf<SpawnPointType>()) types.emplace_back(name);
    _spawnPointTypeDropdown->SetOptions(std::move(types));
    ShowControls(false);
    ShowSelected();
}

void SpawnPointsView::ShowControls(bool areShown) {
    for (Object* control : {_saveButton.Get(), _createButton.Get(), _spawnPointTypeDropdown->GetObject().Parent()})
        control->SetActive(areShown);
    _mapAnimationTypeDropdown->GetObject().SetActive(areShown && !IsOfAnimals());
}

void SpawnPointsView::OnWorldLoaded() {
    // Rebuilt at each call, even for the same world. An id and its option are added together, so
    // the dropdown's index also finds the id in ClickOnMap.
    _dropdownIDs.clear();
    std::vector<std::string> options;
    const auto* model = PointerHelper::LoadData<MapAnimationModel>({});
    for (const MapAnimationDataItem& item : model ? model->MapAnimation : std::vector<MapAnimationDataItem>()) {
        if (!std::ranges::count(item.SpawnParams.Worlds, int(WorldManager::CurrentWorldName()))) continue;
        _dropdownIDs.push_back(item.Id);
        options.push_back(fmt::format("{0} {1}", item.Id, item.Title));
    }
    _mapAnimationTypeDropdown->SetOptions(std::move(options));
    // Removes the points of the previous world, which would stand in the new one.
    if (_paramsLoader.IsOfCurrentWorld()) return;
    _paramsLoader = {};
    // The kind that isn't shown lives only in _params, and would otherwise be carried into the new
    // world.
    _params = {};
    _animalSpawnPoint->CleanUp();
    _mapAnimationSpawnPoint->CleanUp();
    ShowControls(false);
    ShowSelected();
}

void SpawnPointsView::AddUnsaved(UnsavedWork& work) {
    Collect();
    _paramsLoader.AddUnsaved(work, _params);
}

void SpawnPointsView::OnLoadClick() {
    AttemptInEditor([this] {
        UnsavedWork work;
        AddUnsaved(work);
        if (!MapEditor::MayLose(work)) return;
        // A missing file gives empty lists instead of stopping, so a world's first points can be
        // made and saved.
        _params = _paramsLoader.LoadParams().value_or(SpawnPointsData());
        // The points shown until now go without Collect, which would overwrite the lists just
        // read.
        ShowPoints(_activeSpawnPointType);
        ShowControls(true);
        _clickHandler.Initialize([this](Object& tapped) { Select(tapped); });
    });
}

void SpawnPointsView::ShowPoints(SpawnPointType type) {
    // Set before the kind is asked for below, so that the new one is filled. Edits to the old kind
    // must have been collected by now, since CleanUp destroys its points.
    _activeSpawnPointType = type;
    _animalSpawnPoint->CleanUp();
    _mapAnimationSpawnPoint->CleanUp();
    if (IsOfAnimals())
        _animalSpawnPoint->Initialize(_params.AnimalSpawnPoints);
    else
        _mapAnimationSpawnPoint->Initialize(_params.MapAnimationSpawnPoints);
    _mapAnimationTypeDropdown->GetObject().SetActive(!IsOfAnimals());
    ShowSelected();
}

void SpawnPointsView::Collect() {
    // Reads only the shown kind: the other service is empty, and its list would wipe the stored
    // points of that kind.
    if (IsOfAnimals())
        _params.AnimalSpawnPoints = _animalSpawnPoint->List();
    else
        _params.MapAnimationSpawnPoints = _mapAnimationSpawnPoint->List();
}

void SpawnPointsView::OnChangeSpawnPointType() {
    // Must run while the old type is still the active one.
    Collect();
    ShowPoints(SpawnPointType(_spawnPointTypeDropdown->Value()));
}

void SpawnPointsView::OnSaveClick() {
    AttemptInEditor([this] {
        Collect();
        _paramsLoader.SaveParams(_params);
    });
}

void SpawnPointsView::OnCreateClick() {
    // A click moves the selected point if there is one, so the selection has to go before a click
    // can create another.
    DeSelectSpawnPoint();
    _isActiveMode = true;
}

void SpawnPointsView::ClickOnMap(Vec2 position) {
    if (IsOfAnimals()) {
        _animalSpawnPoint->Click(position, {.SpawnLimit = 1});
    } else {
        // An index of -1 turns into a huge unsigned number, so one comparison refuses both a
        // missing choice and one past the end.
        const auto kind = std::size_t(_mapAnimationTypeDropdown->Value());
        if (kind >= _dropdownIDs.size()) return;
        _mapAnimationSpawnPoint->Click(position, {.MapAnimationId = _dropdownIDs[kind]});
    }
    ShowSelected();
}

bool SpawnPointsView::IsActiveMode() const {
    // A selected point keeps the tool active even after Marker disarms it: right clicks go on
    // moving the point, and the brush stays off, until it is deselected or deleted.
    return _isActiveMode || (IsOfAnimals() ? bool(_animalSpawnPoint->ActiveSpawnPoint)
                                           : bool(_mapAnimationSpawnPoint->ActiveSpawnPoint));
}

// Called for each object under the tap, so where points of the shown kind overlap, the last one
// hit stays selected. Objects outside a spawn point leave the selection alone.
void SpawnPointsView::Select(Object& tapped) {
    if (auto* animal = tapped.GetAbove<AnimalSpawnPoint>()) _animalSpawnPoint->ActiveSpawnPoint = animal;
    if (auto* scene = tapped.GetAbove<MapAnimationSpawnPoint>()) _mapAnimationSpawnPoint->ActiveSpawnPoint = scene;
    ShowSelected();
}

void SpawnPointsView::ShowSelected() {
    _animalSpawnPointView->UpdateView(_animalSpawnPoint->ActiveSpawnPoint.Get());
    _mapAnimationSpawnPointView->UpdateView(_mapAnimationSpawnPoint->ActiveSpawnPoint.Get());
}

void SpawnPointsView::DeleteSpawnPoint() {
    // The service's Delete uses its selected point without a null check, so it is called only
    // where there is one. The file keeps the point until the next save.
    if (_animalSpawnPoint->ActiveSpawnPoint) _animalSpawnPoint->Delete();
    if (_mapAnimationSpawnPoint->ActiveSpawnPoint) _mapAnimationSpawnPoint->Delete();
    ShowSelected();
}
void SpawnPointsView::DeSelectSpawnPoint() {
    _animalSpawnPoint->ActiveSpawnPoint = nullptr;
    _mapAnimationSpawnPoint->ActiveSpawnPoint = nullptr;
    ShowSelected();
}

void SpawnPointsView::Describe(Fields<SpawnPointsView>& f) {
    using V = SpawnPointsView;
    f.Base<Component>();
    f("spawnPointTypeDropdown", &V::_spawnPointTypeDropdown);
    f("mapAnimationTypeDropdown", &V::_mapAnimationTypeDropdown);
    f("saveButton", &V::_saveButton);
    f("createButton", &V::_createButton);
    f("animalSpawnPointView", &V::_animalSpawnPointView);
    f("mapAnimationSpawnPointView", &V::_mapAnimationSpawnPointView);
    f.Method("OnLoadClick", &V::OnLoadClick);
    f.Method("OnSaveClick", &V::OnSaveClick);
    f.Method("OnCreateClick", &V::OnCreateClick);
    f.Method("OnChangeSpawnPointType", &V::OnChangeSpawnPointType);
    f.Method("DeleteSpawnPoint", &V::DeleteSpawnPoint);
    f.Method("DeSelectSpawnPoint", &V::DeSelectSpawnPoint);
}
