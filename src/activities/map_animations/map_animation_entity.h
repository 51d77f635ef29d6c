#pragma once
#include <string>
#include <vector>

#include "engine/scene/object.h"
#include "gamedata/life/map_animation_model.h"
#include "gamedata/world/world_structure_model.h"

class Animator;
class AnimatorController;
class MapAnimationSpawnService;
class SpriteRenderer;

namespace map_animations {

/// A cell that is reserved for one kind of animated scene.
struct SpawnPoint {
    MapAnimationSpawnPointData Data;
    bool HasAnimation = false;

    /// True when nothing stands on the cell, and nothing but roads and resources (trees, rocks) around it.
    bool IsValid() const;
};

/// A kind of animated scene with all that is needed to play it.
struct Programme {
    struct Step {
        std::string Clip;
        float Seconds = 0;  // with all repetitions
    };
    MapAnimationDataItem AdminData;
    Ref<const AnimatorController> Controller;
    Step Spawn{}, DeSpawn{};  // without a clip when the scene has none
    std::vector<Step> Idles{};
};

}  // namespace map_animations

/// One animated scene on the map: it appears, plays, leaves, waits unseen, and comes back as any kind of scene at any
/// free point.
class MapAnimationEntity : public Component {
public:
    /// Prepares the animated scene. `service` owns what `SetDependency` gets, and must outlive the scene's routine.
    void Initialize(MapAnimationSpawnService& service);
    /// Makes this an animated scene of the given kind, and occupies its point on the map.
    void SetDependency(const map_animations::Programme& programme, map_animations::SpawnPoint& point);

    /// Starts the animated scene from its beginning, or continues its wait. Does nothing while it plays.
    void Play();
    void Pause() { GetObject().SetActive(false); }

    /// The point on the map that the animated scene occupies, null while it waits for its next turn.
    const map_animations::SpawnPoint* SpawnPoint() const { return _spawnPoint; }

protected:
    void AddPicture();
    Routine ShowScene();

    Animator* _animator = nullptr;
    SpriteRenderer* _renderer = nullptr;

private:
    Routine LifeCycle();
    TimedWait ShowAnimation(const map_animations::Programme::Step& step);
    void Leave();

    MapAnimationSpawnService* _service = nullptr;
    const map_animations::Programme* _programme = nullptr;
    map_animations::SpawnPoint* _spawnPoint = nullptr;
    float _waitLeft = 0;
    RoutineHandle _life;
};
