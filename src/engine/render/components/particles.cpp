/*
 * Plays particle effects: reads them from content by name, lets particles appear, moves them and
 * draws them as quads. Begin restarts the effect's time and random numbers; from then on
 * OnLateUpdate calls Advance, which moves the living particles before EmitDue adds new ones
 * through Spawn, and then Measure, which fits the bounds to them. Positions are in the object's
 * space when the effect has MovesAlong and in the world's otherwise, and Spawn, Measure and Draw
 * must agree on this. Particles refer to sprites and colours by index, so those lists and the
 * particles belong together.
 */
#include "engine/render/components/particles.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <numbers>

#include "engine/assets/files.h"
#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/render/components/mesh_renderer.h"
#include "engine/render/components/sprite_renderer.h"

namespace {
constexpr float FullTurn = 2 * std::numbers::pi_v<float>;
constexpr float BeforeStart = -1e-6f;  // so that bursts at 0 are still to come
}  // namespace

// ---- effects

void ValueTypeFor<Range>::Write(JsonWriter& out, const void* value, FieldFlags) const {
    // A range from 3 to 3 is written as the plain number 3, one from 1 to 3 as [1, 3]. Reading
    // takes both forms.
    const Range& range = As(value);
    if (range.Min == range.Max) return out.Float(range.Min);
    out.BeginArray();
    out.Float(range.Min);
    out.Float(range.Max);
    out.EndArray();
}
Slot ValueTypeFor<Range>::Element(Slot slot, int index, const ReadContext&) const {
    if (index > 1) Refuse("more");
    // Points the reader at the member to fill, so the numbers land in the range directly: the
    // first in Min, the second in Max.
    return {&TypeOf<float>(), index == 0 ? &As(slot).Min : &As(slot).Max, 0, nullptr};
}
void ValueTypeFor<Range>::End(Slot, int count, const ReadContext&) const {
    if (count != 2) Refuse("fewer");
}

void ParticleEffect::Burst::Describe(Fields<Burst>& f) {
    f("at", &Burst::At);
    f("count", &Burst::Count);
}

void ParticleEffect::Describe(Fields<ParticleEffect>& f) {
    using E = ParticleEffect;
    f("sprites", &E::Sprites);
    f("colors", &E::Colors);
    f("light", &E::IsLight);
    f("most", &E::Most);
    f("duration", &E::Duration);
    f("loop", &E::Loops);
    f("warm", &E::IsWarm);
    f("rate", &E::Rate);
    f("bursts", &E::Bursts);
    f("shape", &E::From, ByName);
    f("radius", &E::Radius);
    f("box", &E::Box);
    f("flat", &E::Flat);
    f("direction", &E::Direction);
    f("spread", &E::Spread);
    f("outwards", &E::GoesOutwards);
    f("movesAlong", &E::MovesAlong);
    f("life", &E::Life);
    f("speed", &E::Speed);
    f("size", &E::Size);
    f("angle", &E::Angle);
    f("spin", &E::Spin);
    f("gravity", &E::Gravity);
    f("drag", &E::Drag);
    f("sway", &E::Sway);
    f("swaysPerSecond", &E::SwaysPerSecond);
    f("tumblesPerSecond", &E::TumblesPerSecond);
    f("sizeOverLife", &E::SizeOverLife);
    f("alphaOverLife", &E::AlphaOverLife);
    f("colorsOverLife", &E::ColorsOverLife);
}

const ParticleEffect* ParticleEffects::Find(const std::string& name) {
    // The empty entry is made before the file is read. If the file is missing or can't be read as
    // an effect, the entry stays null, and later calls return null without reading or logging
    // again.
    const auto [found, isNew] = _effects.try_emplace(name);
    if (!isNew) return found->second.get();
    const std::string file = "particles/" + name + ".json";
    const auto text = Files::Get().Read(file);
    if (!text) {
        Log::Error("there is no particle effect {}", name);
        return nullptr;
    }
    auto effect = std::make_unique<ParticleEffect>();
    try {
        FromJson(*text, *effect);
    } catch (const JsonError& e) {
        Log::Error("{}: {}", file, e.what());
        return nullptr;
    }
    return (found->second = std::move(effect)).get();
}

// ---- playing

