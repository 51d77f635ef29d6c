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

/// A number for each particle by chance; in content a number or [least, most].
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

/// What an effect looks like, from "particles/NAME.json"; content/particles/README.md explains the fields to artists.
/// Lengths are in units of the object: on a canvas it is scaled up.
struct ParticleEffect {
    enum class Shape { Point, Circle, Ring, Box };
    struct Burst {
        float At = 0;
        Range Count{10};
        static void Describe(Fields<Burst>& f);
    };

    std::vector<std::string> Sprites;
    std::vector<Color> Colors;  // one of them for each particle
    bool IsLight = false;       // brightens what is behind it
    int Most = 200;             // at one time

    // when
    float Duration = 1;
    bool Loops = false, IsWarm = false;  // warm: as if it had been running for a while
    float Rate = 0;                      // a second
    std::vector<Burst> Bursts;

    // where and whereto
    Shape From = Shape::Point;
    float Radius = 0.5f;
    float Flat = 1;  // height of circles and rings by their width: 0.5 lies on the ground
    Vec2 Box{1, 1};
    float Direction = 90, Spread = 0;  // degrees; 0 is to the right
    bool GoesOutwards = false;         // away from the middle of the shape instead
    bool MovesAlong = false;           // with the object, instead of staying where it was left in the world

    // each particle
    Range Life{1}, Speed{1}, Size{0.1f}, Angle{0}, Spin{0};
    Vec2 Gravity{0, 0};
    float Drag = 0;  // part of the speed lost in a second
    Range Sway{0};   // to and fro while it falls, as leaves do
    float SwaysPerSecond = 0.5f;
    float TumblesPerSecond = 0;  // shows its narrow side now and then, as paper does
    Curve SizeOverLife = Curve::Constant(1), AlphaOverLife = Curve::Constant(1);
    std::vector<Color> ColorsOverLife;

    static void Describe(Fields<ParticleEffect>& f);
};
inline auto Names(ParticleEffect::Shape) {
    using enum ParticleEffect::Shape;
    return EnumNames<ParticleEffect::Shape>{{"point", Point}, {"circle", Circle}, {"ring", Ring}, {"box", Box}};
}

/// All effects by name, each read when it is first wanted.
class ParticleEffects : public Current<ParticleEffects> {
public:
    /// Null, logged once, when there is no such effect.
    const ParticleEffect* Find(const std::string& name);
    /// Gives each system its own row of chances, the same in every run.
    std::uint64_t NextSeed() { return _chance.Next(); }

private:
    std::map<std::string, std::unique_ptr<ParticleEffect>> _effects;
    RandomSource _chance{11};
};

/// Many small pictures that fly, fall and fade: confetti, smoke, leaves. It plays when it is shown, unless told
/// otherwise. One that has come to rest costs nothing.
class ParticleSystem : public Renderable {
public:
    /// Its own copy: what is changed here concerns this system alone.
    ParticleEffect Effect;
    bool PlaysWhenShown = true;
    Color Tint;

    void SetEffect(const std::string& name);

    /// From the beginning, with the systems below it.
    void Play();
    /// No new particles; those that fly go on.
    void Stop();
    void Clear();
    void Emit(int count);
    bool IsPlaying() const { return _isEmitting || !_particles.empty(); }
    int Count() const { return int(_particles.size()); }

    /// Particles come from all over a picture's shape, or a mesh's, wherever that stands.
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
    std::vector<Vertex> _vertices;  // kept for their memory
    Ref<const SpriteRenderer> _source;
    Ref<const Object> _meshPlace;
    std::vector<Vec2> _meshCorners;  // three for each triangle
    std::vector<float> _meshAreas;   // summed up
    Rect _bounds;
    float _time = 0, _owed = 0;  // parts of particles that the rate has yet to bring
    bool _isEmitting = false;
};
