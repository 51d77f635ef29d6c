/*
 * Turns the state of sound sources, which follows the clock alone, into channels of a mixer.
 * Playing, pausing and stopping a source only change its state and let go of its channel; `Update`
 * then ends or advances the playing sources and starts or adjusts a channel for those loud enough.
 * Packed clips are unpacked on another thread, and their sources stay silent meanwhile. The player
 * holds a channel's samples until the mixer reports it free, since the mixer is handed a bare
 * pointer.
 */
#include "engine/sound/sound_player.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/sound/ogg_reader.h"

namespace {

double Now() {
    return Clock::Get().RealTime();
}

// Asks without waiting. The future must be valid and its task not deferred, or it would never
// count as ready.
bool IsReady(const auto& future) {
    return future.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::shared_ptr<const SoundData> Unpacked(std::shared_ptr<const SoundData> packed) {
    return std::make_shared<const SoundData>(SoundData{packed->Length, OggReader(packed->Packed).ReadAll(), {}});
}

}  // namespace

// ---- sources

SoundSource::SoundSource() {
    SoundPlayer::Get()._sources.push_back(this);
}

SoundSource::~SoundSource() {
    if (!SoundPlayer::Exists()) return;
    SoundPlayer& player = SoundPlayer::Get();
    player.Release(*this, SoundPlayer::Ending::FadesOut);
    std::erase(player._sources, this);
}

void SoundSource::SetClip(const SoundClip* clip) {
    _clip = clip;
    const auto data = clip ? clip->Data : nullptr;
    // Compares the sound data, not the clips, so choosing the same sound again does not interrupt
    // it.
    if (data == _data) return;
    Stop();
    _data = data;
}

void SoundSource::Play() {
    Stop();
    if (!_data) return;
    _state = State::Playing;
    _start = Now();
}

void SoundSource::Stop() {
    _state = State::Stopped;
    SoundPlayer::Get().Release(*this, SoundPlayer::Ending::FadesOut);
}

void SoundSource::Pause() {
    if (!IsPlaying()) return;
    // Must come before the state changes, because `Position` answers a paused source with the old
    // `_pausedAt`.
    _pausedAt = Position();
    _state = State::Paused;
    SoundPlayer::Get().Release(*this, SoundPlayer::Ending::FadesOut);
}

void SoundSource::Unpause() {
    if (_state != State::Paused) return;
    _state = State::Playing;
    // Moves the start past the pause: paused at 3 s and resumed at 100, the start becomes 97.
    _start = Now() - _pausedAt;
}

bool SoundSource::IsPlaying() const {
    // `_data` is not null in this state: `Play` refuses without it, and `SetClip` stops the source
    // before replacing it.
    return _state == State::Playing && (Loop || Now() - _start < _data->Length);
}

double SoundSource::Position() const {
    if (_state == State::Paused) return _pausedAt;
    return IsPlaying() ? std::fmod(Now() - _start, _data->Length) : 0;
}

// ---- the player

SoundPlayer::SoundPlayer(Output output, Reader read) : _read(std::move(read)) {
    if (output == Output::Loudspeaker) _device.emplace(_mixer);
}

const SoundClip* SoundPlayer::Clip(std::string_view name) {
    auto found = _clips.find(name);
    // Keeps a null result too, so a missing file is not looked for again.
    if (found == _clips.end()) found = _clips.emplace(name, Read(name)).first;
    return static_cast<const SoundClip*>(found->second.get());
}

std::unique_ptr<Asset> SoundPlayer::Read(std::string_view name) const {
    const std::string file = fmt::format("sounds/{}.wav", name);
    try {
        if (const std::optional<std::string> content = _read(file)) return SoundClip::Make(file, *content);
        if (const auto packed = _read(fmt::format("sounds/{}.ogg", name))) return SoundClip::Make(file, *packed);
        Log::Error("{}: there is no such sound", file);
    } catch (const std::runtime_error& error) {
        Log::Error("{}: {}", file, error.what());
    }
    return nullptr;
}

void SoundPlayer::Update() {
    for (SoundSource* source : _sources) {
        if (source->_state != SoundSource::State::Playing) continue;
        Advance(*source);
        if (source->_state == SoundSource::State::Playing) Render(*source);
    }
    for (int i = 0; i < SoundMixer::Channels; ++i)
        if (auto& data = _uses[std::size_t(i)].Data; data && _mixer.IsFree(i)) data.reset();
    ForgetUnpacked();
}

std::shared_ptr<const SoundData> SoundPlayer::Playable(const std::shared_ptr<const SoundData>& data) {
    if (data->Packed.empty()) return data;
    auto& unpacked = _unpacked[data];
    if (!unpacked.valid()) unpacked = std::async(std::launch::async, Unpacked, data);
    return IsReady(unpacked) ? unpacked.get() : nullptr;
}

/// Drops the unpacked samples of clips that no source plays: a minute of music takes 10 MB.
void SoundPlayer::ForgetUnpacked() {
    // Keeps an entry whose task still runs, since destroying the last future of `std::async` would
    // block the frame until the task ends.
    std::erase_if(_unpacked, [this](const auto& entry) {
        const auto isUser = [&](const SoundSource* source) {
            return source->_data == entry.first && source->_state != SoundSource::State::Stopped;
        };
        return std::ranges::none_of(_sources, isUser) && IsReady(entry.second);
    });
}

void SoundPlayer::Advance(SoundSource& source) {
    if (!source.IsPlaying()) {
        // Lets the loudspeaker play the clip to its end, since what is heard is a moment behind the clock.
        Release(source, Ending::PlaysOut);
        source._state = SoundSource::State::Stopped;
    } else if (source.Loop) {
        const double length = source._data->Length;
        // Skips whole rounds: with length 2, start 10 and time 15, the start becomes 14 and the
        // position stays 1. If `Loop` is then switched off, the clip ends with this round, at 16,
        // instead of at once.
        source._start += std::floor((Now() - source._start) / length) * length;
    }
}

void SoundPlayer::Render(SoundSource& source) {
    if (source._data->Samples.empty() && source._data->Packed.empty()) return;
    const SoundMixer::Gains gains = Heard(source);
    if (std::max(gains.Left, gains.Right) < 0.0005f) {
        Release(source, Ending::FadesOut);
    } else if (source._channel < 0) {
        const auto data = Playable(source._data);
        if (!data || data->Samples.empty()) return;
        // Starts where the clock has got to, which is past the beginning if the source was
        // inaudible or its clip still packed. Without a channel, the next `Update` tries again.
        source._channel = _mixer.Start(data->Samples.data(), data->Samples.size() / 2,
                                       std::size_t(source.Position() * SoundMixer::Rate), source.Loop, gains);
        if (source._channel >= 0) _uses[std::size_t(source._channel)] = {data, &source};
    } else if (_uses[std::size_t(source._channel)].Source == &source) {
        _mixer.Set(source._channel, source.Loop, gains);
    }  // else the loudspeaker was done a moment before the clock, and another source has the channel
}

void SoundPlayer::Release(SoundSource& source, Ending ending) {
    if (source._channel < 0) return;
    // Another source may have the channel by now, and its sound must go on.
    if (ChannelUse& use = _uses[std::size_t(source._channel)]; use.Source == &source) {
        // Stops a looped sound even when it was to play to its end: the mixer may not know yet that this round was the
        // last one, and would never end.
        if (ending == Ending::FadesOut || _mixer.IsLooping(source._channel)) _mixer.Stop(source._channel);
        use.Source = nullptr;
    }
    source._channel = -1;
}

SoundMixer::Gains SoundPlayer::Heard(const SoundSource& source) const {
    const Vec2 way = source.Place - ListenerPlace;
    const float distance = std::hypot(way.x, way.y, ListenerHeight);
    const float least = std::max(source.MinDistance, 0.001f), most = source.MaxDistance;
    float heard = 1;
    // Past this test, a distance above `least` means that `most` is greater too, so neither
    // formula divides by zero. With limits 1 and 5, a distance of 2 gives 0.75 linear and 0.375
    // logarithmic.
    if (distance >= std::max(least, most))
        heard = 0;
    else if (distance > least)
        heard = source.Rolloff == Rolloff::Linear ? (most - distance) / (most - least)
                                                  : (least / distance - least / most) / (1 - least / most);
    const float volume = source.Volume * (1 + source.SpatialBlend * (heard - 1));
    const float width = std::clamp(1 - source.Spread / 180, -1.0f, 1.0f);
    const float side = source.SpatialBlend * width * way.x / std::max(distance, least);
    // Keeps the sum of the squared gains the same for every side: at 0 both equal the volume, at 1
    // the left is 0 and the right about 1.41 times the volume.
    return {volume * std::sqrt(1 - side), volume * std::sqrt(1 + side)};
}
