/*
 * Runs the map editor: callbacks from its panels change the matrix, the characteristic and the
 * units, and the save methods write them to files. InitialInitialize connects the panels and must
 * come first; the function that it returns opens the edit mode once a world is there, and
 * OnNextWorldLoaded repeats what each further world needs. Three held files remember the text of
 * the matrix, the characteristic and the start save, against which the current text is checked
 * before work is dropped or overwritten. Questions about lost work end in MayLose, which warns
 * first and gives way when asked again soon.
 */
#include "tools/map_editor/map_editor.h"

#include <algorithm>

#include "engine/app/application.h"
#include "engine/core/clock.h"
#include "foundation/lifecycle/play_state.h"
#include "interaction/interaction_system.h"
#include "interaction/raycast_system.h"
#include "roads/graph/road_graph.h"
#include "roads/tiles/road_replace.h"
#include "tools/map_editor/map_marks.h"
#include "tools/map_editor/map_panels.h"
#include "tools/map_editor/marker.h"
#include "ui/framework/ui_system.h"
#include "units/unit_base.h"
#include "world/grid/grid_status_plane_drawer.h"
#include "world/map_system.h"
#include "world/world_manager.h"

// ---- begin

std::function<void()> MapEditor::InitialInitialize() {
    // Comes first, since several callbacks given to the panels below are static functions that
    // reach the editor through `_instance`.
    _instance = this;
    // Must exist before the marker is set up, which receives it as the parent of its marks.
    _worldMarks = &MapSystem::Grid().AddChild("Marks (MapEditor)");
    _inform->InitialInitialize(0, 0);
    _size->InitialInitialize({[this] { Create(); }});
    _data->InitialInitialize({.LoadSatisfied = LoadSatisfied,
                              .SaveSatisfied = SaveSatisfied,
                              .OnTypeChange = [this](MatrixType type) { MapTypeChange(type); },
                              .OnUnitsShow = EnableUnits,
                              .LoadAction = [this] { Load(); },
                              .SaveAction = [this] { Save(); }});
    _marker->InitialInitialize({.OnSizeChanged = [this](int size) { _inform->OnChangedPointerSize(size); },
                                .OnTerritoryIdChanged = [this](int id) { _inform->OnChangedTerritoryId(id); },
                                .WorldMarks = _worldMarks.Get()});
    _aditional->InitialInitialize(
        {.OnConnectionChange =
             [](int connect) {
                 ChangeCharacteristic([=](MapCharacteristic& world) { world.RequireConnection = connect; });
             },
         .OnClampChange =
             [](Vec2 min, Vec2 max) {
                 ChangeCharacteristic([=](MapCharacteristic& world) {
                     world.CameraClampMin = min;
                     world.CameraClampMax = max;
                 });
             },
         .SetCameraPosition =
             [](Vec2 position) {
                 ChangeCharacteristic(
                     [=](MapCharacteristic& world) { static_cast<Vec2&>(world.CameraDefaultPosition) = position; });
             }});
    _drafts.emplace().Read = MapEditorLoaderUnits::ReadDraft;
    // The editor stays inactive until the returned function runs.
    GetObject().SetActive(false);
    return [this] { OnWorldLoaded(); };
}

// Runs for the first world only. The mode starts as false, so the switch here opens the editor in
// edit mode; a second call would close it.
void MapEditor::OnWorldLoaded() {
    GetObject().SetActive(true);
    ChangeEditMode();
    OnNextWorldLoaded();
    Application::Get().CloseWanted.Subscribe(this, [this] { CloseWindow(); });
}

// Runs for every loaded world and subscribes itself again for the next one. It applies the current
// mode to the interface and takes the new map's units as the state to compare with.
void MapEditor::OnNextWorldLoaded() {
    ShowInterface(!_isActiveEditMode);
    _marker->OnWorldLoaded();
    HoldUnits();
    PlayState::OnWorldLoaded().Subscribe(this, [this] { OnNextWorldLoaded(); });
}

// ---- the view

void MapEditor::ChangeEditMode() {
    // Flips the flag first, since everything below is derived from the new value: the panels and
    // the grid follow it, while units, interface and taps get its opposite.
    _isActiveEditMode = !_isActiveEditMode;
    _data->ShowUnits(!_isActiveEditMode);
    for (Object* panel : {&_size->GetObject(), &_data->GetObject(), &_marker->GetObject(), &_inform->GetObject(),
                          &_aditional->GetObject(), _worldMarks.Get()})
        panel->SetActive(_isActiveEditMode);
    if (_planeDrawer) _planeDrawer->GetObject().SetActive(_isActiveEditMode);
    ShowInterface(!_isActiveEditMode);
    RaycastSystem::Instance().SetEnabled(!_isActiveEditMode);  // while editing, a tap would open unseen windows
    InteractionSystem::CameraControl().SetMovementType(CameraMovementType::Default);
    InteractionSystem::CameraControl().SetIsScaleBlock(false);
}

