/*
 * Passes the sound name from a template to the shared player of sound effects.
 */
#include "ui/framework/panel_base.h"

#include "economy/audio/audio_manager.h"

void PlaySound::Play(std::string soundName) {
    AudioManager::SfxPlayer.Play(soundName);
}
