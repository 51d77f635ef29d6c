#pragma once
#include <array>
#include <cstdint>
#include <functional>
#include <future>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/fields.h"
#include "engine/core/geometry.h"
#include "engine/core/ref.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_device.h"
#include "engine/sound/sound_mixer.h"

/// How a sound grows fainter between its minimum and its maximum distance, beyond which it is not heard: fast at first,
/// as in nature, or evenly.
enum class Rolloff { Logarithmic, Linear };
inline auto Names(Rolloff) {
    return EnumNames<Rolloff>{{"Logarithmic", Rolloff::Logarithmic}, {"Linear", Rolloff::Linear}};
}

/// A source of sound, which plays one clip at a time. It follows the application's clock alone, and so does the same
/// without a loudspeaker. Volumes and places may change every frame and are heard without steps.
class SoundSource {
public:
    bool Loop = false;
    float Volume = 1;
    float SpatialBlend = 0;  // 0 sounds the same everywhere, 1 comes from `Place`
    float MinDistance = 1, MaxDistance = 500;
    ::Rolloff Rolloff = ::Rolloff::Logarithmic;
    float Spread = 0;  // degrees; 0 is a point, 180 is all around
    Vec2 Place{0, 0};

    SoundSource();
    ~SoundSource();
    SoundSource(const SoundSource&) = delete;
    SoundSource& operator=(const SoundSource&) = delete;

    /// The chosen clip; null when it was unloaded, though its sound goes on if it plays.
    const SoundClip* Clip() const { return _clip.Get(); }
    /// Chooses the clip. Another one ends what is playing; null means silence.
    void SetClip(const SoundClip* clip);
    /// Plays from the beginning, even when the clip is playing already.
    void Play();
    void Stop();
    /// Pauses the clip. `Unpause` goes on from there, and does nothing to a clip that was not paused.
    void Pause();
    void Unpause();
    bool IsPlaying() const;
    /// How many seconds of the clip have been played.
    double Position() const;

private:
    friend class SoundPlayer;
    enum class State { Stopped, Playing, Paused };

    Ref<const SoundClip> _clip;
    std::shared_ptr<const SoundData> _data;
    State _state = State::Stopped;
    double _start = 0;     // when the clip's present round began, pauses taken out
    double _pausedAt = 0;  // seconds into the clip
    int _channel = -1;     // the mixer's channel, while the source can be heard
};

/// Plays all sources of sound, and keeps the clips by name. The `SoundPlayer` must exist for as long as any source
/// does.
class SoundPlayer : public Current<SoundPlayer> {
public:
    enum class Output { Loudspeaker, None };
    /// A function that gives a file's content, or no value when there is no such file.
    using Reader = std::function<std::optional<std::string>(std::string_view name)>;

    SoundPlayer(Output output, Reader read);

    /// Where the listener is: over the middle of the screen, and the higher, the more of the world the screen shows.
    Vec2 ListenerPlace{0, 0};
    float ListenerHeight = 0;

    /// The clip of the file "sounds/NAME.wav" or ".ogg", kept once read. Null for a missing or broken file, logged the
    /// first time.
    const SoundClip* Clip(std::string_view name);
    /// To be called when new content has come, so that clips are read anew.
    void ForgetClips() { _clips.clear(); }

    /// How loud the listener hears a source on the left and on the right.
    SoundMixer::Gains Heard(const SoundSource& source) const;

    /// Keeps all sounds going. Called once a frame, after everything has moved.
    void Update();
    /// Silences all sounds while the application is away; they keep their places, as its clock stands still, too.
    void SetAway(bool isAway) { _mixer.SetHeld(isAway); }

private:
    friend class SoundSource;

    std::unique_ptr<Asset> Read(std::string_view name) const;
    /// Begins the next round of a looped source, and ends any other source that is over.
    void Advance(SoundSource& source);
    /// Brings what is heard in line with the source's state. Only audible sources hold a channel, so a world may have
    /// any number.
    void Render(SoundSource& source);
    /// The clip's data with its samples; null while a packed clip is still being unpacked in the background.
    std::shared_ptr<const SoundData> Playable(const std::shared_ptr<const SoundData>& data);
    void ForgetUnpacked();
    enum class Ending { FadesOut, PlaysOut };
    void Release(SoundSource& source, Ending ending);

    Reader _read;
    std::map<std::string, std::unique_ptr<Asset>, std::less<>> _clips;  // null for missing clips
    std::vector<SoundSource*> _sources;
    std::map<std::shared_ptr<const SoundData>, std::shared_future<std::shared_ptr<const SoundData>>> _unpacked;
    struct ChannelUse {
        std::shared_ptr<const SoundData> Data;
        const SoundSource* Source = nullptr;  // null while a sound that was let go dies away
    };
    std::array<ChannelUse, SoundMixer::Channels> _uses;
    SoundMixer _mixer;
    std::optional<SoundDevice> _device;
};
