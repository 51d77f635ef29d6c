#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/current.h"
#include "engine/core/fields.h"
#include "engine/motion/curve.h"
#include "engine/render/pictures/sprite.h"

/// What an `Animator` plays, from "animations/NAME.json":
///
///     { "name": "chest", "clips": [
///         { "name": "closed", "frames": ["chest_1", "chest_2"], "frameSeconds": 0.1, "loop": true },
///         { "name": "open", "when": "Open", "then": "closed",
///           "curves": [ { "object": "lid", "property": "rotation", "keys": [[0, 0], [0.3, -70]] } ],
///           "calls": [ { "at": 0.3, "method": "Chest.OnTrigger" } ] } ] }
///
/// Another file may take over all clips of a file, its "base", and replace some of them by other clips, from any file:
///
///     { "name": "silver_chest", "base": "chest", "replace": { "closed": "silver_glow" } }

/// A curve that changes one value over a clip's seconds. `Object` is a name or path below the animator's object, "" for
/// that object itself. `Property` is one of the object's place ("position.x", "rotation", "scale"), of its rectangle
/// ("offset.y", "size"), of its look ("color", "alpha"), "active", or any number in a component's table
/// ("ProgressBar.value").
struct ClipCurve {
    std::string Object, Property;
    Curve Keys;
    static void Describe(Fields<ClipCurve>& f);
};

/// A clip's call of a component's method. Without the component's name, the first component with such a method is
/// called, on the animator's object or above it.
struct ClipCall {
    float At = 0;
    std::string Method;
    std::string With;  // its argument, when it takes one
    static void Describe(Fields<ClipCall>& f);
};

class Clip {
public:
    std::string Name;
    std::vector<std::string> Frames;
    float FrameSeconds = 0;
    float Seconds = 0;  // the clip's length, where that is more than its frames and curves take
    bool Loops = false;
    std::string When;  // plays when this trigger is set
    std::string Then;  // what follows its end
    std::vector<ClipCurve> Curves;
    std::vector<ClipCall> Calls;

    float Length() const { return _length; }
    int FrameAt(float time) const;  // below 0 when it has no frames
    const Sprite* SpriteOf(int frame) const;

    static void Describe(Fields<Clip>& f);

private:
    friend class Animations;
    friend class AnimatorController;
    void Complete();
    float _length = 0;
    mutable std::vector<Ref<const Sprite>> _sprites;  // found when first shown, and again when their atlas was reloaded
};

/// The clips of one kind of thing, such as a chest, by the names of its states.
class AnimatorController : public Watched {
public:
    struct State {
        const Clip* Rules;  // tells the state's name, what brings it and what follows
        const Clip* Shown;  // the clip that is seen in this state
    };
    const std::string& Name() const { return _name; }
    const std::vector<State>& States() const { return _states; }
    const State* Find(std::string_view state) const;
    /// The seconds that one round of a state's clip takes; 0 when there is no such state.
    float ClipLength(std::string_view state) const;
    bool IsOverride() const { return !_base.empty(); }
    /// Lets go of the clips' sprites, which would keep their atlas loaded. Clips still played look their sprites up
    /// again.
    void ForgetSprites() const;

    static void Describe(Fields<AnimatorController>& f);

private:
    friend class Animations;
    std::string _name, _base;
    std::map<std::string, std::string> _replace;
    std::vector<Clip> _clips;
    std::vector<State> _states;
};

/// All controllers of animators, read from their files when the first one is wanted.
class Animations : public Current<Animations> {
public:
    /// Finds an animation controller by its name; null, logged once for each name, when there is none.
    const AnimatorController* Find(std::string_view name);
    /// Adds an animation controller from a file's text for good, or answers the one that already has its name. Throws
    /// `JsonError`.
    const AnimatorController& Add(std::string_view text);

private:
    void Read();
    AnimatorController& Take(std::string_view text);
    void Link(AnimatorController& controller, int depth = 0);
    std::map<std::string, std::unique_ptr<AnimatorController>, std::less<>> _controllers;
    std::map<std::string_view, const Clip*> _clips;
    bool _isRead = false;
};
