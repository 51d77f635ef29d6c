/*
 * Runs the map editor's panel: paints matrix cells, hands clicks to the armed tools, and loads and
 * saves the zone parameters. Once a frame, Refresh takes the wheel, then the pointer, and then
 * draws the tools' lines. A button arms a tool, and the next right release on the grid gives it
 * the click and disarms it. The zones live in the timer and sound tools: Zones() gathers them for
 * saving, and ShowZones puts loaded ones back. InitialInitialize creates those two tools, so it
 * must run before the first frame.
 */
#include "tools/map_editor/marker.h"

#include <algorithm>
#include <cstdlib>
#include <limits>

#include "engine/core/text/numbers.h"
#include "engine/input/input.h"
#include "gamedata/world/vector_extension.h"
#include "interaction/interaction_system.h"
#include "tools/map_editor/cursor.h"
#include "tools/map_editor/map_editor.h"
#include "tools/map_editor/map_marks.h"
#include "tools/map_editor/map_panels.h"
#include "world/grid/grid_status_plane_drawer.h"

// ---- the zones' file

std::filesystem::path MapZoneParamsSaveLoader::ParamsPath() {
    return MapEditor::ParamsPath() / WorldFiles::ZoneParamsFile;
}
std::optional<MapZoneParams> MapZoneParamsSaveLoader::LoadParams() {
    MapZoneParams params;
    const bool isThere = WorldFiles::Read(ParamsPath(), params);
    // Held even when the file is missing, with default values, so IsLoaded turns true and
    // ArmInZones doesn't load again for each tool.
    _held.Hold(ParamsPath(), ToJson(params));
    if (isThere) return params;
    Log::Error("Not contains param on path {}", ParamsPath().generic_string());
    return std::nullopt;
}
void MapZoneParamsSaveLoader::SaveParams(const MapZoneParams& params) {
    _held.CheckSave(ParamsPath());
    WorldFiles::Write(ParamsPath(), params);
    _held.Hold(ParamsPath(), ToJson(params));
    TellInEditor("Saved {}", ParamsPath().generic_string());
}

// ---- the panel

void Marker::InitialInitialize(InitialParams params) {
    _initialParams = std::move(params);
    Object& marks = *_initialParams.WorldMarks;
    _cursor = &marks.AddChild("Cursor").Add<Cursor>();
    _marks = &marks.AddChild("Marks").Add<MapMarks>();
    _timerEditor.emplace(marks);
    _soundEditor.emplace(marks);
    _zoneSelectedEditor.OnZoneSelect = [this](int zoneSid) { OnZoneSelected(zoneSid); };
    _spawnPointsView->InitialInitialize(marks);
    // Takes the addresses of the values inside the optionals, so both must be emplaced by now.
    _clickComponents = {&*_timerEditor, &_zoneSelectedEditor, &_roadMoverEditor,
                        &*_soundEditor, &_roadSelectorEditor, _spawnPointsView.Get()};
}

void Marker::OnWorldLoaded() {
    _spawnPointsView->OnWorldLoaded();
    // Also returns when nothing has been loaded yet. Otherwise the fresh loader makes IsLoaded
    // false, so that ArmInZones reads the new world's file.
    if (_paramsSaveLoader.IsOfCurrentWorld()) return;
    _paramsSaveLoader = {};
    ShowZones({});
}
void Marker::AddUnsaved(UnsavedWork& work) {
    _paramsSaveLoader.AddUnsaved(work, Zones());
    _spawnPointsView->AddUnsaved(work);
}

// Touches no other tool, so several can be armed and share one click. Without a plane drawer the
// tool is armed all the same, but Refresh passes on no click until there is one.
void Marker::Arm(IMapEditorClick& tool) {
    tool.SetIsActiveMode(true);
    if (!MapEditor::PlaneDrawer()) Log::Warning("Load or create a matrix first: the tools find their place on it");
}

void Marker::ArmInZones(IMapEditorClick& tool) {
    if (!_paramsSaveLoader.IsLoaded()) OnLoadParams();
    Arm(tool);
}

int Marker::GetGridStencilPass() const {
    return _showGridInCloseZone->IsOn() ? GridStatusPlaneDrawer::StencilAlways : GridStatusPlaneDrawer::StencilNotEqual;
}