void ParticleSystem::Describe(Fields<ParticleSystem>& f) {
    f.Base<Renderable>();
    f("playsWhenShown", &ParticleSystem::PlaysWhenShown);
    f("color", &ParticleSystem::Tint);
    f("effect", &ParticleSystem::SetEffect);
    f.Method("Play", &ParticleSystem::Play);
    f.Method("Stop", &ParticleSystem::Stop);
    f.Method("Emit", &ParticleSystem::Emit);
}

void ParticleSystem::SetEffect(const std::string& name) {
    const ParticleEffect* effect = ParticleEffects::Get().Find(name);
    // An unknown name leads to a default effect, which has no sprites and so shows nothing.
    Effect = effect ? *effect : ParticleEffect();
    // Must come before Begin, which keeps flying particles: the old ones would use their indices
    // on the new effect's sprites and colours.
    Clear();
    if (PlaysWhenShown && IsWorking()) Begin();
}

void ParticleSystem::OnEnable() {
    Renderable::OnEnable();
    if (PlaysWhenShown && !Effect.Sprites.empty()) Begin();
}

// Visits the object itself, then everything below it, depth first. The lambda is handed to itself
// as `self`, because it can't call itself by name.
template <class Action>
void ParticleSystem::ForAllBelow(Action action) {
    const auto visit = [&](const auto& self, Object& object) -> void {
        if (auto* system = object.Get<ParticleSystem>()) action(*system);
        for (const auto& child : object.Children()) self(self, *child);
    };
    visit(visit, GetObject());
}

void ParticleSystem::Play() {
    ForAllBelow([](ParticleSystem& system) { system.Begin(); });
}
void ParticleSystem::Stop() {
    ForAllBelow([](ParticleSystem& system) { system._isEmitting = false; });
}
void ParticleSystem::Clear() {
    _particles.clear();
    _isEmitting = false;
}

// Particles still flying from an earlier run stay and count towards the effect's most.
void ParticleSystem::Begin() {
    FindSprites();
    _chance = RandomSource(ParticleEffects::Get().NextSeed());
    _particles.reserve(std::size_t(std::max(Effect.Most, 0)));
    _time = BeforeStart;
    _owed = 0;
    _isEmitting = true;
    // Runs the effect ahead for one longest life, so that particles of many ages are there at
    // once: a Life.Max of 2 takes about 30 steps.
    if (Effect.IsWarm) {
        constexpr float step = 1.0f / 15;
        for (float done = 0; done < Effect.Life.Max; done += step) Advance(step);
    }
    if (!Effect.IsWarm) Advance(-BeforeStart);  // particles of the start are there at once
    Measure();
}

void ParticleSystem::FindSprites() {
    _sprites.clear();
    for (const std::string& name : Effect.Sprites)
        if (const Sprite* sprite = Atlases::Get().Find(name)) _sprites.emplace_back(sprite);
}

// Works without Begin, hence the search for sprites here. The flow of the effect isn't started;
// the new particles alone keep IsPlaying true until they are gone.
void ParticleSystem::Emit(int count) {
    if (_sprites.empty()) FindSprites();
    for (int i = 0; i < count; ++i) Spawn(0);
    Measure();
}

void ParticleSystem::OnLateUpdate() {
    if (!IsPlaying()) return;
    Advance(Clock::Get().FrameTime());
    Measure();
}

void ParticleSystem::Advance(float seconds) {
    // The exponential makes the loss of speed by drag independent of the frame rate: two steps of
    // 0.01 seconds keep as much as one of 0.02.
    const float keptSpeed = std::exp(-Effect.Drag * seconds);
    const Vec2 gravity = Effect.Gravity * seconds;
    for (std::size_t i = 0; i < _particles.size();) {
        Particle& one = _particles[i];
        one.age += seconds;
        if (one.age >= one.life) {
            // Filling the gap with the last particle spares moving all that follow. The index
            // stays where it is, so that the particle moved here gets its step too.
            one = _particles.back();
            _particles.pop_back();
            continue;
        }
        one.velocity = one.velocity * keptSpeed + gravity;
        one.position += one.velocity * seconds;
        one.angle += one.spin * seconds;
        ++i;
    }
    // Comes after the loop, because Spawn already moves new particles by their age; in the loop
    // they would get part of this step twice.
    EmitDue(seconds);
}

