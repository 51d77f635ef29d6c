#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/random.h"
#include "engine/motion/curve.h"
#include "engine/render/components/renderable.h"
#include "engine/render/draw_list.h"
#include "engine/render/pictures/sprite.h"

class SpriteRenderer;
struct Mesh;

/// Limits between which each particle gets a number by chance. In content: a number, or [least, most].
struct Range {
    float Min = 0, Max = 0;
    Range() = default;
    Range(float both) : Min(both), Max(both) {}
    Range(float min, float max) : Min(min), Max(max) {}
    float Pick(RandomSource& chance) const { return Min == Max ? Min : chance.Float(Min, Max); }
    friend bool operator==(const Range&, const Range&) = default;
};
template <>
struct ValueTypeFor<Range> final : TypedValue<Range> {
    const char* Expected() const override { return "a number or [least, most]"; }
    void Write(JsonWriter& out, const void* value, FieldFlags) const override;
    void Int(Slot slot, std::int64_t value, const ReadContext&) const override { As(slot) = float(value); }
    void Float(Slot slot, double value, const ReadContext&) const override { As(slot) = float(value); }
    void BeginArray(Slot, const ReadContext&) const override {}
    Slot Element(Slot slot, int index, const ReadContext&) const override;
    void End(Slot slot, int count, const ReadContext&) const override;
};

/// What a particle effect looks like, from "particles/NAME.json"; content/particles/README.md explains the fields to
/// artists. Lengths are in units of the object that shows the effect; on a canvas that object is scaled up.
struct ParticleEffect {
    enum class Shape { Point, Circle, Ring, Box };
    struct Burst {
        float At = 0;
        Range Count{10};
        static void Describe(Fields<Burst>& f);
    };

    std::vector<std::string> Sprites;
    std::vector<Color> Colors;  // each particle gets one of these
    bool IsLight = false;       // particles brighten what is behind them
    int Most = 200;             // particles at one time

    // ---- when particles appear
    float Duration = 1;
    bool Loops = false, IsWarm = false;  // warm: as if the effect had been running for a while
    float Rate = 0;                      // particles a second
    std::vector<Burst> Bursts;

    // ---- where particles appear, and where they fly
    Shape From = Shape::Point;
    float Radius = 0.5f;
    float Flat = 1;  // height of circles and rings, as part of their width: 0.5 lies on the ground
    Vec2 Box{1, 1};
    float Direction = 90, Spread = 0;  // degrees; 0 is to the right
    bool GoesOutwards = false;         // particles fly away from the middle of the shape, not in `Direction`
    bool MovesAlong = false;           // particles move with the object, instead of staying behind in the world

    // ---- what each particle does
    Range Life{1}, Speed{1}, Size{0.1f}, Angle{0}, Spin{0};
    Vec2 Gravity{0, 0};
    float Drag = 0;  // how fast the speed is lost
    Range Sway{0};   // how far a particle swings to and fro while it falls, as leaves do
    float SwaysPerSecond = 0.5f;
    float TumblesPerSecond = 0;  // how often a particle turns its narrow side to the player, as falling paper does
    Curve SizeOverLife = Curve::Constant(1), AlphaOverLife = Curve::Constant(1);
    std::vector<Color> ColorsOverLife;

    static void Describe(Fields<ParticleEffect>& f);
};
inline auto Names(ParticleEffect::Shape) {
    using enum ParticleEffect::Shape;
    return EnumNames<ParticleEffect::Shape>{{"point", Point}, {"circle", Circle}, {"ring", Ring}, {"box", Box}};
}

/// All particle effects by name, each read from its file when it is first needed.
class ParticleEffects : public Current<ParticleEffects> {
public:
    /// The effect called `name`; null, logged once, when there is none.
    const ParticleEffect* Find(const std::string& name);
    /// A new seed for a particle system's random numbers. Every run of the game gets the same seeds in the same order.
    std::uint64_t NextSeed() { return _chance.Next(); }

private:
    std::map<std::string, std::unique_ptr<ParticleEffect>> _effects;
    RandomSource _chance{11};
};

/// Many small pictures that fly, fall and fade: confetti, smoke, leaves. The effect plays when its object is shown,
/// unless `PlaysWhenShown` is off. A system in which nothing flies costs nothing.
class ParticleSystem : public Renderable {
public:
    /// The particle system's own copy of its effect, which may be changed.
    ParticleEffect Effect;
    bool PlaysWhenShown = true;
    Color Tint;

    void SetEffect(const std::string& name);

    /// Plays the effect from the beginning, with the particle systems on the object's children.
    void Play();
    /// Ends the flow of new particles, also on the object's children; those that are flying go on.
    void Stop();
    void Clear();
    void Emit(int count);
    bool IsPlaying() const { return _isEmitting || !_particles.empty(); }
    int Count() const { return int(_particles.size()); }

    /// Lets particles appear all over the shape of a picture or a mesh, wherever that stands.
    void EmitFrom(const SpriteRenderer* sprite);
    void EmitFrom(const Mesh& mesh, const Object& where);

    Rect Bounds() const override { return _bounds; }
    void Draw(DrawList& list) override;

    static void Describe(Fields<ParticleSystem>& f);

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    struct Particle {
        Vec2 position, velocity;
        float age, life, size, angle, spin, sway, phase;
        std::uint16_t sprite, color;
    };
    template <class Action>
    void ForAllBelow(Action action);
    void Begin();
    void FindSprites();
    void Advance(float seconds);
    void EmitDue(float seconds);
    void Spawn(float age);
    Vec2 PickPlace(bool& isInWorld);
    void Measure();
    Color ColorOf(const Particle& particle, float part) const;

    RandomSource _chance{1};
    std::vector<Particle> _particles;
    std::vector<Ref<const Sprite>> _sprites;
    std::vector<Vertex> _vertices;  // kept to reuse their memory
    Ref<const SpriteRenderer> _source;
    Ref<const Object> _meshPlace;
    std::vector<Vec2> _meshCorners;  // three for each triangle
    std::vector<float> _meshAreas;   // of each triangle and all before it
    Rect _bounds;
    float _time = 0, _owed = 0;  // owed: the part of a particle that is due by the rate
    bool _isEmitting = false;
};
