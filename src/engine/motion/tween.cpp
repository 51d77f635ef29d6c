/*
 * Works out a tween's value for a moment and writes it to the target through a Property. Apply
 * drives this: its first call lets Begin settle start and end, then it turns time into eased
 * progress and takes the value from a straight line or from a Course. Settling them that late lets
 * a tween start from whatever earlier steps have left. The functions after the courses only put
 * tweens together from target, property, kind and course. Properties of objects and rectangles are
 * static, while those for functions and materials are owned by their tween.
 */
#include "engine/motion/tween.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <glm/trigonometric.hpp>
#include <numbers>
#include <vector>

#include "engine/motion/motion.h"
#include "engine/render/gl/material.h"
#include "engine/ui/rect_transform.h"

using Kind = Tween::Kind;

// ---- one tween

void Tween::Begin() {
    _hasBegun = true;
    if (!_knowsStart) _from = _property->Read(*_target);
    _knowsStart = true;
    if (_kind == Kind::Turn) {
        // The remainder lies between -180 and 180, which is the shortest way. From 350 to 10 the
        // difference is -340 and the way 20, so the tween ends at 370, not at 10; going to 10
        // would turn the object back almost a full round.
        const float way = std::remainder(_to.x - _from.x, 360.0f);
        _to = {way, 0, 0, 0};
        _kind = Kind::By;
    }
    if (_kind == Kind::By) _to += _from;
    // Comes last because the course needs the final start, and may still replace the end.
    if (_course) _course->Begin(_from, _to);
}

void Tween::Continue() {
    // Turns the tween's aim into a difference from its start, so that the next round goes on where this one ended.
    _to -= _from;
    // The next Begin reads the start afresh and adds the difference: a move from 0 to 10 keeps 10,
    // then reads 10 and aims at 20. A start set by From therefore counts for the first round only.
    _kind = Kind::By;
    _hasBegun = _knowsStart = false;
}

void Tween::Apply(float time) {
    Watched* target = _target.Get();
    if (!target) return;
    if (!_hasBegun) Begin();
    // A tween without length is at its end at once, which also avoids dividing by zero.
    const float progress = _ease.At(_seconds > 0 ? time / _seconds : 1);
    Numbers value = _course ? _course->At(progress, _from, _to) : _from + (_to - _from) * progress;
    // The sum above can miss the end by a rounding error. Courses are left out because their `_to`
    // may be a strength instead of an end value.
    if (progress == 1 && !_course) value = _to;  // exactly
    // Numbers whose bit is not set are read again at every step, so other code or another tween
    // may change them meanwhile. With parts 2, only y is written and x keeps its present value.
    if (_parts != 15) {
        const Numbers now = _property->Read(*target);
        for (int i = 0; i < 4; ++i)
            if (!(_parts >> i & 1)) value[i] = now[i];
    }
    _property->Write(*target, value);
}

bool Tween::Changes(const Object& object) const {
    // A tween may aim at the object itself or at one of its components, and both count. A target
    // that is gone gives null and matches nothing.
    const Watched* target = _target.Get();
    if (target == &object) return true;
    const auto* component = dynamic_cast<const Component*>(target);
    return component && &component->GetObject() == &object;
}

// ---- ways that are not straight

