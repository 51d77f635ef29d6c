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

/// A cell that is reserved for one kind of scene.
struct SpawnPoint {
    MapAnimationSpawnPointData Data;
    bool HasAnimation = false;

    /// Nothing stands on it, and around it nothing but resources and roads.
    bool IsValid() const;
};

/// A kind of scene with all that playing it needs.
struct Programme {
    struct Step {
        std::string Clip;
        float Seconds = 0;  // with its repetitions
    };
    MapAnimationDataItem AdminData;
    Ref<const AnimatorController> Controller;
    Step Spawn{}, DeSpawn{};  // without a clip when it has none
    std::vector<Step> Idles{};
};

}  // namespace map_animations

/// One scene on the map: it comes, plays, goes, waits unseen, and comes again as any scene at any free point.
class MapAnimationEntity : public Component {
public:
    /// The service outlives its routine, and owns what `SetDependency` gets.
    void Initialize(MapAnimationSpawnService& service);
    /// Takes the point, and stands there.
    void SetDependency(const map_animations::Programme& programme, map_animations::SpawnPoint& point);

    /// From the beginning, or on with its wait; nothing happens while it plays.
    void Play();
    void Pause() { GetObject().SetActive(false); }

    /// Null while it waits for its next turn.
    const map_animations::SpawnPoint* SpawnPoint() const { return _spawnPoint; }

protected:
    void AddPicture();
    /// From its coming to its going.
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
