#pragma once
#include <functional>
#include <glm/vec4.hpp>
#include <memory>
#include <span>

#include "engine/core/geometry.h"
#include "engine/motion/curve.h"
#include "engine/scene/object.h"

class Material;
class RandomSource;

/// A tween is one change over time: `MoveTo(coin, purse, 0.4f).Ease(Ease::InBack)`. `Motion::Play` or a `Sequence`
/// plays it. The object that the tween changes may be destroyed at any time; the tween then does nothing more.

/// The values with which tweens calculate: up to four numbers.
using Numbers = glm::vec4;
inline Numbers ToNumbers(float v) {
    return {v, 0, 0, 0};
}
inline Numbers ToNumbers(Vec2 v) {
    return {v.x, v.y, 0, 0};
}
inline Numbers ToNumbers(Color v) {
    return {v.R, v.G, v.B, v.A};
}
inline Numbers ToNumbers(const glm::vec4& v) {
    return v;
}
template <class V>
V FromNumbers(const Numbers& n) {
    if constexpr (std::is_same_v<V, Vec2>)
        return {n.x, n.y};
    else if constexpr (std::is_same_v<V, Color>)
        return {n.x, n.y, n.z, n.w};
    else if constexpr (std::is_same_v<V, glm::vec4>)
        return n;
    else
        return V(n.x);
}

/// A value that tweens can read and write, such as an object's position.
class Property {
public:
    virtual ~Property() = default;
    virtual Numbers Read(const Watched& target) const = 0;
    virtual void Write(Watched& target, const Numbers& value) const = 0;
};

/// The way of a tween from start to end when that is not straight, such as a jump or a shake.
class Course {
public:
    virtual ~Course() = default;
    /// Called when the tween begins. May change `to`, the value at which the tween ends.
    virtual void Begin(const Numbers& /*from*/, Numbers& /*to*/) {}
    virtual Numbers At(float progress, const Numbers& from, const Numbers& to) const = 0;
};

/// The object that a tween changes, given by itself or by one of its components: as a reference, a pointer or a `Ref`.
class TweenObject {
public:
    TweenObject(Object& object) : _object(&object) {}
    TweenObject(Object* object) : _object(object) {}
    TweenObject(const Component& component) : _object(&component.GetObject()) {}
    TweenObject(const Component* component) : _object(component ? &component->GetObject() : nullptr) {}
    template <class T>
    TweenObject(const Ref<T>& target) : TweenObject(target.Get()) {}
    Object* Get() const { return _object; }

private:
    Object* _object;
};

/// Two numbers that a tween aims at, or one of them while the other stays as it is: `MoveTo(hand, OnlyY(40), 0.5f)`.
struct Axes {
    Axes(Vec2 both) : value(both) {}
    Axes(float x, float y) : value(x, y) {}
    Vec2 value;
    std::uint8_t parts = 3;
};
inline Axes OnlyX(float x) {
    Axes axes(x, 0);
    axes.parts = 1;
    return axes;
}
inline Axes OnlyY(float y) {
    Axes axes(0, y);
    axes.parts = 2;
    return axes;
}

class [[nodiscard]] Tween {
public:
    enum class Kind : std::uint8_t { To, By, Turn };  // to a value, by a difference, to an angle the shortest way

    /// `property` has to outlive the tween, unless `Own` makes the tween its owner.
    Tween(Watched* target, const Property& property, Kind kind, const Numbers& value, float seconds)
        : _target(target), _property(&property), _to(value), _seconds(seconds > 0 ? seconds : 0), _kind(kind) {}

    Tween&& Ease(Curve ease) && {
        _ease = std::move(ease);
        return std::move(*this);
    }
    Tween&& Delay(float seconds) && {
        _delay = seconds;
        return std::move(*this);
    }
    /// Sets the value at the start, which is otherwise read when the tween begins.
    template <class V>
    Tween&& From(const V& value) && {
        _from = ToNumbers(value);
        _knowsStart = true;
        return std::move(*this);
    }

    // ---- for functions that make new kinds of tweens
    Tween&& Own(std::unique_ptr<const Property> property) && {
        _own = std::move(property);
        return std::move(*this);
    }
    Tween&& Along(std::unique_ptr<Course> course) && {
        _course = std::move(course);
        return std::move(*this);
    }
    Tween&& Only(std::uint8_t parts) && {
        _parts = parts;
        return std::move(*this);
    }

private:
    friend class Playback;
    friend class Motion;
    void Apply(float time);
    void Begin();
    /// Prepares the tween for a next round, which goes on from where this one has ended.
    void Continue();
    bool Changes(const Object& object) const;

    Ref<Watched> _target;
    const Property* _property;
    Numbers _from{0}, _to;
    float _seconds, _delay = 0;
    Kind _kind;
    std::uint8_t _parts = 15;  // one bit for each number that it writes
    bool _knowsStart = false, _hasBegun = false;
    Curve _ease;
    std::unique_ptr<Course> _course;
    std::unique_ptr<const Property> _own;
};

// ---- objects

Tween MoveTo(TweenObject object, Axes position, float seconds);
Tween MoveWorldTo(TweenObject object, Axes position, float seconds);
Tween ScaleTo(TweenObject object, float scale, float seconds);
Tween ScaleTo(TweenObject object, Axes scale, float seconds);
/// Turns an object to an angle, the shortest way.
Tween RotateTo(TweenObject object, float degrees, float seconds);
/// Turns an object by any angle: 720 spins it twice.
Tween RotateBy(TweenObject object, float degrees, float seconds);

