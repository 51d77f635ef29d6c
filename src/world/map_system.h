#pragma once
#include <array>
#include <vector>

#include "foundation/scene/singletons.h"

class AudioSource;
class ObjectsScenePool;
class UnitParticleScenePool;

/// The map. Everything that is shown in the world stands below one of its containers, so that each kind of thing can be
/// found and cleared together.
///
///     root.SetParent(&MapSystem::Unit());
class MapSystem : public HiddenSingleton<MapSystem> {
public:
    static Object& Preview() { return Instance().At(Container::Preview); }  // the view of the current world
    static Object& Territory() { return Instance().At(Container::Territory); }
    static Object& Grid() { return Instance().At(Container::Grid); }
    static Object& Unit() { return Instance().At(Container::Unit); }
    static Object& CarsAndCitizen() { return Instance().At(Container::CarsAndCitizen); }
    static Object& Animals() { return Instance().At(Container::Animals); }
    static Object& MapAnimations() { return Instance().At(Container::MapAnimations); }
    static Object& PoolAnimationContainer() { return Instance().At(Container::PoolAnimationContainer); }
    static Object& Popups() { return Instance().At(Container::Popups); }  // over buildings and people

    static ::ObjectsScenePool& ObjectsScenePool();
    static UnitParticleScenePool& ParticlesScenePool();

    /// Takes over the sounds of a world that has just been loaded.
    static void Initialize();
    static void EnableSound(bool isEnabled);
    static void SetVolume(float volume);
    /// Adds a sound to the map, such as that of a zone. Its present volume becomes its share of the map's volume.
    static void AddAudioSource(AudioSource& source);
    static std::vector<const AudioSource*> PlayingSources();
    /// The object on which routines for the map's sounds run.
    static RoutineHost& AudioStarter() { return Instance(); }

protected:
    void OnCreate() override;

private:
    enum class Container {
        Preview,
        Territory,
        Grid,
        Unit,
        CarsAndCitizen,
        Animals,
        MapAnimations,
        PoolAnimationContainer,
        Popups,
        Count
    };
    Object& At(Container container) { return *_containers[std::size_t(container)]; }

    std::array<Object*, std::size_t(Container::Count)> _containers{};
    struct Sound {
        Ref<AudioSource> Source;
        float Share;
    };
    std::vector<Sound> _audioSources;
};