void MapEditor::ShowInterface(bool isShown) {
    // Hides the canvas and leaves its objects active: many windows cannot open while their objects are inactive.
    UISystem::Canvas().Canvas().SetEnabled(isShown);
}

void MapEditor::EnableUnits(bool enable) {
    for (Object* container : {&MapSystem::Territory(), &MapSystem::Unit(), &MapSystem::CarsAndCitizen(),
                              &MapSystem::Animals(), &MapSystem::MapAnimations()})
        container->SetActive(enable);
}

void MapEditor::OnUpdate() {
    if (PlayState::IsWorldLoaded()) _marker->Refresh();
}

void MapEditor::SetGridOpacity() {
    if (_planeDrawer) _planeDrawer->SetMaterialOpacity(_marker->GetGridOpacity());
}
void MapEditor::SetGridKeepParams() {
    if (_planeDrawer) _planeDrawer->SetMaterialStencilParams(_marker->GetGridStencilPass());
}

void MapEditor::DrawGizmos(MapMarks& marks) {
    // Marks the tile only when BridgeTile finds one, so nothing is drawn while the characteristic
    // belongs to another world.
    if (const RoadReplace* tile = BridgeTile()) marks.Circle(tile->Unit().Root().WorldPosition(), 0.1f, {0, 1, 1});
}

// ---- the matrix

WorldName MapEditor::CurrentWorldId() {
    return _instance->_data->Current();
}
std::filesystem::path MapEditor::ParamsPath() {
    return MapEditorPaths::WorldFolder(CurrentWorldId());
}
std::filesystem::path MapEditor::GetCurrentMatrixPath() {
    return ParamsPath() / WorldFiles::MatrixFile(CurrentEditType());
}
bool MapEditor::LoadSatisfied() {
    return std::filesystem::exists(GetCurrentMatrixPath());
}
bool MapEditor::SaveSatisfied() {
    // The snapshot changes only when a grid is created or loaded. After choosing another world or
    // type this is therefore false until a grid for that choice exists, which keeps old cells from
    // counting as the new matrix.
    const Snapshot& grid = _instance->_snapshot;
    return grid.WorldId == int(CurrentWorldId()) && grid.Type == CurrentEditType();
}

void MapEditor::AddUnsavedMatrix(UnsavedWork& work) const {
    // Uses the same JSON form that was held when the grid was created, loaded or saved, so equal
    // cells give equal text.
    _heldMatrix.AddTo(work, ToJson(_twoDimensionalGrid.LinearMatrix));
}
bool MapEditor::MayLeaveMatrix() const {
    UnsavedWork work;
    AddUnsavedMatrix(work);
    return MayLose(work);
}

// With a file for the new type, the old grid stays on the map until Load is called. Without one, a
// new grid of the size in the panel is created, unless unsaved cells make MayLeaveMatrix refuse;
// the type has changed even then.
void MapEditor::MapTypeChange(MatrixType type) {
    _currentEditType = type;
    if (!LoadSatisfied()) Create();
}

void MapEditor::Create() {
    AttemptInEditor([this] {
        const Int2 size = _size->GetSize();
        // One test covers both sides: (-1, 40) fails by its smaller side. A side of 0 is accepted.
        // The size is checked before MayLeaveMatrix, so a wrong size does not use up the warning
        // about unsaved cells.
        if (std::min(size.x, size.y) < 0 || std::max(size.x, size.y) > MatrixContainer::LargestSide)
            throw std::runtime_error(fmt::format("A side has 0 to {} cells", MatrixContainer::LargestSide));
        if (MayLeaveMatrix()) CreateTwoDimensionalGrid(MatrixContainer(size));
    });
}

// Shared end of Create and Load: replaces the grid without asking, so callers must have asked
// MayLeaveMatrix before.
void MapEditor::CreateTwoDimensionalGrid(MatrixContainer cells) {
    // The drawer is made once and then reused for later grids.
    if (!_planeDrawer) _planeDrawer = &MapSystem::Grid().AddChild("Grid (MapEditor)").Add<GridStatusPlaneDrawer>();
    _planeDrawer->ReCreationGrid(1, cells.Size);
    for (int x = 0; x < cells.Size.x; ++x)
        for (int y = 0; y < cells.Size.y; ++y) _planeDrawer->SetColorNode({x, y}, cells[{x, y}]);
    // Moves the cells only after the loop above has read their colours.
    _twoDimensionalGrid = std::move(cells);
    SetGridOpacity();
    _snapshot = {int(CurrentWorldId()), _currentEditType};
    _heldMatrix.Hold(GetCurrentMatrixPath(), ToJson(_twoDimensionalGrid.LinearMatrix));
    // Comes last, when the snapshot matches the choice and SaveSatisfied is already true.
    _data->InteractableSatisfied();
}