/// Adds the particles that are due within these seconds by the effect's rate and bursts, each as old as if it had
/// appeared exactly when it was due.
void ParticleSystem::EmitDue(float seconds) {
    // Each pass goes at most to the end of one round of the effect, and `seconds` keeps what is
    // left for the next. With a Duration of 1, a _time of 0.9 and 0.3 seconds, the first pass ends
    // at 1 and leaves 0.2.
    while (_isEmitting) {
        const float to = std::min(_time + seconds, Effect.Duration);
        seconds -= to - _time;
        for (const ParticleEffect::Burst& burst : Effect.Bursts) {
            // The start of the span is left out and its end included, so a burst on the border
            // between two frames comes once. A burst set later than Duration never comes.
            if (burst.At <= _time || burst.At > to) continue;
            const int count = int(std::lround(burst.Count.Pick(_chance)));
            // The age is the time left after this pass plus the time from the burst to the pass's
            // end: in the example above, a burst at 0.95 gives 0.2 + 1 - 0.95 = 0.25.
            for (int i = 0; i < count; ++i) Spawn(seconds + to - burst.At);
        }
        // With 2.5 owed at a rate of 10, two particles appear, due 0.15 and 0.05 seconds before
        // the pass ended, and 0.5 stays owed for the next pass. A rate of 0 adds nothing to _owed,
        // so the division isn't reached.
        for (_owed += (to - _time) * Effect.Rate; _owed >= 1; --_owed) Spawn(seconds + (_owed - 1) / Effect.Rate);
        _time = to;
        if (to < Effect.Duration) return;
        _time = BeforeStart;
        // Without a duration the effect ends after one pass even if it loops, as rounds of no
        // length would never use up the seconds.
        _isEmitting = Effect.Loops && Effect.Duration > 0;
    }
}

// ---- one particle

Vec2 ParticleSystem::PickPlace(bool& isInWorld) {
    // A sprite goes before a mesh, and a mesh before the effect's own shape. The first two give
    // places in the world, the shape gives one in the object's space; Spawn converts by this flag.
    isInWorld = true;
    if (const SpriteRenderer* source = _source.Get(); source && source->GetSprite()) {
        // Picks a point inside the sprite's outline by chance: first a level line across the outline, then a point on
        // one of the line's pieces inside it.
        const Sprite& sprite = *source->GetSprite();
        const auto& outline = sprite.Outline;
        Vec2 place = {_chance.Float(sprite.Bounds.Min.x, sprite.Bounds.Max.x),
                      _chance.Float(sprite.Bounds.Min.y, sprite.Bounds.Max.y)};
        float crossings[32];
        int count = 0;
        for (std::size_t i = 0; i < outline.size() && count < 32; ++i) {
            const Vec2 a = outline[i], b = outline[(i + 1) % outline.size()];
            // An edge counts when just one of its ends is above the level line. Level edges
            // therefore never count, which also keeps the division below from dividing by 0.
            if ((a.y > place.y) != (b.y > place.y))
                crossings[count++] = a.x + (b.x - a.x) * (place.y - a.y) / (b.y - a.y);
        }
        if (count >= 2) {
            // Once sorted, the crossings pair up into the pieces inside: 1, 2, 5, 7 means from 1
            // to 2 and from 5 to 7. With fewer than two crossings, the point picked within the
            // bounds stays.
            std::sort(crossings, crossings + count);
            const int piece = _chance.Int(0, count / 2) * 2;
            place.x = _chance.Float(crossings[piece], crossings[piece + 1]);
        }
        if (source->MirrorX) place.x = -place.x;
        if (source->MirrorY) place.y = -place.y;
        return source->GetObject().World().Apply(place);
    }
    if (const Object* object = _meshPlace.Get(); object && !_meshAreas.empty()) {
        const float area = _chance.Float(0, _meshAreas.back());
        // Finds the first running sum that reaches the number, so large triangles are picked more
        // often. With sums of 2 and 5, a number of 3 leads to the second triangle, whose corners
        // start at 3.
        const auto found = std::lower_bound(_meshAreas.begin(), _meshAreas.end(), area);
        const Vec2* corners = &_meshCorners[std::size_t(found - _meshAreas.begin()) * 3];
        float u = _chance.Float(0, 1), v = _chance.Float(0, 1);
        // u and v cover a parallelogram of twice the triangle's size. Points in its far half are
        // turned back into the triangle: 0.8 and 0.6 become 0.2 and 0.4.
        if (u + v > 1) u = 1 - u, v = 1 - v;
        return object->World().Apply(corners[0] + (corners[1] - corners[0]) * u + (corners[2] - corners[0]) * v);
    }
    isInWorld = false;
    switch (Effect.From) {
        case ParticleEffect::Shape::Point:
            break;
        case ParticleEffect::Shape::Circle:
        case ParticleEffect::Shape::Ring: {
            const float angle = _chance.Float(0, FullTurn);
            // The root spreads the particles evenly over the circle: a quarter of them falls
            // within half the radius, which is a quarter of the area.
            const float distance = Effect.From == ParticleEffect::Shape::Ring ? 1 : std::sqrt(_chance.Float(0, 1));
            return Vec2(std::cos(angle), std::sin(angle) * Effect.Flat) * (distance * Effect.Radius);
        }
        case ParticleEffect::Shape::Box:
            return {Effect.Box.x * _chance.Float(-0.5f, 0.5f), Effect.Box.y * _chance.Float(-0.5f, 0.5f)};
    }
    return {0, 0};
}

