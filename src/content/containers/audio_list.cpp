/*
 * Keeps the sound clips of the latest bundle by asset name and assigns them to sound sources.
 */
#include "content/containers/audio_list.h"

#include "content/content_manager.h"

const SoundClip* AudioList::GetAudio(const std::string& name) const {
    const auto found = _audioClips.find(name);
    // The table does not own its clips, so a clip that has been destroyed also gives null.
    return found == _audioClips.end() ? nullptr : found->second.Get();
}

void AudioList::ReceiveAssetsFromBundle(const Bundle::AssetList& assets) {
    _audioClips.clear();
    // If two clips share a name, the first one stays.
    for (const auto& asset : assets)
        if (auto* clip = dynamic_cast<const SoundClip*>(asset.Get())) _audioClips.emplace(clip->AssetName(), clip);
}

const SoundClip* AudioHelper::LoadAudio(SoundSource& audioSource, const std::string& clipName) {
    const SoundClip* clip = ContentManager::LoadedBundles<AudioList>().GetAudio(clipName);
    audioSource.SetClip(clip);
    return clip;
}
