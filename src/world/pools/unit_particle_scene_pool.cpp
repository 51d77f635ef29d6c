/*
 * Lends effects to units and keeps the returned ones for reuse. AllocateParticle moves an effect
 * from the idle list to the active one, or creates it from the template, and ReleaseParticle moves
 * it back. A routine started by Initialize destroys some of the idle effects from time to time, so
 * that a rush doesn't fill the store for good.
 */
#include "world/pools/unit_particle_scene_pool.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/scene/template.h"

namespace {
constexpr double SecondsBetweenCleanings = 30;

// Resets the place, turn and size after the change of parent, so that nothing remains from the
// last use.
void Attach(Object& effect, Object& parent) {
    effect.SetParent(&parent);
    effect.SetPosition({0, 0});
    effect.SetRotation(0);
    effect.SetScale(1);
}
}  // namespace

void UnitParticleScenePool::Initialize() {
    // Further calls keep the running routine; a second one would clean the same store as well.
    if (!_cleanPoolRoutine.IsRunning()) _cleanPoolRoutine = Start(CleanPool());
}

UnitParticleScenePool::ParticlePoolEntry* UnitParticleScenePool::Find(ParticleType type) {
    const auto entry = std::ranges::find(_pool, type, &ParticlePoolEntry::Type);
    if (entry != _pool.end()) return &*entry;
    Log::Error("there is no effect {} for units", NameOf(type));
    return nullptr;
}

Object* UnitParticleScenePool::AllocateParticle(ParticleType type, Object& anchor) {
    ParticlePoolEntry* entry = Find(type);
    if (!entry) return nullptr;
    Object* effect = nullptr;
    // Idle references may be empty by now; these are dropped until a living effect turns up or the
    // store is exhausted.
    while (!effect && !entry->Storage.empty()) {
        effect = entry->Storage.back().Get();
        entry->Storage.pop_back();
    }
    if (!effect) effect = Templates::Get().Create(entry->Template, &anchor);
    if (!effect) return nullptr;
    Attach(*effect, anchor);
    entry->ActivePool.emplace_back(effect);
    effect->SetActive(true);
    return effect;
}

void UnitParticleScenePool::ReleaseParticle(ParticleType type, Object& effect) {
    ParticlePoolEntry* entry = Find(type);
    // Ignores an effect that was released already: it would be lent to two units at once.
    if (!entry || std::erase_if(entry->ActivePool, [&](const auto& own) { return own == &effect; }) == 0) return;
    // Forgets effects that were destroyed with the objects to which they were lent: nobody will release them.
    std::erase_if(entry->ActivePool, [](const auto& own) { return !own; });
    // Back below the pool, the idle effect no longer depends on the object to which it was lent.
    Attach(effect, GetObject());
    effect.SetActive(false);
    entry->Storage.emplace_back(&effect);
}

Routine UnitParticleScenePool::CleanPool() {
    for (;;) {
        co_await Seconds(SecondsBetweenCleanings);
        // A single idle effect stays, as 1 / 2 is 0.
        for (ParticlePoolEntry& entry : _pool)
            for (std::size_t i = 0; i < entry.Storage.size() / 2; ++i) {
                if (Object* effect = entry.Storage.back().Get()) effect->Destroy();
                entry.Storage.pop_back();
            }
    }
}
