#pragma once
#include <string>

#include "engine/scene/component.h"
#include "engine/sound/sound_player.h"

/// A source of sound that belongs to an object: heard from where the object stands, until the source is switched off.
class AudioSource : public Component, public SoundSource {
public:
    bool PlayOnEnable = false;

    /// Chooses the clip by its name; an empty name takes the clip away.
    void SetClipName(const std::string& name);
    using SoundSource::SetClip;

    static void Describe(Fields<AudioSource>& f);

protected:
    void OnEnable() override;
    void OnLateUpdate() override;
    void OnDisable() override { Stop(); }
};