namespace {

using motion_detail::MemberProperty;

/// The movement of a punch or a shake: swings from key to key, half a swing each, and comes to rest at the start. Keys
/// are worked out when needed, not kept in a list.
class Swings : public Course {
public:
    // Ten half swings a second over 0.5 seconds make 5. At least 2 are needed, so that one key
    // lies between the two rests and Count() - 1 is never zero where subclasses divide by it.
    Swings(float vibrato, float seconds) : _count(std::max(int(std::lround(vibrato * seconds)), 2)) {}
    Numbers At(float progress, const Numbers& from, const Numbers& strength) const override {
        // With 5 swings, progress 0.5 gives place 2.5, which is halfway from key 2 to key 3.
        const float place = progress * float(_count);
        const int key = int(place);
        // Ends exactly at the start value, and keeps key + 1 from going past the last rest.
        if (key >= _count) return from;
        // The cosine is flat at both ends of a swing, so the movement slows into a key and turns
        // there without a jerk.
        const float along = 0.5f - 0.5f * std::cos((place - float(key)) * std::numbers::pi_v<float>);
        return from + glm::mix(KeyOrRest(key, strength), KeyOrRest(key + 1, strength), along);
    }

protected:
    virtual Numbers Key(int index, const Numbers& strength) const = 0;
    int Count() const { return _count; }

private:
    Numbers KeyOrRest(int index, const Numbers& strength) const {
        return index == 0 || index == _count ? Numbers(0) : Key(index, strength);
    }
    int _count;
};

class PunchCourse final : public Swings {
public:
    PunchCourse(const Punch& punch, float seconds) : Swings(punch.Vibrato, seconds), _elasticity(punch.Elasticity) {}

protected:
    Numbers Key(int index, const Numbers& strength) const override {
        // Falls evenly from 1 at the first key: with 5 swings the keys get 1, 0.75, 0.5 and 0.25.
        const float left = float(Count() - index) / float(Count() - 1);
        // Odd keys go out along the strength, even ones back past the start. Strength 10 with
        // elasticity 1 gives 10, -7.5, 5, -2.5; with elasticity 0 the even keys lie on the start
        // itself.
        return strength * (index % 2 ? left : -left * _elasticity);
    }

private:
    float _elasticity;
};

class ShakeCourse final : public Swings {
public:
    ShakeCourse(const Shake& shake, float seconds) : Swings(shake.Vibrato, seconds), _shake(shake) {}
    // A new seed at every beginning makes repeated shakes differ, while it stays fixed during one
    // run.
    void Begin(const Numbers&, Numbers&) override { _seed = Motion::Get().Chance.Next(); }

protected:
    Numbers Key(int index, const Numbers& strength) const override {
        // At asks for the same key at many steps, so the key must come out the same every time.
        // Seeding by index ensures that without a list.
        RandomSource chance(_seed + std::uint64_t(index));
        const float turned = chance.Float(-_shake.Randomness, _shake.Randomness);
        // Half a turn per key sends each swing roughly back across the start, and `turned` bends
        // it by up to Randomness degrees either way.
        const float angle = glm::radians(float(_seed % 360) + 180 * float(index) + turned);
        const float left = _shake.FadesOut ? float(Count() - index) / float(Count() - 1) : 1;
        // Shakes a single number, such as an angle, which has no direction: it swings from side to side, and chance
        // says how far each time.
        if (strength.y == 0) return strength * (index % 2 ? left : -left) * std::cos(glm::radians(turned / 2));
        // The two strengths scale cosine and sine separately, so the swings stay within an
        // ellipse. A strength with y of 0 has already returned above and moves along x only.
        return strength * left * Numbers(std::cos(angle), std::sin(angle), 0, 0);
    }

private:
    Shake _shake;
    std::uint64_t _seed = 0;
};

class JumpCourse final : public Course {
public:
    // Without at least one jump, the height would have no effect.
    JumpCourse(float height, int count) : _height(height), _count(std::max(count, 1)) {}
    Numbers At(float progress, const Numbers& from, const Numbers& to) const override {
        if (progress >= 1) return to;
        // With 3 jumps, progress 0.5 gives 1.5: the middle of the second jump.
        const float jumps = progress * float(_count), along = jumps - std::floor(jumps);
        // The parabola is 0 at take-off and landing and 1 halfway. At a quarter of a jump of
        // height 40 it adds 30 to the straight line.
        return glm::mix(from, to, progress) + Numbers(0, _height * 4 * along * (1 - along), 0, 0);
    }

private:
    float _height;
    int _count;
};

/// A smooth way through points: a Catmull-Rom curve as short straight pieces with their distances, so that the pace
/// stays even.
class PathCourse final : public Course {
public:
    // Copies the points, because a span does not keep them alive until the tween begins.
    explicit PathCourse(std::span<const Vec2> points) : _points(points.begin(), points.end()) {}

