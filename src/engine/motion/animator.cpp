/*
 * Plays animation clips by keeping one current state and a time in it, and showing what the clip
 * holds for that time. Setting a controller, playing a state by name and firing a trigger all lead
 * to `Begin`, which binds the clip's curves to their targets, shows the first picture and makes
 * the first calls. After that `OnLateUpdate` moves the time on, shows it, makes the calls that lie
 * between the old and the new time, and follows the state's `Then` at the end. Methods called by a
 * clip may begin another clip in the middle of this, which `_turn` reveals.
 */
#include "engine/motion/animator.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <optional>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/motion/tween.h"
#include "engine/render/components/sprite_renderer.h"
#include "engine/ui/graphic.h"

void Animator::Describe(Fields<Animator>& f) {
    f.Base<Component>();
    // `state` is the state to begin with, not the one being played; an empty name picks the
    // controller's first.
    f("state", &Animator::_first);
    f("speed", &Animator::Speed);
    f("controller", &Animator::SetControllerName);
    f.Method("SetTrigger", &Animator::Trigger);
    f.Method("Play", &Animator::PlayState);
}

void Animator::OnEnable() {
    // Restarts the measuring of time, so that the time spent disabled is not played. A state that
    // was already begun goes on where it stood.
    _now = Clock::Get().GameTime();
    if (!_state && _controller) Play(_first);
}

void Animator::SetController(const AnimatorController* controller) {
    if (_controller == controller) return;
    // A copy, because `State()` only views a name that belongs to the old controller's state.
    const std::string state(State());
    const double time = _time;
    _controller = controller;
    // The state belongs to the old controller. With `_isOver` set, `OnLateUpdate` returns before
    // it would read the null state.
    _state = nullptr;
    _isOver = true;
    if (!controller) return;
    if (const auto* same = controller->Find(state))
        Begin(same, time);
    else if (IsWorking())
        Play(_first);
}

void Animator::Play(std::string_view state, float from) {
    if (!_controller || _controller->States().empty()) return;
    const auto* found = state.empty() ? &_controller->States().front() : _controller->Find(state);
    // An unknown state is logged and leaves the present clip running.
    if (!found) return Log::Error("{}: animations {} have no state {}", GetObject().Name, _controller->Name(), state);
    Begin(found, double(from) * found->Shown->Length());
}

float Animator::NormalisedTime() const {
    const float length = _state ? _state->Shown->Length() : 0;
    return length > 0 ? float(_time / length) : 0;
}

// The first state whose `When` matches is begun from 0, even if it is the one being played. A
// trigger that no state names does nothing.
void Animator::SetTrigger(std::string_view name) {
    if (!_controller) return;
    for (const auto& state : _controller->States())
        if (state.Rules->When == name) return Begin(&state, 0);
}

// ---- playing

void Animator::Begin(const AnimatorController::State* state, double time) {
    // Comes first, so that a `CallBetween` further up the stack, whose call led here, sees that
    // its clip is no longer the current one.
    ++_turn;
    _state = state;
    _time = time;
    _now = Clock::Get().GameTime();
    // Differs from the number of any frame, so that `Show` sets the sprite even if the new clip
    // starts at the same number as the old one.
    _frame = -1;
    _isOver = false;
    // The old drives point at curves of the previous clip and must go before the new ones are
    // bound.
    _drives.clear();
    for (const ClipCurve& curve : state->Shown->Curves) Bind(curve);
    Show();
    // Starts from -1 because `CallBetween` leaves out its lower bound: a call at time 0 would be
    // missed if it started from 0.
    CallBetween(-1, time);
}

void Animator::OnLateUpdate() {
    if (_isOver || !_controller) return;
    const Clip& clip = *_state->Shown;
    const double from = _time, length = clip.Length(), now = Clock::Get().GameTime();
    // `_now` takes the new time in the same step. With a speed of 2, a frame of 0.1 s moves the
    // clip by 0.2 s.
    _time += (now - std::exchange(_now, now)) * Speed;
    if (_time == from) return;
    // Stops exactly at the end, so that the last frame and the final curve values are shown even
    // if the frame jumped past them.
    if (!clip.Loops && _time >= length) {
        _time = length;
        _isOver = true;
    }
    Show();
    // When a call has begun another clip, `_state` and `_isOver` belong to that one, and the end
    // of this clip must not be handled any more.
    if (!clip.Calls.empty() && !CallBetween(from, _time)) return;
    if (!_isOver || _state->Rules->Then.empty()) return;
    Play(_state->Rules->Then);
}

