/*
 * Builds one table of keys, sorted by number, from a list of names and a string of characters, and
 * looks keys up in it both ways. The table is made at the first call and then kept. Finding a name
 * is a binary search that relies on the order, while finding a number walks the table until a name
 * fits.
 */
#include "engine/input/keys.h"

#include <algorithm>
#include <vector>

#include "engine/core/text/strings.h"

namespace {
constexpr std::string_view Written = "!\"#$%&'()*+,-./0123456789:;<=>?@ABCDEFGHIJKLMNOPQRSTUVWXYZ[\\]^_`";

// F2 to F11 have no enumerator, so their numbers are written out, counting on from F1's 281.
constexpr KeyInfo Named[] = {
    {Key::Backspace, "Backspace"},
    {Key::Tab, "Tab"},
    {Key::Enter, "Enter"},
    {Key::Escape, "Esc"},
    {Key::Space, "Space"},
    {Key::Delete, "Delete"},
    {Key::Left, "Left"},
    {Key::Right, "Right"},
    {Key::Up, "Up"},
    {Key::Down, "Down"},
    {Key::Home, "Home"},
    {Key::End, "End"},
    {Key::PageUp, "Page Up"},
    {Key::PageDown, "Page Down"},
    {Key::Insert, "Insert"},
    {Key::Back, "Back"},
    {Key::LeftShift, "Left Shift"},
    {Key::RightShift, "Right Shift"},
    {Key::LeftControl, "Left Ctrl"},
    {Key::RightControl, "Right Ctrl"},
    {Key::LeftAlt, "Left Alt"},
    {Key::RightAlt, "Right Alt"},
    {Key::F1, "F1"},
    {Key(282), "F2"},
    {Key(283), "F3"},
    {Key(284), "F4"},
    {Key(285), "F5"},
    {Key(286), "F6"},
    {Key(287), "F7"},
    {Key(288), "F8"},
    {Key(289), "F9"},
    {Key(290), "F10"},
    {Key(291), "F11"},
    {Key::F12, "F12"},
    {Key::MouseLeft, "Left Mouse"},
    {Key::MouseRight, "Right Mouse"},
    {Key::MouseMiddle, "Middle Mouse"},
};

std::vector<KeyInfo> MakeKeys() {
    std::vector<KeyInfo> keys(std::begin(Named), std::end(Named));
    for (std::size_t i = 0; i < Written.size(); ++i) {
        const char c = Written[i];
        // A capital gets the small letter's code but stays the name: 'Q' becomes 113. The name is
        // a view into Written, which outlives the table.
        keys.push_back({Key(c >= 'A' && c <= 'Z' ? c - 'A' + 'a' : c), Written.substr(i, 1)});
    }
    std::ranges::sort(keys, {}, &KeyInfo::Value);
    return keys;
}
}  // namespace

std::span<const KeyInfo> AllKeys() {
    static const std::vector<KeyInfo> keys = MakeKeys();
    return keys;
}

std::string_view NameOf(Key key) {
    // This gives the first key that is not below the wanted one: 300 lands on 323, and only the
    // comparison of values turns it away.
    const auto found = std::ranges::lower_bound(AllKeys(), key, {}, &KeyInfo::Value);
    return found != AllKeys().end() && found->Value == key ? found->Name : std::string_view();
}

std::optional<Key> KeyNamed(std::string_view name) {
    const std::string wanted = ToLower(name);
    for (const KeyInfo& key : AllKeys())
        if (ToLower(key.Name) == wanted) return key.Value;
    return std::nullopt;
}
