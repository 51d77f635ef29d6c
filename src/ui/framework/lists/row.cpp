#include "ui/framework/lists/row.h"

#include "engine/ui/controls/input_field.h"
#include "engine/ui/label.h"
#include "ui/framework/tips/tip_handler.h"

namespace {
void Read(const Object& object, std::size_t& meaning) {
    if (!object.IsActive() || object.Get<InputField>()) return;  // a field stays the same, whatever is typed
    const auto add = [&](unsigned part) { meaning = (meaning ^ part) * 0x100000001b3; };
    for (const auto& component : object.Components()) {
        if (const auto* label = dynamic_cast<const Label*>(component.get())) {
            bool isTag = false;  // which only colours the words
            for (const char c : label->Text()) {
                if (c == '<' || c == '>') isTag = c == '<';
                if (const auto letter = static_cast<unsigned char>(c); letter >= 'A' && !isTag) add(letter);
            }
        } else if (const auto* tip = dynamic_cast<const TipHandler*>(component.get())) {
            add(unsigned(tip->sid));
        }
    }
    for (const auto& child : object.Children()) Read(*child, meaning);
}
}  // namespace

std::size_t Row::MeaningOf(const Object& part) {
    const Object* row = &part;
    while (row && row->Tag != Tag) row = row->Parent();
    std::size_t meaning = 0xcbf29ce484222325;
    Read(row ? *row : part, meaning);
    return meaning;
}