void MapEditor::Load() {
    AttemptInEditor([this] {
        if (!MayLeaveMatrix()) return;
        // Reads the file before anything changes, so a failed read leaves the size panel and the
        // old grid as they were.
        MatrixContainer cells = WorldFiles::ReadMatrix(GetCurrentMatrixPath());
        _size->SetSize(cells.Size);
        CreateTwoDimensionalGrid(std::move(cells));
    });
}

void MapEditor::Save() {
    AttemptInEditor([this] {
        // Checks before writing, and holds the new text only after the write, so that a failed
        // write leaves the cells counted as unsaved.
        _heldMatrix.CheckSave(GetCurrentMatrixPath());
        WorldFiles::WriteMatrix(GetCurrentMatrixPath(), _twoDimensionalGrid);
        _heldMatrix.Hold(GetCurrentMatrixPath(), ToJson(_twoDimensionalGrid.LinearMatrix));
        TellInEditor("Saved {}", GetCurrentMatrixPath().generic_string());
        const MatrixType other =
            _currentEditType == MatrixType::Walkable ? MatrixType::Territory : MatrixType::Walkable;
        const auto otherFile = ParamsPath() / WorldFiles::MatrixFile(other);
        // The file is already written here, so a mismatch only warns: a matrix of 60 by 60 cells
        // beside one of 50 by 50 stays saved. The existence test comes first because a missing
        // file cannot be read.
        if (!std::filesystem::exists(otherFile) || WorldFiles::ReadMatrix(otherFile).Size != _twoDimensionalGrid.Size)
            Log::Warning("The world cannot be built before its {} matrix has the same size", NameOf(other));
    });
}

// ---- the characteristic and the start save

void MapEditor::ChangeCharacteristic(const std::function<void(MapCharacteristic&)>& change) {
    // Changes only the copy in memory; SaveWorldData writes it to the file.
    if (_instance->_characteristicWorld == CurrentWorldId()) return change(_instance->_mapCharacteristic);
    Log::Warning("Load the data of {} before you change them", NameOf(CurrentWorldId()));
}

RoadReplace* MapEditor::BridgeTile() {
    // The road id is looked up among the roads on the map, so it has a meaning only if the loaded
    // characteristic belongs to the world shown there.
    const bool isOnMap = _instance->_characteristicWorld == WorldManager::CurrentWorldName();
    return isOnMap ? RoadGraph::GetReplaceById(CurrentMapCharacteristic().ConstRoadId) : nullptr;
}

void MapEditor::LoadUnits() {
    AttemptInEditor([this] {
        UnsavedWork work;
        // Asks only about the characteristic, which is what gets replaced in the editor's memory.
        _heldCharacteristic.AddTo(work, ToJson(_mapCharacteristic));
        if (!MayLose(work)) return;
        MapEditorPaths::RefreshDraft(CurrentWorldId());
        _mapCharacteristic = MapEditorLoaderUnits::LoadUnitsFromFile({CurrentWorldId()});
        // Set after the load, so a load that throws leaves the old characteristic with its old
        // world. It is set before the panels are filled, so that ChangeCharacteristic already
        // accepts changes for this world.
        _characteristicWorld = CurrentWorldId();
        _heldCharacteristic.Hold(MapEditorPaths::WorldCharacteristicPath(CurrentWorldId()), ToJson(_mapCharacteristic));
        _aditional->SetConnectionType(_mapCharacteristic.RequireConnection);
        _aditional->SetClampChange(_mapCharacteristic.CameraClampMin, _mapCharacteristic.CameraClampMax);
    });
}
void MapEditor::ClearUnits() {
    MapEditorLoaderUnits::ClearUnits();
}

// Writes the characteristic and the start save together, so the chosen world, the loaded
// characteristic and the map must all agree. With the data of one world loaded and another on the
// map, it would store the wrong units, and therefore refuses.
void MapEditor::SaveWorldData() {
    AttemptInEditor([this] {
        const WorldName world = CurrentWorldId();
        if (_characteristicWorld != world)
            throw std::runtime_error(fmt::format("Load the data of {} before you save them", NameOf(world)));
        if (WorldManager::CurrentWorldName() != world)
            throw std::runtime_error(fmt::format("The map shows another world than {}: go there first", NameOf(world)));
        if (PlayState::IsVisitingFriend())
            throw std::runtime_error(
                "The map shows a friend's town, and not what new players begin with: go home first");
        // All checks stand before the write, so a refusal by one of them leaves both files
        // untouched.
        MapEditorPaths::CheckDraft(world);
        _heldCharacteristic.CheckSave(MapEditorPaths::WorldCharacteristicPath(world));
        _heldUnits.CheckSave(MapEditorPaths::WorldSavePath(world), "Go there to see it");
        MapEditorSaverUnits::SaveWorldData({_data->IsNeedSaveZone(), world, _mapCharacteristic});
        _heldCharacteristic.Hold(MapEditorPaths::WorldCharacteristicPath(world), ToJson(_mapCharacteristic));
        // Takes the units just saved as the new state to compare with.
        HoldUnits();
        TellInEditor("Saved {} and its start save", MapEditorPaths::WorldCharacteristicPath(world).generic_string());
    });
}

