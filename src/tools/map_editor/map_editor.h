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

/// Lets a developer change a world in the running game: `./play --map-editor`. The README beside this folder tells how.
/// Its static calls reach the one editor of the scene.
class MapEditor : public Component {
public:
    /// What the grid was created or loaded for.
    struct Snapshot {
        int WorldId = 0;  // 0: there is no grid yet
        MatrixType Type = MatrixType::Walkable;
    };

    /// Makes everything ready, and answers what is to be done when the world has been loaded.
    std::function<void()> InitialInitialize();

    // ---- what is being edited
    static bool ActiveEditMode() { return _instance && _instance->_isActiveEditMode; }
    static MatrixType CurrentEditType() { return _instance->_currentEditType; }
    static const MapCharacteristic& CurrentMapCharacteristic() { return _instance->_mapCharacteristic; }
    /// Refused, and told, before the chosen world's characteristic was loaded: what follows could not be saved.
    static void ChangeCharacteristic(const std::function<void(MapCharacteristic&)>& change);
    /// The tile that leads out of the world on the map; null before that one's characteristic was loaded.
    static RoadReplace* BridgeTile();
    static WorldName CurrentWorldId();
    /// The matrix, and the cells that show it; null until there is one.
    static MatrixContainer& TwoDimensionalGrid() { return _instance->_twoDimensionalGrid; }
    static GridStatusPlaneDrawer* PlaneDrawer() { return _instance->_planeDrawer.Get(); }
    /// Road tiles may be laid where they join no road. Nothing sets it.
    static bool IsRoadCanBeSpawnEverywhere() { return _instance && _instance->_isRoadCanBeSpawnEverywhere; }
    /// The folder of the chosen world, and in it the file of the chosen matrix.
    static std::filesystem::path ParamsPath();
    static std::filesystem::path GetCurrentMatrixPath();
    /// The chosen matrix has a file; the grid is that matrix.
    static bool LoadSatisfied();
    static bool SaveSatisfied();

    // ---- the view
    /// Between painting and playing.
    void ChangeEditMode();
    /// Buildings, people and animals.
    static void EnableUnits(bool enable);
    /// The game's own, which also shows that a world is being loaded.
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
    /// Whether nothing is lost, or the developer insists: he has just been told of the same, and has not tried to save.
    static bool MayLose(const UnsavedWork& work);
    /// By a journey to the chosen world.
    static bool MayTravel();
    /// When what stands on the map stays out of its start save.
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
    Ref<Object> _worldMarks;  // what the editor shows on the map

    std::optional<StartSaveDrafts> _drafts;
    Snapshot _snapshot;
    HeldFile _heldMatrix, _heldCharacteristic, _heldUnits;
    UnsavedWork _told;
    double _toldAt = 0;
    bool _isActiveEditMode = false, _isRoadCanBeSpawnEverywhere = false;
    MatrixType _currentEditType = MatrixType::Walkable;
    MapCharacteristic _mapCharacteristic;
    WorldName _characteristicWorld = WorldName::Undefined;  // for which it was loaded
    MatrixContainer _twoDimensionalGrid;
    Ref<GridStatusPlaneDrawer> _planeDrawer;
};
