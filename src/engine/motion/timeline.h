#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/motion/animator.h"
#include "engine/motion/sequence.h"

/// What several animators do together, from "timelines/NAME.json":
///
///     { "seconds": 3, "plays": [ { "at": 0, "output": "car", "state": "drive" }, { "at": 1.2, "output": "gate",
///     "state": "open" } ] }
///
/// Which animator plays an output is told by the component's template, or by `Bind`.
class Timeline : public Component {
public:
    struct Entry {
        float At = 0, From = 0;
        std::string Output, State;
        static void Describe(Fields<Entry>& f);
    };

    void Bind(const std::string& output, Animator* animator) { _outputs[output] = animator; }
    /// Plays the timeline, except for steps whose output has no animator. The sequence ends when this component is
    /// switched off.
    Sequence Play();
    void Stop() { _sequence.Kill(); }
    bool IsPlaying() const { return _sequence.IsPlaying(); }
    void Load(const std::string& name);

    static void Describe(Fields<Timeline>& f);

protected:
    void OnDisable() override { Stop(); }

private:
    struct Content {
        float seconds = 0;
        std::vector<Entry> plays;
        static void Describe(Fields<Content>& f);
    };
    void PlayNow() { Play(); }
    Content _content;
    std::map<std::string, Ref<Animator>> _outputs;
    Sequence _sequence;
};
