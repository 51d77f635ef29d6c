/*
 * Builds the containers below the map object and keeps a list of the map's sounds. The containers
 * start as null pointers, so OnCreate must have run before an accessor reaches for one. The list
 * pairs each sound with its share of the map's volume: Initialize and AddAudioSource fill it,
 * while EnableSound, SetVolume and PlayingSources walk it and skip empty references.
 */
#include "world/map_system.h"

#include "engine/sound/audio_source.h"
#include "world/pools/objects_scene_pool.h"
#include "world/pools/unit_particle_scene_pool.h"

void MapSystem::OnCreate() {
    HiddenSingleton::OnCreate();
    static constexpr const char* names[] = {"Preview",        "Territory", "Grid",          "Unit",
                                            "CarsAndCitizen", "Animals",   "MapAnimations", "PoolAnimationContainer",
                                            "Popups"};
    // Checks only the number of names. Their order must follow Container too, as At uses the enum
    // value as index.
    static_assert(std::size(names) == std::size_t(Container::Count));
    for (std::size_t i = 0; i < std::size(names); ++i) _containers[i] = &GetObject().AddChild(names[i]);
}

ObjectsScenePool& MapSystem::ObjectsScenePool() {
    return Instance().GetObject().GetOrAdd<::ObjectsScenePool>();
}
UnitParticleScenePool& MapSystem::ParticlesScenePool() {
    return Instance().GetObject().GetOrAdd<UnitParticleScenePool>();
}

void MapSystem::Initialize() {
    // Sounds added before this call are dropped, unless they stand below Preview.
    Instance()._audioSources.clear();
    for (AudioSource* source : Preview().AllBelow<AudioSource>(true)) AddAudioSource(*source);
    ParticlesScenePool().Initialize();
}

void MapSystem::EnableSound(bool isEnabled) {
    for (const auto& [source, share] : Instance()._audioSources)
        if (source) source->GetObject().SetActive(isEnabled);
}

void MapSystem::SetVolume(float volume) {
    // Does nothing while there is no map: the sound volume is first set before there is any scene.
    if (MapSystem* map = Existing())
        for (const auto& [source, share] : map->_audioSources)
            if (source) source->Volume = volume * share;
}

void MapSystem::AddAudioSource(AudioSource& source) {
    // A source added at 0.5 plays at 0.2 after SetVolume(0.4), so add it before its volume is
    // scaled.
    Instance()._audioSources.push_back({&source, source.Volume});
}

std::vector<const AudioSource*> MapSystem::PlayingSources() {
    std::vector<const AudioSource*> playing;
    for (const auto& [source, share] : Instance()._audioSources)
        if (source && source->IsPlaying()) playing.push_back(source.Get());
    return playing;
}
