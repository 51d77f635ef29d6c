#pragma once
#include <filesystem>

#include "engine/scene/component.h"
#include "save/sync/save_data_helper.h"
#include "tools/map_editor/map_editor_files.h"

class Aditional;
class GridStatusPlaneDrawer;
class MapData;
class MapInform;
class MapMarks;
class MapSize;
class Marker;
class RoadReplace;

/// Lets a developer change a world in the running game: `./play --map-editor`. The README in `src/tools` tells how. The
/// static functions work on the scene's only editor.
class MapEditor : public Component {
public:
    /// The world and the type of the matrix (a value for each cell of the map) that the editor has created or loaded.
    struct Snapshot {
        int WorldId = 0;  // 0 while there is no grid yet
        MatrixType Type = MatrixType::Walkable;
    };

    /// Prepares the editor, and returns a function to be called when the world has been loaded.
    std::function<void()> InitialInitialize();

    // ---- what is being edited
    static bool ActiveEditMode() { return _instance && _instance->_isActiveEditMode; }
    static MatrixType CurrentEditType() { return _instance->_currentEditType; }
    static const MapCharacteristic& CurrentMapCharacteristic() { return _instance->_mapCharacteristic; }
    /// Changes the chosen world's characteristic: its camera and its bridge. Refuses, with a warning, until the
    /// characteristic has been loaded, since the change could not be saved.
    static void ChangeCharacteristic(const std::function<void(MapCharacteristic&)>& change);
    /// Returns the road tile that leads out of the world; null until the world's characteristic has been loaded.
    static RoadReplace* BridgeTile();
    static WorldName CurrentWorldId();
    /// The edited matrix, a value for each cell of the map; empty until one has been created or loaded.
    static MatrixContainer& TwoDimensionalGrid() { return _instance->_twoDimensionalGrid; }
    /// Draws the edited matrix over the map, a colour for each cell; null while there is no matrix.
    static GridStatusPlaneDrawer* PlaneDrawer() { return _instance->_planeDrawer.Get(); }
    /// True when road tiles may be laid where they join no road. Nothing sets it.
    static bool IsRoadCanBeSpawnEverywhere() { return _instance && _instance->_isRoadCanBeSpawnEverywhere; }
    /// The folder with the files of the chosen world.
    static std::filesystem::path ParamsPath();
    static std::filesystem::path GetCurrentMatrixPath();
    /// True when there is a file from which the chosen matrix of cells can be loaded.
    static bool LoadSatisfied();
    /// True when the edited cells belong to the chosen world and matrix, and can be saved there.
    static bool SaveSatisfied();

    // ---- the view
    /// Switches between painting the map and playing.
    void ChangeEditMode();
    /// Shows or hides buildings, people and animals.
    static void EnableUnits(bool enable);
    /// Shows or hides the game's own interface, loading screen included.
    static void ShowInterface(bool isShown);
    void SetGridOpacity();
    void SetGridKeepParams();
    static void DrawGizmos(MapMarks& marks);

    // ---- files
    void MapTypeChange(MatrixType type);
    void Create();
    void Load();
    void Save();
    void LoadUnits();
    void ClearUnits();
    void SaveWorldData();
    /// True when no work would be lost, or the developer insists: they have just been warned of the same loss, and have
    /// not tried to save since.
    static bool MayLose(const UnsavedWork& work);
    /// True when loading the chosen world loses no unsaved work, or the developer insists after a warning.
    static bool MayTravel();
    /// True when the start save, which new players get, has the latest units on the map, or the developer insists on
    /// doing without them.
    static bool MayLeaveUnits();

    static void Describe(Fields<MapEditor>& f);

protected:
    void OnUpdate() override;

private:
    void OnWorldLoaded();
    void OnNextWorldLoaded();
    void CreateTwoDimensionalGrid(MatrixContainer cells);
    void AddUnsavedMatrix(UnsavedWork& work) const;
    void AddUnsavedUnits(UnsavedWork& work) const;
    bool MayLeaveMatrix() const;
    void HoldUnits();
    std::string UnitsText() const;
    void CloseWindow();

    static inline Ref<MapEditor> _instance;

    Ref<MapInform> _inform;
    Ref<MapSize> _size;
    Ref<MapData> _data;
    Ref<Marker> _marker;
    Ref<Aditional> _aditional;
    Ref<Object> _worldMarks;  // the parent of all that the editor shows on the map

    std::optional<StartSaveDrafts> _drafts;
    Snapshot _snapshot;
    HeldFile _heldMatrix, _heldCharacteristic, _heldUnits;
    UnsavedWork _told;
    double _toldAt = 0;
    bool _isActiveEditMode = false, _isRoadCanBeSpawnEverywhere = false;
    MatrixType _currentEditType = MatrixType::Walkable;
    MapCharacteristic _mapCharacteristic;
    WorldName _characteristicWorld = WorldName::Undefined;  // the world of `_mapCharacteristic`
    MatrixContainer _twoDimensionalGrid;
    Ref<GridStatusPlaneDrawer> _planeDrawer;
};
