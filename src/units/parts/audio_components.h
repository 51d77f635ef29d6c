#pragma once
#include <string>

#include "engine/sound/audio_source.h"

class UnitBase;

/// A sound that plays again and again at a place on a world's map, such as the harbour or the surf.
class AmbientSound : public AudioSource {
public:
    static void Describe(Fields<AmbientSound>& f);

protected:
    /// Looks up the sound's clip only when the sound is switched on, since the clip comes with the downloaded content.
    void OnEnable() override;

private:
    std::string _sound;
};

/// A sound that comes from a unit's place. It is silent until it is enabled and played.
class BaseAudioComponent {
public:
    virtual ~BaseAudioComponent() = default;

    void Enable(bool isEnabled);
    /// Chooses the repeated sound: that of a town for an open zone, of the woods for a closed one. A zone that is heard
    /// already goes on with the new sound.
    void RefreshAudioState();
    void RefreshAudioState(const std::string& audioName);
    void PlayOnce();
    void PLayCircle();
    void StopSound();

protected:
    explicit BaseAudioComponent(UnitBase& unit);

    UnitBase& _unit;
    AudioSource& _source;

private:
    std::string _audioName;
};

/// The sound of a zone of land. It comes from the place that the world's design data names.
class TerritoryAudioComponent final : public BaseAudioComponent {
public:
    explicit TerritoryAudioComponent(UnitBase& zone);
};

/// The sound of one building. It is heard about as far away as the building is high.
class UnitAudioComponent final : public BaseAudioComponent {
public:
    explicit UnitAudioComponent(UnitBase& unit);
};

/// Starts the sounds of a world and of its zones, once the world has been loaded.
void StartAmbientSound();