void ParticleSystem::Spawn(float age) {
    if (int(_particles.size()) >= Effect.Most || _sprites.empty()) return;
    Particle one;
    bool isInWorld;
    one.position = PickPlace(isInWorld);
    const Placement& place = GetObject().World();
    const Vec2 way = isInWorld ? one.position - place.Origin : one.position;
    float direction = glm::radians(Effect.Direction + _chance.Float(-0.5f, 0.5f) * Effect.Spread);
    // Undoes the flattening to get the direction on the round shape; the velocity is flattened
    // again below. With Flat 0.5, a way of (1, 0.5) means 45 degrees. A particle right in the
    // middle has no way outwards and takes Direction.
    if (Effect.GoesOutwards && way != Vec2(0)) direction = std::atan2(way.y / std::max(Effect.Flat, 1e-3f), way.x);
    one.velocity = Vec2(std::cos(direction), std::sin(direction)) * Effect.Speed.Pick(_chance);
    if (Effect.GoesOutwards) one.velocity.y *= Effect.Flat;
    one.life = std::max(Effect.Life.Pick(_chance), 1e-3f);
    one.size = Effect.Size.Pick(_chance);
    one.angle = glm::radians(Effect.Angle.Pick(_chance));
    one.spin = glm::radians(Effect.Spin.Pick(_chance));
    one.sway = Effect.Sway.Pick(_chance);
    one.phase = _chance.Float(0, 1);
    one.sprite = std::uint16_t(_chance.Int(0, int(_sprites.size())));
    one.color = std::uint16_t(_chance.Int(0, int(Effect.Colors.size())));
    one.age = age;
    // A particle due long ago, as after a slow frame, may already have ended its life.
    if (age >= one.life) return;

    if (Effect.MovesAlong) {
        // A place in the world is brought into the object's space, where the velocity already is.
        if (isInWorld) one.position = place.Inverse(one.position);
    } else {
        // Gives the particle the present scale of the effect's object, which the particle keeps wherever the object
        // goes.
        const float scale = glm::length(place.Y);
        if (!isInWorld) one.position = place.Apply(one.position);
        one.velocity = place.ApplyDirection(one.velocity);
        one.size *= scale;
        one.sway *= scale;
    }
    // Catches up on the flight since the particle was due, in a straight line without gravity or
    // drag.
    one.position += one.velocity * age;
    _particles.push_back(one);
}

// With null, particles appear on a mesh given earlier, or else on the effect's own shape.
void ParticleSystem::EmitFrom(const SpriteRenderer* sprite) {
    _source = sprite;
}

// Copies the corners, so later changes to the mesh don't matter here, while the placement of
// `where` is read afresh for each particle.
void ParticleSystem::EmitFrom(const Mesh& mesh, const Object& where) {
    _source = nullptr;
    _meshPlace = &where;
    _meshCorners.clear();
    _meshAreas.clear();
    float sum = 0;
    for (std::size_t i = 0; i + 2 < mesh.Triangles.size(); i += 3) {
        const Vec2 a = mesh.Vertices[std::size_t(mesh.Triangles[i])],
                   b = mesh.Vertices[std::size_t(mesh.Triangles[i + 1])],
                   c = mesh.Vertices[std::size_t(mesh.Triangles[i + 2])];
        _meshCorners.insert(_meshCorners.end(), {a, b, c});
        // Twice the triangle's area, which will do because only the proportions count. The
        // absolute value keeps the sums rising for triangles that turn clockwise too, as the
        // search in PickPlace needs.
        _meshAreas.push_back(sum += std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y)));
    }
}

