/*
 * Opens the system's audio output and lets the mixer fill its buffers on the device's thread. A
 * failed opening is undone at once, and `_isMine` stays false, so the destructor closes only what
 * this object opened. The mixer must outlive the device, because the callback holds its address.
 */
#include "engine/sound/sound_device.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <memory>
#include <stdexcept>

#include "engine/core/log.h"
#include "engine/sound/sound_mixer.h"

SoundDevice::SoundDevice(SoundMixer& mixer) {
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) {
        Log::Info("no sound: {}", SDL_GetError());
        return;
    }
    // A buffer of 512 sound frames takes only 12 ms, so a tap's sound does not lag behind what is seen.
    if (Mix_OpenAudioDevice(SoundMixer::Rate, AUDIO_S16SYS, 2, 512, nullptr, 0) != 0) {
        Log::Info("no sound: {}", Mix_GetError());
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        return;
    }
    _isMine = true;
    Mix_HookMusic(
        [](void* self, Uint8* stream, int bytes) {
            // A frame is two samples of 2 bytes each, so 2048 bytes are 512 frames.
            static_cast<SoundMixer*>(self)->Render(reinterpret_cast<std::int16_t*>(stream), std::size_t(bytes) / 4);
        },
        &mixer);
}

SoundDevice::~SoundDevice() {
    if (!_isMine) return;
    Mix_HookMusic(nullptr, nullptr);  // returns when the device's thread has left the mixer
    Mix_CloseAudio();
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

bool SoundDevice::IsOpen() {
    // The library answers how many times audio was opened, which is 0 while it is closed.
    return Mix_QuerySpec(nullptr, nullptr, nullptr) > 0;
}

std::vector<std::int16_t> SoundDevice::Decode(std::string_view file) {
    const std::unique_ptr<Mix_Chunk, decltype(&Mix_FreeChunk)> chunk(
        Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), int(file.size())), 1), Mix_FreeChunk);
    if (!chunk) throw std::runtime_error(Mix_GetError());
    const auto* samples = reinterpret_cast<const std::int16_t*>(chunk->abuf);
    // Only whole frames are kept: 10 bytes would give 2 frames, so 4 samples. They are copied
    // before the chunk is freed.
    return {samples, samples + chunk->alen / 4 * 2};
}
