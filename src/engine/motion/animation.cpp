/*
 * Reads animation controllers from JSON, once, at the first lookup or addition, and keeps them by
 * name. Each text is parsed, its clips get their lengths and sorted calls, and they join one index
 * that spans the controllers. States are linked only after that, since a controller may take
 * states from its base and clips from elsewhere. States and index hold plain pointers into the
 * controllers' clip lists, so those lists must not change once they are taken in.
 */
#include "engine/motion/animation.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "engine/assets/files.h"
#include "engine/core/log.h"

void ClipCurve::Describe(Fields<ClipCurve>& f) {
    f("object", &ClipCurve::Object);
    f("property", &ClipCurve::Property);
    f("keys", &ClipCurve::Keys);
}
void ClipCall::Describe(Fields<ClipCall>& f) {
    f("at", &ClipCall::At);
    f("method", &ClipCall::Method);
    f("with", &ClipCall::With);
}
void Clip::Describe(Fields<Clip>& f) {
    f("name", &Clip::Name);
    f("frames", &Clip::Frames);
    f("frameSeconds", &Clip::FrameSeconds);
    f("seconds", &Clip::Seconds);
    f("loop", &Clip::Loops);
    f("when", &Clip::When);
    f("then", &Clip::Then);
    f("curves", &Clip::Curves);
    f("calls", &Clip::Calls);
}
void AnimatorController::Describe(Fields<AnimatorController>& f) {
    f("name", &AnimatorController::_name);
    f("base", &AnimatorController::_base);
    f("replace", &AnimatorController::_replace);
    f("clips", &AnimatorController::_clips);
}

// ---- clips

void Clip::Complete() {
    // The longest of these wins: two frames of 0.1 seconds and a call at 0.3 make a clip of 0.3
    // seconds.
    _length = std::max(Seconds, float(Frames.size()) * FrameSeconds);
    for (const ClipCurve& curve : Curves) _length = std::max(_length, curve.Keys.Length());
    for (const ClipCall& call : Calls) _length = std::max(_length, call.At);
    std::stable_sort(Calls.begin(), Calls.end(), [](const ClipCall& a, const ClipCall& b) { return a.At < b.At; });
    _sprites.resize(Frames.size());
}

int Clip::FrameAt(float time) const {
    if (Frames.empty()) return -1;
    // The last frame stays when the frames have run out: with two of 0.1 seconds, time 0.25 gives
    // 2, clamped to 1.
    return FrameSeconds > 0 ? std::clamp(int(time / FrameSeconds), 0, int(Frames.size()) - 1) : 0;
}

// The frame has to be an index into Frames, so callers must keep out the -1 of FrameAt.
const Sprite* Clip::SpriteOf(int frame) const {
    Ref<const Sprite>& sprite = _sprites[std::size_t(frame)];
    if (!sprite) sprite = Atlases::Get().Find(Frames[std::size_t(frame)]);
    return sprite.Get();
}

// ---- controllers

const AnimatorController::State* AnimatorController::Find(std::string_view state) const {
    // Goes by Rules, so a state keeps its name when another clip is shown in it.
    const auto found =
        std::find_if(_states.begin(), _states.end(), [&](const State& s) { return s.Rules->Name == state; });
    return found == _states.end() ? nullptr : &*found;
}
void AnimatorController::ForgetSprites() const {
    for (const Clip& clip : _clips) std::ranges::fill(clip._sprites, nullptr);
}
float AnimatorController::ClipLength(std::string_view state) const {
    const State* found = Find(state);
    return found ? found->Shown->Length() : 0;
}

const AnimatorController* Animations::Find(std::string_view name) {
    Read();
    const auto found = _controllers.find(name);
    if (found != _controllers.end()) return found->second.get();
    Log::Error("there are no animations called {}", name);
    // The null entry lets the next lookup return early without logging again. Take can still fill
    // it later.
    return _controllers.emplace(name, nullptr).first->second.get();
}

void Animations::Read() {
    if (std::exchange(_isRead, true)) return;
    for (const std::string& file : Files::Get().List("animations")) {
        if (!file.ends_with(".json")) continue;
        try {
            // Take answers the earlier controller when a name is taken, so an unchanged count
            // tells of a duplicate.
            const std::size_t count = _controllers.size();
            const AnimatorController& controller = Take(Files::Get().Read(file).value_or(""));
            if (_controllers.size() == count)
                Log::Error("{}: there are animations called {} already", file, controller._name);
        } catch (const JsonError& e) {
            Log::Error("{}: {}", file, e.what());
        }
    }
    // Waits until the files are read, because a base may come from a later file.
    for (auto& [name, controller] : _controllers) Link(*controller);
}

AnimatorController& Animations::Take(std::string_view text) {
    auto read = std::make_unique<AnimatorController>();
    FromJson(text, *read);
    auto& controller = _controllers[read->_name];
    if (controller) return *controller;
    controller = std::move(read);
    for (Clip& clip : controller->_clips) {
        clip.Complete();
        // Keeps the first clip of each name; a later one with the same name does not replace it
        // here.
        _clips.emplace(clip.Name, &clip);
    }
    return *controller;
}

const AnimatorController& Animations::Add(std::string_view text) {
    Read();
    AnimatorController& controller = Take(text);
    Link(controller);
    return controller;
}

// Links the base first and copies its states, so that changes to the copy leave the base as it
// was. A controller that has states is done already, and the depth limit stops bases that lead
// back to themselves.
void Animations::Link(AnimatorController& controller, int depth) {
    if (!controller._states.empty()) return;
    const auto base = _controllers.find(controller._base);
    if (controller.IsOverride()) {
        if (base == _controllers.end() || depth > 8)
            return Log::Error("animations {}: there is no base {}", controller._name, controller._base);
        Link(*base->second, depth + 1);
        controller._states = base->second->_states;
    }
    for (const Clip& clip : controller._clips) {
        // A clip named like a known state changes only Shown; Rules still points to the earlier
        // clip.
        if (const auto* known = controller.Find(clip.Name))
            const_cast<AnimatorController::State*>(known)->Shown = &clip;
        else
            controller._states.push_back({&clip, &clip});
    }
    for (const auto& [state, clip] : controller._replace) {
        const auto* known = controller.Find(state);
        const auto shown = _clips.find(clip);
        if (known && shown != _clips.end())
            const_cast<AnimatorController::State*>(known)->Shown = shown->second;
        else
            Log::Error("animations {}: cannot replace {} by {}, as there is no such {}", controller._name, state, clip,
                       known ? "clip" : "state");
    }
}
