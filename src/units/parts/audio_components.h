#pragma once
#include <string>

#include "engine/sound/audio_source.h"

class UnitBase;

/// A loop that a world's view places on its map: the harbour, the surf.
class AmbientSound : public AudioSource {
public:
    static void Describe(Fields<AmbientSound>& f);

protected:
    /// Its clip comes with the content, so it is looked up only now.
    void OnEnable() override;

private:
    std::string _sound;
};

/// A sound that comes from a unit's place. It is silent until it is enabled and played.
class BaseAudioComponent {
public:
    virtual ~BaseAudioComponent() = default;

    void Enable(bool isEnabled);
    /// Takes the loop of a town or of the woods, by whether the unit is an open zone. What plays goes on with it.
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

/// What a zone sounds like, from where the world's structure says.
class TerritoryAudioComponent final : public BaseAudioComponent {
public:
    explicit TerritoryAudioComponent(UnitBase& zone);
};

/// The sound of one building, heard about as far as the building is high.
class UnitAudioComponent final : public BaseAudioComponent {
public:
    explicit UnitAudioComponent(UnitBase& unit);
};

/// Once a world has been loaded: its own sounds and those of its zones begin.
void StartAmbientSound();
