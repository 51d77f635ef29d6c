#pragma once
#include <string_view>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// A short message that comes and goes by itself: `ToastMessage::Show("Copy to clipboard")`.
class ToastMessage : public Component {
public:
    /// While one is on the screen another one is dropped.
    static void Show(std::string_view text);
    static void Describe(Fields<ToastMessage>& f) {
        f("text", &ToastMessage::_text);
        f("group", &ToastMessage::_group);
    }

private:
    Ref<Label> _text;
    Ref<CanvasGroup> _group;
    Sequence _sequence;
};