void Animator::Show() {
    const Clip& clip = *_state->Shown;
    const double length = clip.Length();
    // Wraps a looping time into one round while it is still a double, so that long loops stay
    // precise: 2.5 s in a clip of 1 s shows 0.5 s.
    const float time = float(clip.Loops && length > 0 ? _time - std::floor(_time / length) * length : _time);
    const int frame = clip.FrameAt(time);
    if (frame != _frame) {
        _frame = frame;
        // The search runs only when the frame changes and neither target is known. An image is
        // looked for only if there is no sprite renderer.
        if (!_sprite && !_image) {
            _sprite = GetObject().GetBelow<SpriteRenderer>(true);
            if (!_sprite) _image = GetObject().GetBelow<Image>(true);
        }
        if (_sprite)
            _sprite->SetSprite(clip.SpriteOf(frame));
        else if (_image)
            _image->SetSprite(clip.SpriteOf(frame));
    }
    for (const Drive& drive : _drives) {
        Watched* target = drive.target.Get();
        if (!target) continue;
        Numbers value(drive.curve->At(time));
        // A curve for one part reads the whole property and replaces a single number. A curve on
        // part 3 of a colour thus leaves red, green and blue as they are.
        if (drive.part >= 0) {
            const float part = value.x;
            value = drive.property->Read(*target);
            value[drive.part] = part;
        }
        drive.property->Write(*target, value);
    }
}

/// Calls the methods that the clip lists for the times after `from` and up to `to`, in all rounds of the clip. False
/// when one of them has begun another clip.
bool Animator::CallBetween(double from, double to) {
    const Clip& clip = *_state->Shown;
    if (clip.Calls.empty()) return true;
    const unsigned turn = _turn;
    // A clip that does not loop gets a length no time reaches, so that it has only round 0; the
    // check at the end of the loop then stops it.
    const double length = clip.Loops && clip.Length() > 0 ? clip.Length() : 1e30;
    for (double round = std::max(std::floor(from / length), 0.0); round * length <= to; ++round) {
        for (const ClipCall& call : clip.Calls) {
            const double at = round * length + call.At;
            // Leaves out `from` and includes `to`, so that a call on the border of two frames is
            // made once. With a length of 1, a call at 0.5 and a step from 0.9 to 2.1, only the
            // one at 1.5 is made.
            if (at <= from || at > to) continue;
            Call(call);
            if (_turn != turn) return false;
        }
        if (length == 1e30) break;
    }
    return true;
}

void Animator::Call(const ClipCall& call) {
    const auto dot = call.Method.find('.');
    const std::string_view type = dot == std::string::npos ? "" : std::string_view(call.Method).substr(0, dot);
    // Without a dot, `npos + 1` wraps to 0 and the name is the whole text.
    const std::string_view name = std::string_view(call.Method).substr(dot + 1);
    // Searches this object first and then its parents; the first component that has the method
    // gets the call, and the search ends there.
    for (Object* object = &GetObject(); object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            if (!type.empty() && component->Type().name != type) continue;
            const Method* method = component->Type().table().FindMethod(name);
            if (!method) continue;
            const Json argument = call.With;
            return method->Call(component->Type().record(*component), call.With.empty() ? nullptr : &argument);
        }
    }
    Log::Error("{}: clip {} calls {}, which no component here has", GetObject().Name, _state->Shown->Name, call.Method);
}

// ---- what curves drive

