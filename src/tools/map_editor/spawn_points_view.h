#pragma once
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/toggle.h"
#include "tools/map_editor/map_editor_click.h"
#include "tools/map_editor/map_editor_files.h"
#include "tools/map_editor/spawn_points.h"

/// Shows the selected spawn point of animals, with the buttons that change it.
class AnimalSpawnPointView : public Component {
public:
    void UpdateView(AnimalSpawnPoint* point);
    void OnPlusRadius() { ChangeRadius(1); }
    void OnMinusRadius() { ChangeRadius(-1); }
    void OnPlusSpawnLimit() { ChangeSpawnLimit(1); }
    void OnMinusSpawnLimit() { ChangeSpawnLimit(-1); }
    static void Describe(Fields<AnimalSpawnPointView>& f);

private:
    void ChangeRadius(int by);
    void ChangeSpawnLimit(int by);
    Ref<Label> _spawnPointId, _xCoordinate, _yCoordinate, _radiusText, _spawnLimitText;
    Ref<AnimalSpawnPoint> _activeSpawnPoint;
};

class MapAnimationSpawnPointView : public Component {
public:
    void UpdateView(MapAnimationSpawnPoint* point);
    void OnFlip();
    static void Describe(Fields<MapAnimationSpawnPointView>& f);

private:
    Ref<Label> _spawnPointId, _xCoordinate, _yCoordinate;
    Ref<Toggle> _flipX;
    Ref<MapAnimationSpawnPoint> _activeSpawnPoint;
};

/// Reads and writes the points of a world at which animals and animated scenes appear.
class SpawnPointsParamsLoader {
public:
    static std::filesystem::path ParamsPath();
    /// Reads the chosen world's spawn points. No value, which is logged, when it has none.
    std::optional<SpawnPointsData> LoadParams();
    void SaveParams(const SpawnPointsData& params);
    bool IsOfCurrentWorld() const { return _held.Is(ParamsPath()); }
    void AddUnsaved(UnsavedWork& work, const SpawnPointsData& params) const { _held.AddTo(work, ToJson(params)); }

private:
    HeldFile _held;
};

/// Recognises short taps on the map among everything else that fingers do there.
class SpawnPointsClickHandler : public Watched {
public:
    static constexpr double ClickTime = 0.8;  // seconds
    static constexpr float ClickDelta = 1;    // pixels

    void Initialize(std::function<void(Object& tapped)> onTap);

private:
    void BeganInput();
    void EndInput() const;

    std::function<void(Object& tapped)> _onTap;
    double _startClickTme = 0;
    Vec2 _startClickPosition{0, 0};
};

/// Places the points at which animals and animated scenes appear on the map. A right click creates or moves a point,
/// and a tap selects one.
class SpawnPointsView : public Component, public IMapEditorClick {
public:
    enum class SpawnPointType { Animals, MapAnimations };

    void InitialInitialize(Object& pointsParent);
    /// Lists the kinds of animated scenes that the new world offers, and removes another world's points.
    void OnWorldLoaded();
    /// Adds the unsaved spawn points to the list `work`.
    void AddUnsaved(UnsavedWork& work);

    // ---- buttons
    void OnLoadClick();
    void OnSaveClick();
    void OnCreateClick();
    void OnChangeSpawnPointType();
    void DeleteSpawnPoint();
    void DeSelectSpawnPoint();

    // ---- a tool: it stays armed while a point is selected
    void ClickOnMap(Vec2 position) override;
    bool IsActiveMode() const override;
    void SetIsActiveMode(bool value) override { _isActiveMode = value; }
    Color MarkerColor() const override { return {1, 0, 1}; }
    void SelectZone(int) override {}

    static void Describe(Fields<SpawnPointsView>& f);

private:
    bool IsOfAnimals() const { return _activeSpawnPointType == SpawnPointType::Animals; }
    void ShowPoints(SpawnPointType type);
    /// Copies the spawn points on the map back into the record that is saved.
    void Collect();
    void Select(Object& tapped);
    void ShowSelected();
    void ShowControls(bool areShown);

    Ref<Dropdown> _spawnPointTypeDropdown, _mapAnimationTypeDropdown;
    Ref<Object> _saveButton, _createButton;
    Ref<AnimalSpawnPointView> _animalSpawnPointView;
    Ref<MapAnimationSpawnPointView> _mapAnimationSpawnPointView;

    SpawnPointsData _params;
    SpawnPointsParamsLoader _paramsLoader;
    SpawnPointsClickHandler _clickHandler;
    std::optional<AnimalSpawnPointService> _animalSpawnPoint;
    std::optional<MapAnimationSpawnPointService> _mapAnimationSpawnPoint;
    bool _isActiveMode = false;  // true when the next click creates a point
    SpawnPointType _activeSpawnPointType = SpawnPointType::Animals;
    std::vector<int> _dropdownIDs;  // the ids of the scenes in the drop-down
};
inline auto Names(SpawnPointsView::SpawnPointType) {
    using enum SpawnPointsView::SpawnPointType;
    return EnumNames<SpawnPointsView::SpawnPointType>{{"Animals", Animals}, {"MapAnimations", MapAnimations}};
}