/// How a punch moves an object: out and back like a struck spring, ever less, until it rests where it began.
struct Punch {
    float Vibrato = 10;    // half swings in a second
    float Elasticity = 1;  // how far it swings past the start: 0 not at all, 1 fully
};
Tween PunchPosition(TweenObject object, Vec2 way, float seconds, Punch punch = {});
Tween PunchScale(TweenObject object, Vec2 more, float seconds, Punch punch = {});
Tween PunchRotation(TweenObject object, float degrees, float seconds, Punch punch = {});

/// How a shake moves an object: to and fro without a pattern, until it rests where it began.
struct Shake {
    float Vibrato = 10;
    float Randomness = 90;  // degrees by which each swing may turn from the last one's way back
    bool FadesOut = true;
};
Tween ShakePosition(TweenObject object, Vec2 strength, float seconds, Shake shake = {});
Tween ShakeRotation(TweenObject object, float degrees, float seconds, Shake shake = {});

/// Moves an object smoothly through all points at an even pace, from where it is when the tween begins.
Tween MoveAlong(TweenObject object, std::span<const Vec2> points, float seconds);
Tween MoveWorldAlong(TweenObject object, std::span<const Vec2> points, float seconds);
Tween JumpTo(TweenObject object, Vec2 end, float height, int count, float seconds);

// ---- any other value

namespace motion_detail {
template <class>
struct MemberOf;
template <class C, class V>
struct MemberOf<V C::*> {
    using Value = std::remove_cvref_t<V>;
};
template <class C, class V>
struct MemberOf<V (C::*)() const> {
    using Value = std::remove_cvref_t<V>;
};

template <class Target>
auto* PointerTo(const Target& target) {
    if constexpr (std::is_pointer_v<Target>)
        return target;
    else if constexpr (requires { target.IsLost(); })
        return target.Get();
    else
        return const_cast<Target*>(&target);  // never really constant; one signature takes pointers and `Ref`s too
}

/// A class's member that tweens read and write, known at compile time, so that tweens need no memory for it.
template <class T, auto Get, auto Set>
struct MemberProperty final : Property {
    using Value = typename MemberOf<decltype(Get)>::Value;
    Numbers Read(const Watched& target) const override {
        return ToNumbers(Value(std::invoke(Get, static_cast<const T&>(target))));
    }
    void Write(Watched& target, const Numbers& value) const override {
        if constexpr (std::is_member_object_pointer_v<decltype(Set)>)
            static_cast<T&>(target).*Set = FromNumbers<Value>(value);
        else
            std::invoke(Set, static_cast<T&>(target), FromNumbers<Value>(value));
    }
    static inline const MemberProperty Instance{};
};

Tween ChangeFunctions(const Watched* owner, std::function<Numbers()> get, std::function<void(const Numbers&)> set,
                      const Numbers& to, float seconds);
}  // namespace motion_detail

/// Changes a member of any component or service, by its field or by its getter and setter:
///
///     Change<&Image::Fill, &Image::SetFill>(check, 1, 0.5f)
template <auto Get, auto Set = Get, class Target>
Tween Change(const Target& target, typename motion_detail::MemberOf<decltype(Get)>::Value to, float seconds) {
    auto* pointer = motion_detail::PointerTo(target);
    using T = std::remove_cvref_t<decltype(*pointer)>;
    return Tween(pointer, motion_detail::MemberProperty<T, Get, Set>::Instance, Tween::Kind::To, ToNumbers(to),
                 seconds);
}
/// Changes any value through a getter and a setter; nothing is called any more once `owner` is gone.
template <class V, class G, class S>
Tween Change(const Watched* owner, G get, S set, V to, float seconds) {
    return motion_detail::ChangeFunctions(
        owner, [get] { return ToNumbers(V(get())); }, [set](const Numbers& value) { set(FromNumbers<V>(value)); },
        ToNumbers(to), seconds);
}

/// Changes a parameter of a material: `ChangeParameter(shine, "_Intensity", 1.0f, 0.3f)`.
Tween ChangeParameter(Material* material, std::string name, float to, float seconds);

// ---- the interface

/// Moves a rectangle of the interface to a position relative to its anchors, in canvas units.
Tween MoveAnchoredTo(TweenObject object, Axes position, float seconds);
Tween MoveAnchoredBy(TweenObject object, Vec2 way, float seconds);
Tween ShakeAnchored(TweenObject object, Vec2 strength, float seconds, Shake shake = {});
Tween SizeTo(TweenObject object, Axes sizeDelta, float seconds);

// ---- whatever has a colour or an alpha: images, texts, sprites, groups

template <class Target>
Tween TintTo(const Target& target, Color color, float seconds) {
    using T = std::remove_cvref_t<decltype(*motion_detail::PointerTo(target))>;
    if constexpr (requires(T & t) { t.SetColor(t.Color()); })
        return Change<&T::Color, &T::SetColor>(target, color, seconds);
    else if constexpr (requires(T & t) { t.Tint = color; })
        return Change<&T::Tint>(target, color, seconds);
    else
        return Change<&T::Color>(target, color, seconds);
}
template <class Target>
Tween FadeTo(const Target& target, float alpha, float seconds) {
    using T = std::remove_cvref_t<decltype(*motion_detail::PointerTo(target))>;
    if constexpr (requires(T & t) { t.SetAlpha(t.Alpha()); })
        return Change<&T::Alpha, &T::SetAlpha>(target, alpha, seconds);
    else if constexpr (requires(T & t) { t.Alpha; })
        return Change<&T::Alpha>(target, alpha, seconds);
    else
        return TintTo(target, {0, 0, 0, alpha}, seconds).Only(8);
}