// When several tools are armed, the first in _clickComponents gives the colour.
Color Marker::GetCursorColor() const {
    const auto armed = std::ranges::find_if(_clickComponents, &IMapEditorClick::IsActiveMode);
    return armed == _clickComponents.end() ? Color(1, 1, 1, 0.3f) : (*armed)->MarkerColor();
}

// ---- the brush

void Marker::Refresh() {
    TurnWheel();
    // Hidden first, because RefreshPlaneDrawer can return early; the cursor shows again only if
    // that method reaches its end.
    _cursor->Hide();
    if (MapEditor::PlaneDrawer()) RefreshPlaneDrawer();
    _marks->Begin();
    _timerEditor->DrawGizmos(*_marks);
    _soundEditor->DrawGizmos(*_marks);
    MapEditor::DrawGizmos(*_marks);
    _marks->End();
}

void Marker::TurnWheel() {
    const Input& input = Input::Get();
    // The conversion drops fractions, so a turn of 0.6 in one frame counts as nothing.
    const int notches = int(input.Wheel());
    if (!notches) return;
    if (input.IsShiftHeld()) {
        _size = std::clamp(_size + notches, 1, 20);
        _initialParams.OnSizeChanged(_size);
    }
    if (input.IsAltHeld()) {
        const bool isTerritory = MapEditor::CurrentEditType() == MatrixType::Territory;
        const std::int64_t most = isTerritory ? std::numeric_limits<int>::max() : 1;
        // The sum is made in 64 bits so that the largest int plus 1 is clamped back instead of
        // overflowing. A matrix other than Territory takes only 0 and 1.
        _territoryId = int(std::clamp<std::int64_t>(std::int64_t(_territoryId) + notches, 0, most));
        _initialParams.OnTerritoryIdChanged(_territoryId);
    }
}

void Marker::RefreshPlaneDrawer() {
    const Input& input = Input::Get();
    if (!MapEditor::ActiveEditMode() || Pointers::Get().IsOverInterface(input.Pointer())) return;
    const Vec2 point = InteractionSystem::CameraControl().ScreenToWorldPoint(input.Pointer());
    const Vec2 place = VectorExtension::toGridDimension(point);
    // Negative places are refused before the conversion to whole cells, which drops fractions:
    // -0.4 would otherwise pass as cell 0.
    if (place.x < 0 || place.y < 0 || !MapEditor::TwoDimensionalGrid().Contains(Int2(place))) return;

    // A release off the grid or over the interface has returned above, so the tools stay armed for
    // another try.
    if (input.WasReleased(Key::MouseRight))
        for (IMapEditorClick* tool : _clickComponents) {
            if (!tool->IsActiveMode()) continue;
            tool->ClickOnMap(point);
            _zoneSelectedEditor.ClickOnMap(point);
            tool->SetIsActiveMode(false);
        }
    if (input.IsHeld(Key::MouseRight)) {
        // Returns before SetCursor too: while the button is held for an armed tool, nothing is
        // painted and the cursor stays hidden.
        if (std::ranges::any_of(_clickComponents, &IMapEditorClick::IsActiveMode)) return;
        Paint(Int2(place));
    }
    _cursor->SetCursor(int(place.x), int(place.y), GetCursorColor());
}

void Marker::Paint(Int2 middle) {
    if (!MapEditor::SaveSatisfied()) {
        // Paint runs in each frame while the button is held, so the warning is tied to the press
        // to log it once.
        if (Input::Get().WasPressed(Key::MouseRight))
            Log::Warning("This is not the chosen matrix: load that one first");
        return;
    }
    MatrixContainer& grid = MapEditor::TwoDimensionalGrid();
    // Size 1 covers one cell; size 3 runs from -2 to 2, which makes 5 by 5.
    for (int dx = 1 - _size; dx < _size; ++dx)
        for (int dy = 1 - _size; dy < _size; ++dy) {
            // Negative coordinates fold back onto cells that the brush covers anyway: with middle
            // 1 and size 3, -1 becomes 1, inside the range 0 to 3.
            const Int2 cell(std::abs(middle.x + dx), std::abs(middle.y + dy));
            if (!grid.Contains(cell)) continue;
            grid[cell] = _territoryId;
            MapEditor::PlaneDrawer()->SetColorNode(cell, _territoryId);
        }
}

