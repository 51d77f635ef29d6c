/*
 * Gives places on the map and units their sounds. A unit's component makes its own source,
 * switched off at first, and the derived constructors then set how far and from where it is heard.
 * A zone's clip follows from whether the zone is open, and StartAmbientSound has the zones choose
 * their clips before it sets the volume and turns the map's sound on.
 */
#include "units/parts/audio_components.h"

#include "content/containers/audio_list.h"
#include "economy/audio/audio_manager.h"
#include "gamedata/world/world_structure_model.h"
#include "units/parts/components_creator.h"
#include "units/units_manager.h"
#include "world/map_system.h"
#include "world/zones/zone_creation_service.h"

namespace {

void LoadMapSound(AudioSource& source, const std::string& name) {
    if (!AudioHelper::LoadAudio(source, name)) Log::Error("there is no sound {} for the map", name);
}

}  // namespace

void AmbientSound::Describe(Fields<AmbientSound>& f) {
    f.Base<AudioSource>();
    f("sound", &AmbientSound::_sound);
}

void AmbientSound::OnEnable() {
    Loop = true;
    SpatialBlend = 1;
    LoadMapSound(*this, _sound);
    Play();
}

// ---- the sounds of units

BaseAudioComponent::BaseAudioComponent(UnitBase& unit)
    : _unit(unit), _source(ComponentsCreator::CreateAudioComponent(unit)) {
    _source.SpatialBlend = 1;
    // The source stays off while the derived constructors fill in its distances, place and
    // looping.
    Enable(false);
}

void BaseAudioComponent::Enable(bool isEnabled) {
    _source.GetObject().SetActive(isEnabled);
}

void BaseAudioComponent::RefreshAudioState() {
    // An empty answer leaves the sound as it is, whereas an answer of false selects the woods.
    if (const auto isOpen = _unit.UnitData.IsZoneOpen()) RefreshAudioState(*isOpen ? "CityLoop" : "ForestLoop");
}
void BaseAudioComponent::RefreshAudioState(const std::string& audioName) {
    if (audioName == _audioName) return;
    // The name is kept even when loading fails, so further calls with it neither load nor log
    // again.
    _audioName = audioName;
    // Asked before the clip is replaced, so that a source that was silent stays silent.
    const bool wasPlaying = _source.IsPlaying();
    LoadMapSound(_source, audioName);
    if (wasPlaying) _source.Play();
}

void BaseAudioComponent::PlayOnce() {
    _source.Play();
}
void BaseAudioComponent::PLayCircle() {
    _source.Loop = true;
    _source.Play();
}
void BaseAudioComponent::StopSound() {
    // PlayOnce leaves Loop as it finds it, so a single sound after a repeated one needs StopSound
    // in between.
    _source.Loop = false;
    _source.Stop();
}

TerritoryAudioComponent::TerritoryAudioComponent(UnitBase& zone) : BaseAudioComponent(zone) {
    const int sid = zone.UnitData.SId();
    const WorldStructureDataTerritory* territory = ZoneCreationService::FindTerritory(sid);
    // A zone without a territory, or a territory without sound settings, gets the default
    // settings.
    const ZoneSoundParams sound =
        territory ? territory->ZoneSoundParams.value_or(ZoneSoundParams()) : ZoneSoundParams();
    _source.MinDistance = sound.MinDistance;
    _source.MaxDistance = sound.MaxDistance;
    _source.Volume = sound.SoundVolume;
    _source.GetObject().SetWorldPosition(sound.Position);
    _source.Loop = _source.PlayOnEnable = true;
    // The zones 426 and 430 lie beside the first town, and their sounds are heard all over it.
    if (sid == 426 || sid == 430) {
        _source.Rolloff = Rolloff::Linear;
        _source.Spread = 100;
    }
    MapSystem::AddAudioSource(_source);
}

UnitAudioComponent::UnitAudioComponent(UnitBase& unit) : BaseAudioComponent(unit) {
    // An aim target of size 6 gives a nearest distance of 3 and a farthest of 6.
    _source.MinDistance = unit.UnitView->AimTargetSize() / 2;
    _source.MaxDistance = 2 * _source.MinDistance;
}

void StartAmbientSound() {
    for (const UnitBase* zone : UnitsManager::GetMany.ByType(UnitClass::ZoneUnit))
        zone->AudioComponent->RefreshAudioState();
    MapSystem::SetVolume(AudioManager::SoundVolume());
    MapSystem::EnableSound(true);
}