// ---- drawing

void ParticleSystem::Measure() {
    if (_particles.empty()) {
        _bounds = {};
        return;
    }
    Rect around{_particles[0].position, _particles[0].position};
    float edge = 0;
    for (const Particle& one : _particles) {
        around.Min = glm::min(around.Min, one.position);
        around.Max = glm::max(around.Max, one.position);
        edge = std::max(edge, one.size * 2 + std::abs(one.sway));  // wide pictures and curves above 1 included
    }
    around.Min -= Vec2(edge);
    around.Max += Vec2(edge);
    _bounds = Effect.MovesAlong ? GetObject().World().BoundsOf(around) : around;
}

Color ParticleSystem::ColorOf(const Particle& one, float part) const {
    Color color = Tint;
    if (!Effect.Colors.empty())
        color = color * Effect.Colors[std::min<std::size_t>(one.color, Effect.Colors.size() - 1)];
    if (const auto& colors = Effect.ColorsOverLife; !colors.empty()) {
        // With three colours and a part of 0.75, place is 1.5: halfway between the second and the
        // third. The limits below keep a part of 1 on the last colour.
        const float place = part * float(colors.size() - 1);
        const std::size_t first = std::min(std::size_t(place), colors.size() - 1),
                          next = std::min(first + 1, colors.size() - 1);
        color = color * Mix(colors[first], colors[next], place - float(first));
    }
    color.A *= Effect.AlphaOverLife.At(part);
    return color;
}

void ParticleSystem::Draw(DrawList& list) {
    _vertices.clear();
    for (const Particle& one : _particles) {
        // Begin may have rebuilt _sprites with fewer entries while older particles still fly, so
        // the index is checked.
        const Sprite* sprite = one.sprite < _sprites.size() ? _sprites[one.sprite].Get() : nullptr;
        if (!sprite) continue;  // the sprite's atlas is gone
        const float part = one.age / one.life, size = one.size * Effect.SizeOverLife.At(part);
        const std::uint32_t color = ColorOf(one, part).Packed();
        // The top byte of the packed colour is its alpha; a particle that has faded out needs no
        // quad.
        if (size <= 0 || color >> 24 == 0) continue;

        Vec2 middle = one.position;
        // The swing only shifts the drawn place and leaves the position alone. Each particle's own
        // phase keeps them from swinging in step.
        if (one.sway != 0) middle.x += one.sway * std::sin((one.age * Effect.SwaysPerSecond + one.phase) * FullTurn);
        const Vec2 natural = sprite->Size();
        const Vec2 along(std::cos(one.angle), std::sin(one.angle));
        // The size is the picture's height, and the width follows its proportions: at size 0.2, a
        // picture twice as wide as high is drawn 0.4 by 0.2.
        const Vec2 right = along * (size / 2 * natural.x / natural.y);
        Vec2 up = Vec2(-along.y, along.x) * (size / 2);
        // The cosine shrinks the height to nothing and then turns it negative, which shows the
        // picture upside down, as if it rolled over.
        if (Effect.TumblesPerSecond > 0) up *= std::cos((one.age * Effect.TumblesPerSecond + one.phase) * FullTurn);

        const auto page = std::uint16_t(sprite->Page ? sprite->Page->PageNumber() : 0);
        const std::uint8_t kind = Effect.IsLight ? VertexKind::Light : VertexKind::Picture;
        const Rect& uv = sprite->Uv;
        _vertices.push_back({middle - right - up, uv.Min, color, 0, page, kind, 0, 0});
        _vertices.push_back({middle + right - up, {uv.Max.x, uv.Min.y}, color, 0, page, kind, 0, 0});
        _vertices.push_back({middle + right + up, uv.Max, color, 0, page, kind, 0, 0});
        _vertices.push_back({middle - right + up, {uv.Min.x, uv.Max.y}, color, 0, page, kind, 0, 0});
    }
    list.SetMaterial(nullptr);
    // Without MovesAlong the positions, sizes and velocities got the object's placement in Spawn,
    // so it mustn't be applied again.
    list.Quads(_vertices, Effect.MovesAlong ? GetObject().World() : Placement{});
}
