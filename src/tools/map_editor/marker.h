#pragma once
#include <functional>
#include <optional>

#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/progress_bar.h"
#include "tools/map_editor/map_editor_files.h"
#include "tools/map_editor/road_tools.h"
#include "tools/map_editor/spawn_points_view.h"
#include "tools/map_editor/zone_tools.h"

class Cursor;
class MapMarks;

/// Reads and writes the file with the centres and sounds of a world's zones.
class MapZoneParamsSaveLoader {
public:
    static std::filesystem::path ParamsPath();
    /// Reads the zone parameters of the chosen world. No value, which is logged, when it has none.
    std::optional<MapZoneParams> LoadParams();
    void SaveParams(const MapZoneParams& params);
    /// True when the zone parameters in the tools belong to the chosen world, or none have been loaded yet.
    bool IsOfCurrentWorld() const { return _held.Is({}) || _held.Is(ParamsPath()); }
    bool IsLoaded() const { return !_held.Is({}); }
    void AddUnsaved(UnsavedWork& work, const MapZoneParams& params) const { _held.AddTo(work, ToJson(params)); }

private:
    HeldFile _held;
};

/// The map editor's brush and panel of tools. The right mouse button paints, or clicks for the armed tool. The wheel
/// changes the brush's size with Shift, and what it paints with Alt.
class Marker : public Component {
public:
    struct InitialParams {
        std::function<void(int)> OnSizeChanged, OnTerritoryIdChanged;
        Object* WorldMarks = nullptr;  // the parent of all that the tools show on the map
    };
    static int Size() { return _this->_size; }                // the brush has 2 * Size - 1 cells on each side
    static int TerritoryId() { return _this->_territoryId; }  // the number that the brush paints

    void InitialInitialize(InitialParams params);
    /// Removes from the map what belongs to the previous world.
    void OnWorldLoaded();
    /// Adds the unsaved zone parameters and spawn points to the list `work`.
    void AddUnsaved(UnsavedWork& work);
    /// Handles the mouse, and draws the cursor and the tools' lines. Called once a frame.
    void Refresh();
    Color GetCursorColor() const;

    // ---- buttons that arm a tool
    void OnActivateCenterZoneMode() { ArmInZones(*_timerEditor); }
    void OnActivateSelectZoneMode() { Arm(_zoneSelectedEditor); }
    void OnActivateStartRoadPosition() { Arm(_roadMoverEditor); }
    void OnActivateSelectStartRoad() { Arm(_roadSelectorEditor); }
    void OnActivateSoundSet() { ArmInZones(*_soundEditor); }

    // ---- how the grid looks
    float GetGridOpacity() const { return _gridOpacity->Value(); }
    int GetGridStencilPass() const;

    // ---- the selected zone
    void OnZoomScaleChange() { _timerEditor->SetCoef(_scaleCoefInp->Text()); }
    void OnSoundMinChange();
    void OnSoundMaxChange();
    void OnSoundVolumeChange() { _soundEditor->SetSoundVolume(_soundVolume->Value()); }
    void InShowBorderChange() { _timerEditor->IsShowScaleCoef = _showScaleCoef->IsOn(); }
    void OnSaveParams();
    void OnLoadParams();

    static void Describe(Fields<Marker>& f);

protected:
    void OnCreate() override { _this = this; }

private:
    static void Arm(IMapEditorClick& tool);
    /// Arms a tool that places something in zones. Loads the world's zone parameters first, since a later load would
    /// replace what the tool has placed.
    void ArmInZones(IMapEditorClick& tool);
    void TurnWheel();
    void RefreshPlaneDrawer();
    void Paint(Int2 middle);
    void OnZoneSelected(int zoneSid);
    /// Shows how near and how far the selected zone is heard, by the stored values, which may differ from the typed
    /// ones.
    void ShowDistances();
    MapZoneParams Zones() const { return {_timerEditor->TimersParam(), _soundEditor->ZoneSoundsParams()}; }
    void ShowZones(const MapZoneParams& zones);

    static inline Ref<Marker> _this;

    int _size = 1, _territoryId = 0;
    InitialParams _initialParams;
    Ref<InputField> _scaleCoefInp, _minCoefSound, _maxCoefSound;
    Ref<Toggle> _showScaleCoef, _showGridInCloseZone;
    Ref<Slider> _gridOpacity, _soundVolume;
    Ref<SpawnPointsView> _spawnPointsView;
    Cursor* _cursor = nullptr;
    MapMarks* _marks = nullptr;

    std::optional<MapEditorTimer> _timerEditor;
    MapEditorZoneSelected _zoneSelectedEditor;
    MapEditorRoadMover _roadMoverEditor;
    std::optional<MapEditorSounds> _soundEditor;
    MapEditorRoadSelector _roadSelectorEditor;
    MapZoneParamsSaveLoader _paramsSaveLoader;
    std::vector<IMapEditorClick*> _clickComponents;  // all tools, in the order in which a click reaches them
};
