/*
 * Reads a timeline's entries from JSON and turns them into one sequence, in which an entry whose
 * output is bound becomes a callback that starts a state on that output's animator.
 */
#include "engine/motion/timeline.h"

#include "engine/assets/files.h"
#include "engine/core/log.h"
#include "engine/scene/scene.h"

void Timeline::Entry::Describe(Fields<Entry>& f) {
    f("at", &Entry::At);
    f("output", &Entry::Output);
    f("state", &Entry::State);
    f("from", &Entry::From);
}
void Timeline::Content::Describe(Fields<Content>& f) {
    f("seconds", &Content::seconds);
    f("plays", &Content::plays);
}
void Timeline::Describe(Fields<Timeline>& f) {
    f.Base<Component>();
    f("timeline", &Timeline::Load);
    f("outputs", &Timeline::_outputs);
    f.Method("Play", &Timeline::PlayNow);
    f.Method("Stop", &Timeline::Stop);
}

void Timeline::Load(const std::string& name) {
    // Emptied first, so that a missing file does not leave the steps of the timeline loaded
    // before.
    _content = {};
    const auto text = Files::Get().Read("timelines/" + name + ".json");
    if (!text) return Log::Error("there is no timeline {}", name);
    try {
        FromJson(*text, _content);
    } catch (const JsonError& e) {
        Log::Error("timelines/{}.json: {}", name, e.what());
    }
}

Sequence Timeline::Play() {
    Stop();
    // The wait lets the sequence last for `seconds`, even when its last callback comes earlier.
    _sequence = Sequence().Wait(_content.seconds).EndWith(*this);
    for (const Entry& entry : _content.plays) {
        const auto output = _outputs.find(entry.Output);
        if (output == _outputs.end()) continue;
        // The callback holds copies, so a later Load or Bind does not change a sequence already
        // made.
        _sequence.CallAt(entry.At, [animator = output->second, state = entry.State, from = entry.From] {
            if (animator) animator->Play(state, from);
        });
    }
    return _sequence;
}
