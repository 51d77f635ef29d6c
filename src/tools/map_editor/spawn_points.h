#pragma once
#include <optional>

#include "activities/map_animations/map_animation_entity.h"
#include "engine/scene/template.h"
#include "gamedata/world/vector_extension.h"
#include "tools/grid.h"

/// A point on the map around which animals appear, with the cells that they come from.
class AnimalSpawnPoint : public Component {
public:
    using Data = AnimalSpawnPointData;
    static constexpr const char* Template = "tools/map_editor/animal_spawn_point";
    Data SpawnPointData;

    void Initialize(const Data& data);
    void UpdatePosition();
    void OnChangeRadius();
    void Destroy() { GetObject().Destroy(); }

    static void Describe(Fields<AnimalSpawnPoint>& f);

private:
    Ref<Grid> _grid;
};

/// A point on the map at which one kind of animated scene appears. In the editor, the scene plays over and over.
class MapAnimationSpawnPoint : public MapAnimationEntity {
public:
    using Data = MapAnimationSpawnPointData;
    static constexpr const char* Template = "tools/map_editor/map_animation_spawn_point";
    Data SpawnPointData;

    /// Shows the point with its animated scene, or with a plain mark if that kind of scene is unknown.
    void Initialize(const Data& data);
    /// Puts the animated scene at its point on the map, mirrored if the point's data says so.
    void UpdatePosition();
    void StartAnimation();
    void Destroy() { GetObject().Destroy(); }

    static void Describe(Fields<MapAnimationSpawnPoint>& f);

protected:
    void OnEnable() override;

private:
    Routine LifeCycle();

    Ref<Object> _plainMark;
    std::optional<map_animations::Programme> _programme;
    map_animations::SpawnPoint _point;
    RoutineHandle _life;
};

/// The map's spawn points of one kind, in the order of their file.
template <class Point>
class SpawnPointService {
public:
    using Data = typename Point::Data;
    explicit SpawnPointService(Object& parent) : _parent(parent) {}

    void Initialize(const std::vector<Data>& list) {
        CleanUp();
        for (const Data& data : list) Create(data);
    }
    Point* Create(const Data& data) {
        Point* point = Templates::Get().Create<Point>(Point::Template, &_parent);
        if (point) _spawnPoints.emplace_back(point)->Initialize(data);
        return point;
    }
    /// Moves the selected spawn point to `position`. When none is selected, creates one from `newData` and selects it.
    void Click(Vec2 position, Data newData) {
        if (!ActiveSpawnPoint) {
            newData.ID = NextId();
            ActiveSpawnPoint = Create(newData);
        }
        if (!ActiveSpawnPoint) return;
        ActiveSpawnPoint->SpawnPointData.Position = Int2(VectorExtension::gridDimension(position));
        ActiveSpawnPoint->UpdatePosition();
    }
    int NextId() const { return _spawnPoints.empty() ? 1 : _spawnPoints.back()->SpawnPointData.ID + 1; }
    /// Deletes the selected spawn point.
    void Delete() {
        std::erase(_spawnPoints, ActiveSpawnPoint);
        std::exchange(ActiveSpawnPoint, nullptr)->Destroy();
    }
    void CleanUp() {
        ActiveSpawnPoint = nullptr;
        for (const auto& point : std::exchange(_spawnPoints, {})) point->Destroy();
    }
    std::vector<Data> List() const {
        std::vector<Data> list;
        for (const auto& point : _spawnPoints) list.push_back(point->SpawnPointData);
        return list;
    }

    Ref<Point> ActiveSpawnPoint;  // the selected point, if any

private:
    Object& _parent;
    std::vector<Ref<Point>> _spawnPoints;
};
using AnimalSpawnPointService = SpawnPointService<AnimalSpawnPoint>;
using MapAnimationSpawnPointService = SpawnPointService<MapAnimationSpawnPoint>;
