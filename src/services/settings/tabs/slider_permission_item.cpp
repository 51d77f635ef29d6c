/*
 * Ties one slider to a volume in AudioManager, with _permission choosing the same volume in both
 * directions: Refresh reads it into the slider, and OnValueChanged writes it back.
 */
#include "services/settings/tabs/slider_permission_item.h"

#include "economy/audio/audio_manager.h"

void SliderPermissionItem::Refresh() {
    _slider->SetValue(_permission == SliderPermission::Music ? AudioManager::MusicVolume()
                                                             : AudioManager::SoundVolume());
}

void SliderPermissionItem::OnValueChanged() {
    // Whatever is not Music counts as the sounds, just as in Refresh.
    if (_permission == SliderPermission::Music)
        AudioManager::SetMusicVolume(_slider->Value());
    else
        AudioManager::SetSoundVolume(_slider->Value());
}

void SliderPermissionItem::Describe(Fields<SliderPermissionItem>& f) {
    f("slider", &SliderPermissionItem::_slider);
    f("permission", &SliderPermissionItem::_permission);
    f.Method("OnValueChanged", &SliderPermissionItem::OnValueChanged);
}