    void Begin(const Numbers& from, Numbers& to) override {
        constexpr int pieces = 10;  // between two points
        const Vec2 start(from.x, from.y);
        // The curve needs a neighbour on both sides of a piece, so the start and the last point
        // stand in for those beyond the ends.
        const auto point = [&](std::ptrdiff_t i) {
            return i < 0 ? start : _points[std::size_t(std::min<std::ptrdiff_t>(i, std::ssize(_points) - 1))];
        };
        // Starts the way anew, since a tween can begin more than once. Without points this one
        // stop remains, and the object stays where it is.
        _way.assign(1, {start, 0});
        for (std::ptrdiff_t i = 0; i < std::ssize(_points); ++i) {
            const Vec2 a = point(i - 2), b = point(i - 1), c = point(i), d = point(i + 1);
            for (int piece = 1; piece <= pieces; ++piece) {
                const float t = float(piece) / pieces;
                // The last piece takes the point itself, so that rounding does not make the curve
                // miss it.
                const Vec2 at = piece == pieces
                                    ? c
                                    : 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * t * t +
                                              (3.0f * b - a - 3.0f * c + d) * t * t * t);
                _way.push_back({at, _way.back().distance + glm::distance(at, _way.back().at)});
            }
        }
        // The caller passes no real end, so the tween learns it here.
        to = ToNumbers(_way.back().at);
    }
    Numbers At(float progress, const Numbers&, const Numbers&) const override {
        const float distance = progress * _way.back().distance;
        // Finds the first stop that lies farther than the distance. Progress below 0 finds the
        // very first and stays at the start; progress of 1 or more finds none and stays at the
        // last point, so an ease cannot overshoot the way.
        const auto next = std::upper_bound(_way.begin(), _way.end(), distance,
                                           [](float d, const Stop& stop) { return d < stop.distance; });
        if (next == _way.begin()) return ToNumbers(_way.front().at);
        if (next == _way.end()) return ToNumbers(_way.back().at);
        const Stop &a = next[-1], &b = *next;
        // The search guarantees that b lies farther than a, so the divisor is above zero even
        // where points coincide. At distance 11 between stops at 10 and 14, the position is a
        // quarter of the way.
        return ToNumbers(glm::mix(a.at, b.at, (distance - a.distance) / (b.distance - a.distance)));
    }

private:
    struct Stop {
        Vec2 at;
        float distance;
    };
    std::vector<Vec2> _points;
    std::vector<Stop> _way;
};

// ---- what belongs to objects and rectangles

template <class T, auto Get, auto Set>
const Property& Of = MemberProperty<T, Get, Set>::Instance;

// These refer to static instances, which fulfils the rule that a property outlives its tweens
// without any tween owning it.
const Property& Position = Of<Object, &Object::Position, &Object::SetPosition>;
const Property& WorldPosition = Of<Object, &Object::WorldPosition, &Object::SetWorldPosition>;
const Property& Rotation = Of<Object, &Object::Rotation, &Object::SetRotation>;
const Property& Scale = Of<Object, &Object::Scale, static_cast<void (Object::*)(Vec2)>(&Object::SetScale)>;
const Property& Anchored = Of<RectTransform, &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>;
const Property& SizeDelta = Of<RectTransform, &RectTransform::SizeDelta, &RectTransform::SetSizeDelta>;

Tween Straight(Watched* target, const Property& property, const Axes& to, float seconds) {
    // Both axes together become 15, which spares Apply the reading back; a single axis keeps its
    // own bit.
    return Tween(target, property, Kind::To, ToNumbers(to.value), seconds).Only(to.parts == 3 ? 15 : to.parts);
}
/// Makes a tween that follows a course, such as a jump or a shake. By default it has no ease, because such a course has
/// its own pace.
template <class C>
Tween Shaped(Watched* target, const Property& property, const Numbers& to, float seconds, C course) {
    // Kind::To keeps Begin from adding the start to `to`, which for punches and shakes is a
    // strength.
    return Tween(target, property, Kind::To, to, seconds)
        .Along(std::make_unique<C>(std::move(course)))
        .Ease(Ease::Linear);
}
RectTransform* RectOf(const TweenObject& object) {
    // An empty object gives an empty target, and Apply then does nothing.
    return object.Get() ? RectTransform::Of(*object.Get()) : nullptr;
}

}  // namespace

Tween MoveTo(TweenObject o, Axes position, float seconds) {
    return Straight(o.Get(), Position, position, seconds);
}
Tween MoveWorldTo(TweenObject o, Axes position, float seconds) {
    return Straight(o.Get(), WorldPosition, position, seconds);
}
Tween ScaleTo(TweenObject o, float scale, float seconds) {
    return Straight(o.Get(), Scale, Vec2(scale), seconds);
}
Tween ScaleTo(TweenObject o, Axes scale, float seconds) {
    return Straight(o.Get(), Scale, scale, seconds);
}
Tween RotateTo(TweenObject o, float degrees, float seconds) {
    return Tween(o.Get(), Rotation, Kind::Turn, ToNumbers(degrees), seconds);
}
Tween RotateBy(TweenObject o, float degrees, float seconds) {
    // Unlike Kind::Turn, the difference is kept whole: 720 from an angle of 30 ends at 750.
    return Tween(o.Get(), Rotation, Kind::By, ToNumbers(degrees), seconds);
}