namespace {

using motion_detail::MemberProperty;

template <class T, auto Get, auto Set>
Watched* Part(Object& object, const Property*& property) {
    // Set even if the object lacks the component. `Bind` goes by the returned target and lets the
    // next entry overwrite the property.
    property = &MemberProperty<T, Get, Set>::Instance;
    if constexpr (std::is_same_v<T, Object>)
        return &object;
    else
        return object.Get<T>();
}

struct Activity final : Property {
    Numbers Read(const Watched& target) const override {
        return ToNumbers(float(static_cast<const Object&>(target).IsActiveSelf()));
    }
    void Write(Watched& target, const Numbers& value) const override {
        // A curve that runs smoothly from 0 to 1 switches the object on once it is above one half.
        static_cast<Object&>(target).SetActive(value.x > 0.5f);
    }
};

/// A field of a component that an animation's curve changes. Fields that are set through a function take numbers only.
struct FieldProperty final : Property {
    explicit FieldProperty(const Field& f) : field(f) {
        // Keeps `count` at 0, so that `Write` goes through the field's function instead of copying
        // floats into memory.
        if (f.set) return;
        if (f.type == &TypeOf<float>()) count = 1;
        if (f.type == &TypeOf<Vec2>()) count = 2;
        if (f.type == &TypeOf<Color>() || f.type == &TypeOf<glm::vec4>()) count = 4;
    }
    static void* Record(const Watched& target) {
        auto& component = const_cast<Component&>(static_cast<const Component&>(target));
        return component.Type().record(component);
    }
    Numbers Read(const Watched& target) const override {
        Numbers value(0);
        if (count > 0) std::copy_n(static_cast<const float*>(field.At(Record(target))), count, &value[0]);
        return value;
    }
    void Write(Watched& target, const Numbers& value) const override {
        if (count > 0)
            std::copy_n(&value[0], count, static_cast<float*>(field.At(Record(target))));
        else
            field.Set(Record(target), Json(value.x), {});
    }
    const Field& field;
    int count = 0;  // of the floats in the field; 0 for other types
};

int PartOf(std::string_view name) {
    const auto at = std::string_view("xyzwrgba").find(name);
    // Both sets of letters share positions: "y" is at 1 and "g" at 5, and both give 1. The size is
    // checked because an empty text or "xy" would be found as well.
    return name.size() == 1 && at != std::string_view::npos ? int(at % 4) : -1;
}

Watched* FindActivity(Object& object, const Property*& property) {
    static const Activity activity;
    property = &activity;
    return &object;
}

/// A property that an animation's curve names without a component, such as "alpha". Of several with the same name, the
/// first one whose component is on the object is meant.
struct NamedProperty {
    std::string_view name;
    Watched* (*find)(Object&, const Property*&);
    int part = -1;
};
// `SetScale` is overloaded, so the cast picks the version that takes a `Vec2`.
constexpr auto SetBothScales = static_cast<void (Object::*)(Vec2)>(&Object::SetScale);
constexpr NamedProperty NamedProperties[] = {
    {"position", Part<Object, &Object::Position, &Object::SetPosition>},
    {"rotation", Part<Object, &Object::Rotation, &Object::SetRotation>},
    {"scale", Part<Object, &Object::Scale, SetBothScales>},
    {"active", FindActivity},
    {"offset", Part<RectTransform, &RectTransform::AnchoredPosition, &RectTransform::SetAnchoredPosition>},
    {"size", Part<RectTransform, &RectTransform::SizeDelta, &RectTransform::SetSizeDelta>},
    {"color", Part<Graphic, &Graphic::Color, &Graphic::SetColor>},
    {"color", Part<SpriteRenderer, &SpriteRenderer::Tint, &SpriteRenderer::Tint>},
    {"alpha", Part<CanvasGroup, &CanvasGroup::Alpha, &CanvasGroup::SetAlpha>, 0},
    {"alpha", Part<Graphic, &Graphic::Color, &Graphic::SetColor>, 3},
    {"alpha", Part<SpriteRenderer, &SpriteRenderer::Tint, &SpriteRenderer::Tint>, 3},
};

}  // namespace

void Animator::Bind(const ClipCurve& curve) {
    Object* object = curve.Object.empty() ? &GetObject() : GetObject().Find(curve.Object);
    const auto fail = [&](std::string_view missing) {
        Log::Error("{}: clip {} drives {} of '{}', but there is no such {}", GetObject().Name, _state->Shown->Name,
                   curve.Property, curve.Object, missing);
    };
    if (!object) return fail("object");

    // Splits at the first dot: "color.a" becomes the name "color" and the rest "a".
    std::string_view name = curve.Property, rest;
    if (const auto dot = name.find('.'); dot != name.npos) {
        rest = name.substr(dot + 1);
        name = name.substr(0, dot);
    }
    Watched* target = nullptr;
    const Property* property = nullptr;
    std::unique_ptr<const Property> own;
    int part = PartOf(rest);
    for (const NamedProperty& known : NamedProperties) {
        // Once a target is found, later entries of the same name are passed over, which makes the
        // order of the table count.
        if (known.name != name || target) continue;
        target = known.find(*object, property);
        if (target && known.part >= 0) part = known.part;
    }
    // A name that is a component's type leads to one of its fields, and the rest may hold a second
    // dot: `Type.field.x` drives part 0 of `field`.
    for (const auto& component : object->Components()) {
        if (component->Type().name != name) continue;
        const auto dot = rest.find('.');
        const Field* field = component->Type().table().Find(rest.substr(0, dot));
        if (!field) return fail("field");
        part = dot == rest.npos ? -1 : PartOf(rest.substr(dot + 1));
        target = component.get();
        own = std::make_unique<FieldProperty>(*field);
        property = own.get();
    }
    if (!target) return fail("part");
    // `property` stays valid when `own` is moved, since only the pointer changes hands. The drive
    // also points into the clip's curve, so it must not outlive the clip.
    _drives.push_back({target, property, std::move(own), part, &curve.Keys});
}
