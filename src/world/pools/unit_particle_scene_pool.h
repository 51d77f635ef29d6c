#pragma once
#include <string>
#include <vector>

#include "engine/scene/scene.h"

/// The effects over a unit: letters show that it sleeps, a shine that its bubble waits for a tap.
enum class ParticleType { zZz, Radiance };
inline auto Names(ParticleType) {
    return EnumNames<ParticleType>{{"zZz", ParticleType::zZz}, {"Radiance", ParticleType::Radiance}};
}

/// Lends particle effects to units and takes them back for the next one:
///
///     _shine = &pool.AllocateParticle(ParticleType::Radiance, bubble);
///     pool.ReleaseParticle(ParticleType::Radiance, *_shine);
class UnitParticleScenePool : public Component {
public:
    struct ParticlePoolEntry {
        ParticleType Type{};
        std::string Template;
        std::vector<Ref<Object>> Storage, ActivePool;  // idle effects, and those in use
        static void Describe(Fields<ParticlePoolEntry>& f) {
            f("Type", &ParticlePoolEntry::Type);
            f("Template", &ParticlePoolEntry::Template);
        }
    };

    /// Starts the routine that destroys half of the idle effects every now and then.
    void Initialize();
    /// Lends an effect, and puts it at the anchor's place; null when there is no such effect.
    Object* AllocateParticle(ParticleType type, Object& anchor);
    void ReleaseParticle(ParticleType type, Object& effect);

    static void Describe(Fields<UnitParticleScenePool>& f) {
        f.Base<Component>();
        f("effects", &UnitParticleScenePool::_pool);
    }

private:
    ParticlePoolEntry* Find(ParticleType type);
    Routine CleanPool();

    std::vector<ParticlePoolEntry> _pool;
    RoutineHandle _cleanPoolRoutine;
};