Tween PunchPosition(TweenObject o, Vec2 way, float seconds, Punch punch) {
    // The duration goes to the course as well, which works out its number of swings from it.
    return Shaped(o.Get(), Position, ToNumbers(way), seconds, PunchCourse(punch, seconds));
}
Tween PunchScale(TweenObject o, Vec2 more, float seconds, Punch punch) {
    return Shaped(o.Get(), Scale, ToNumbers(more), seconds, PunchCourse(punch, seconds));
}
Tween PunchRotation(TweenObject o, float degrees, float seconds, Punch punch) {
    return Shaped(o.Get(), Rotation, ToNumbers(degrees), seconds, PunchCourse(punch, seconds));
}
Tween ShakePosition(TweenObject o, Vec2 strength, float seconds, Shake shake) {
    return Shaped(o.Get(), Position, ToNumbers(strength), seconds, ShakeCourse(shake, seconds));
}
Tween ShakeRotation(TweenObject o, float degrees, float seconds, Shake shake) {
    return Shaped(o.Get(), Rotation, ToNumbers(degrees), seconds, ShakeCourse(shake, seconds));
}
Tween MoveAlong(TweenObject o, std::span<const Vec2> points, float seconds) {
    // The zero is replaced by the last point when the path begins. A path has no pace of its own,
    // so the usual ease takes the place of the linear one.
    return Shaped(o.Get(), Position, Numbers(0), seconds, PathCourse(points)).Ease(DefaultEase);
}
Tween MoveWorldAlong(TweenObject o, std::span<const Vec2> points, float seconds) {
    return Shaped(o.Get(), WorldPosition, Numbers(0), seconds, PathCourse(points)).Ease(DefaultEase);
}
Tween JumpTo(TweenObject o, Vec2 end, float height, int count, float seconds) {
    return Shaped(o.Get(), Position, ToNumbers(end), seconds, JumpCourse(height, count));
}

Tween MoveAnchoredTo(TweenObject o, Axes position, float seconds) {
    return Straight(RectOf(o), Anchored, position, seconds);
}
Tween MoveAnchoredBy(TweenObject o, Vec2 way, float seconds) {
    return Tween(RectOf(o), Anchored, Kind::By, ToNumbers(way), seconds);
}
Tween ShakeAnchored(TweenObject o, Vec2 strength, float seconds, Shake shake) {
    return Shaped(RectOf(o), Anchored, ToNumbers(strength), seconds, ShakeCourse(shake, seconds));
}
Tween SizeTo(TweenObject o, Axes sizeDelta, float seconds) {
    return Straight(RectOf(o), SizeDelta, sizeDelta, seconds);
}

// ---- functions and materials

namespace {

/// A value that tweens read and write through functions. Without an owner, the tween's target is this property itself,
/// which lives as long as the tween.
struct FunctionProperty final : Property, Watched {
    Numbers Read(const Watched&) const override { return get(); }
    void Write(Watched&, const Numbers& value) const override { set(value); }
    std::function<Numbers()> get;
    std::function<void(const Numbers&)> set;
};

struct MaterialProperty final : Property {
    explicit MaterialProperty(std::string n) : name(std::move(n)) {}
    Numbers Read(const Watched& target) const override {
        // A parameter that is unset or not a float reads as 0, and the tween starts from there.
        // The cast relies on ChangeParameter, which pairs this property with a Material.
        const Material::Value* value = static_cast<const Material&>(target).Get(name);
        const float* known = value ? std::get_if<float>(value) : nullptr;
        return ToNumbers(known ? *known : 0);
    }
    void Write(Watched& target, const Numbers& value) const override {
        static_cast<Material&>(target).Set(name, FromNumbers<float>(value));
    }
    std::string name;
};

}  // namespace

Tween motion_detail::ChangeFunctions(const Watched* owner, std::function<Numbers()> get,
                                     std::function<void(const Numbers&)> set, const Numbers& to, float seconds) {
    auto property = std::make_unique<FunctionProperty>();
    property->get = std::move(get);
    property->set = std::move(set);
    // Taken before the pointer is moved; the property itself stays at its address when its
    // ownership passes to the tween.
    FunctionProperty& borrowed = *property;
    // An owner serves only as a sign of life, as the functions never receive it: once it is gone,
    // Apply returns before calling them.
    Watched* target = owner ? const_cast<Watched*>(owner) : &borrowed;
    return Tween(target, borrowed, Kind::To, to, seconds).Own(std::move(property));
}

Tween ChangeParameter(Material* material, std::string name, float to, float seconds) {
    auto property = std::make_unique<MaterialProperty>(std::move(name));
    const Property& borrowed = *property;
    return Tween(material, borrowed, Kind::To, ToNumbers(to), seconds).Own(std::move(property));
}
