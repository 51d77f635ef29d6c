#pragma once
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/sound/sound_player.h"
#include "gamedata/assets_container.h"

/// All sounds by name. They come in one bundle, so those of a newly loaded bundle replace the earlier ones.
class AudioList final : public BaseBundlesAssetContainer {
public:
    static constexpr std::string_view FullName = "Core.SceneNavigation.LoadedFromBundlesAssetContainers.AudioList";

    /// Returns a sound by its name; null when there is none.
    const SoundClip* GetAudio(const std::string& name) const;

    void ReceiveAssetsFromBundle(const Bundle::AssetList& assets) override;
    void UnloadAssets() override { _audioClips.clear(); }

private:
    std::unordered_map<std::string, Ref<const SoundClip>> _audioClips;
};

namespace AudioHelper {
/// Gives a source of sound the clip of this name, or takes its clip away when there is none.
const SoundClip* LoadAudio(SoundSource& audioSource, const std::string& clipName);
}  // namespace AudioHelper
