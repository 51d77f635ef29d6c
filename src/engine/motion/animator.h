#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/motion/animation.h"
#include "engine/scene/component.h"

class Image;
class Property;
class SpriteRenderer;

/// Plays the clips of a controller on its object: frames on the sprite or image there, curves on numbers of components,
/// calls of their methods. An animator begins with its `state`, or else with the controller's first one. One that shows
/// a walking figure costs a division a frame, and one whose clip has ended costs nothing.
class Animator : public Component {
public:
    float Speed = 1;  // 0 stands still

    const AnimatorController* Controller() const { return _controller.Get(); }
    /// Changes the controller, and goes on with the state of the same name if the new controller has it.
    void SetController(const AnimatorController* controller);
    void SetController(const std::string& name) { SetController(Animations::Get().Find(name)); }

    /// Plays a state from the beginning, or from a part of the clip: 0.5 is its middle.
    void Play(std::string_view state, float from = 0);
    std::string_view State() const { return _state ? std::string_view(_state->Rules->Name) : std::string_view(); }
    /// The time played, in rounds of the clip: 2.5 is the middle of the third one.
    float NormalisedTime() const;
    /// The length of a state's clip in seconds; 0 when there is no such state.
    float ClipLength(std::string_view state) const { return _controller ? _controller->ClipLength(state) : 0; }

    /// Plays the clip that names this trigger in its "when".
    void SetTrigger(std::string_view name);

    static void Describe(Fields<Animator>& f);

protected:
    void OnEnable() override;
    void OnLateUpdate() override;

private:
    /// One curve of the clip, with the value that the curve changes.
    struct Drive {
        Ref<Watched> target;
        const Property* property;
        std::unique_ptr<const Property> own;
        int part;  // of the property's numbers; below 0 all of them
        const Curve* curve;
    };
    void SetControllerName(const std::string& name) { SetController(name); }
    void PlayState(std::string state) { Play(state); }
    void Trigger(std::string name) { SetTrigger(name); }
    void Begin(const AnimatorController::State* state, double time);
    void Bind(const ClipCurve& curve);
    void Show();
    bool CallBetween(double from, double to);
    void Call(const ClipCall& call);

    Ref<const AnimatorController> _controller;
    const AnimatorController::State* _state = nullptr;
    std::string _first;
    std::vector<Drive> _drives;
    Ref<SpriteRenderer> _sprite;
    Ref<Image> _image;
    double _time = 0, _now = 0;
    int _frame = -1;
    unsigned _turn = 0;  // grows with each clip, to notice calls that begin another
    bool _isOver = true;
};