// ---- what is not saved yet

std::string MapEditor::UnitsText() const {
    // Builds the start save as text without writing it. The characteristic is left at its default,
    // since it is held and compared separately.
    return ToJson(MapEditorSaverUnits::StartSave({_data->IsNeedSaveZone(), WorldManager::CurrentWorldName(), {}}));
}
void MapEditor::HoldUnits() {
    const auto draft = MapEditorPaths::WorldSavePath(WorldManager::CurrentWorldName());
    // Cleared first, so that a friend's town or a world without a draft leaves nothing held.
    // AddUnsavedUnits then reports no units, instead of comparing with those of the last world.
    _heldUnits = {};
    if (PlayState::IsVisitingFriend()) return;
    if (std::filesystem::exists(draft)) AttemptInEditor([&] { _heldUnits.Hold(draft, UnitsText()); });
}
void MapEditor::AddUnsavedUnits(UnsavedWork& work) const {
    if (PlayState::IsWorldLoaded() && !_heldUnits.Is({})) AttemptInEditor([&] { _heldUnits.AddTo(work, UnitsText()); });
}

bool MapEditor::MayLose(const UnsavedWork& work) {
    constexpr double TimeToInsist = 15;  // seconds
    const double now = Clock::Get().RealTime();
    // Gives way only to the same work within 15 seconds: after a warning at 100, asking again at
    // 110 passes, but at 116 it warns anew. The comparison covers contents as well as files, so
    // work that has changed in between gets its own warning.
    if (work.empty() || (work == _instance->_told && now < _instance->_toldAt + TimeToInsist)) return true;
    // Remembered only when a warning is given, so a repeat that passes does not extend the time.
    _instance->_told = work;
    _instance->_toldAt = now;
    std::string files;  // in one line, since the editor shows only the last lines of the log
    for (const auto& [file, content] : work)
        files += (files.empty() ? "" : ", ") + file.lexically_relative(MapEditorPaths::Content()).generic_string();
    Log::Warning("Your last changes are not saved in {}. Save them, or do this again to go on without them", files);
    return false;
}
bool MapEditor::MayLeaveUnits() {
    UnsavedWork work;
    _instance->AddUnsavedUnits(work);
    return MayLose(work);
}
bool MapEditor::MayTravel() {
    UnsavedWork work;
    // The matrix and the characteristic are left out, since they stay in the editor when the map
    // changes. The marker's work counts only when the chosen world is not the one on the map.
    _instance->AddUnsavedUnits(work);
    if (CurrentWorldId() != WorldManager::CurrentWorldName()) _instance->_marker->AddUnsaved(work);
    return MayLose(work);
}

// Gathers all four kinds of work into one question, so a single warning names every file. Closing
// again within the time limit, with nothing changed, quits.
void MapEditor::CloseWindow() {
    UnsavedWork work;
    AddUnsavedMatrix(work);
    _heldCharacteristic.AddTo(work, ToJson(_mapCharacteristic));
    AddUnsavedUnits(work);
    _marker->AddUnsaved(work);
    if (MayLose(work)) return Application::Get().Quit();
    if (!_isActiveEditMode) ChangeEditMode();  // only the editor shows the warning
}

// InitialInitialize uses all five panels, so a template has to fill each of them. The methods
// bound by name are the ones that templates can call.
void MapEditor::Describe(Fields<MapEditor>& f) {
    f.Base<Component>();
    f("inform", &MapEditor::_inform);
    f("size", &MapEditor::_size);
    f("data", &MapEditor::_data);
    f("marker", &MapEditor::_marker);
    f("aditional", &MapEditor::_aditional);
    f.Method("ChangeEditMode", &MapEditor::ChangeEditMode);
    f.Method("SetGridOpacity", &MapEditor::SetGridOpacity);
    f.Method("SetGridKeepParams", &MapEditor::SetGridKeepParams);
    f.Method("LoadUnits", &MapEditor::LoadUnits);
    f.Method("ClearUnits", &MapEditor::ClearUnits);
    f.Method("SaveWorldData", &MapEditor::SaveWorldData);
}