// ---- zones

void Marker::OnZoneSelected(int zoneSid) {
    for (IMapEditorClick* tool : _clickComponents) tool->SelectZone(zoneSid);
    // A zone without a centre leaves the zoom text as it was.
    if (const ZoneCenterParams* center = _timerEditor->TimersParam().Find(zoneSid))
        _scaleCoefInp->SetText(GeneralNumber(center->ZoomCoef));
    ShowDistances();
}
void Marker::ShowDistances() {
    const ZoneSoundParams* sound = _soundEditor->ZoneSoundsParams().Find(_zoneSelectedEditor.SelectedZone());
    if (!sound) return;
    _minCoefSound->SetText(GeneralNumber(sound->MinDistance));
    _maxCoefSound->SetText(GeneralNumber(sound->MaxDistance));
}

namespace {
// Gives no value when the text can't be parsed. The callers run ShowDistances either way, so the
// stored distance replaces a refused text if the zone has a sound.
std::optional<float> ParseDistance(const InputField& field) {
    const auto value = ParseEditorNumber(field.Text());
    if (!value) Log::Error("Incorrect zoom scale value");
    return value;
}
}  // namespace

void Marker::OnSoundMinChange() {
    if (const auto value = ParseDistance(*_minCoefSound)) _soundEditor->SetMinCoef(*value);
    ShowDistances();
}
void Marker::OnSoundMaxChange() {
    if (const auto value = ParseDistance(*_maxCoefSound)) _soundEditor->SetMaxnCoef(*value);
    ShowDistances();
}

void Marker::OnSaveParams() {
    AttemptInEditor([this] { _paramsSaveLoader.SaveParams(Zones()); });
}
void Marker::OnLoadParams() {
    AttemptInEditor([this] {
        UnsavedWork work;
        _paramsSaveLoader.AddUnsaved(work, Zones());
        if (!MapEditor::MayLose(work)) return;
        // Asked before LoadParams, which makes the current world's file the held one; afterwards
        // the answer would be true whatever the tools show.
        const bool wereOfCurrentWorld = _paramsSaveLoader.IsOfCurrentWorld();
        const auto params = _paramsSaveLoader.LoadParams();
        // If the file is missing, zones of the current world stay in the tools, while those of
        // another world give way to an empty set.
        if (params || !wereOfCurrentWorld) ShowZones(params.value_or(MapZoneParams()));
    });
}
void Marker::ShowZones(const MapZoneParams& zones) {
    _timerEditor->LoadParams(zones.CenterParams);
    _soundEditor->LoadParams(zones.SoundParams);
}

void Marker::Describe(Fields<Marker>& f) {
    f.Base<Component>();
    f("scaleCoefInp", &Marker::_scaleCoefInp);
    f("showScaleCoef", &Marker::_showScaleCoef);
    f("gridOpacity", &Marker::_gridOpacity);
    f("soundVolume", &Marker::_soundVolume);
    f("showGridInCloseZone", &Marker::_showGridInCloseZone);
    f("minCoefSound", &Marker::_minCoefSound);
    f("maxCoefSound", &Marker::_maxCoefSound);
    f("spawnPointsView", &Marker::_spawnPointsView);
    f.Method("OnActivateCenterZoneMode", &Marker::OnActivateCenterZoneMode);
    f.Method("OnActivateSelectZoneMode", &Marker::OnActivateSelectZoneMode);
    f.Method("OnActivateStartRoadPosition", &Marker::OnActivateStartRoadPosition);
    f.Method("OnActivateSelectStartRoad", &Marker::OnActivateSelectStartRoad);
    f.Method("OnActivateSoundSet", &Marker::OnActivateSoundSet);
    f.Method("OnZoomScaleChange", &Marker::OnZoomScaleChange);
    f.Method("OnSoundMinChange", &Marker::OnSoundMinChange);
    f.Method("OnSoundMaxChange", &Marker::OnSoundMaxChange);
    f.Method("OnSoundVolumeChange", &Marker::OnSoundVolumeChange);
    f.Method("InShowBorderChange", &Marker::InShowBorderChange);
    f.Method("OnSaveParams", &Marker::OnSaveParams);
    f.Method("OnLoadParams", &Marker::OnLoadParams);
}
