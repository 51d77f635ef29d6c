#pragma once
#include <string>
#include <string_view>

#include "engine/motion/sequence.h"
#include "engine/ui/label.h"

/// A short message that comes and goes by itself.
class ToastMessage : public Component {
public:
    /// Shows a short message, unless another one is still on the screen.
    static void Show(std::string_view text);
    /// Puts the text on the clipboard and says so. Does nothing without a text: new players have no id yet.
    static void Copy(const std::string& text);
    static void Describe(Fields<ToastMessage>& f) {
        f("text", &ToastMessage::_text);
        f("group", &ToastMessage::_group);
    }

private:
    Ref<Label> _text;
    Ref<CanvasGroup> _group;
    Sequence _sequence;
};
