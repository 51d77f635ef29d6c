#pragma once
#include <optional>
#include <span>
#include <string_view>

/// The keys of a keyboard and the buttons of a mouse. Players' shortcuts are stored by these numbers, so the numbers
/// never change: keys that write a character have its ASCII code ('a' is 97), whatever Shift would make of it.
enum class Key : int {
    None = 0,
    Backspace = 8,
    Tab = 9,
    Enter = 13,
    Escape = 27,
    Space = 32,
    Delete = 127,

    Left = 256,
    Right,
    Up,
    Down,
    Home,
    End,
    PageUp,
    PageDown,
    Insert,
    Back,  // the back button of a phone

    LeftShift = 270,
    RightShift,
    LeftControl,
    RightControl,
    LeftAlt,
    RightAlt,

    F1 = 281,  // to F12, one after another
    F12 = 292,

    MouseLeft = 323,
    MouseRight,
    MouseMiddle,
    Count
};

struct KeyInfo {
    Key Value;
    std::string_view Name;  // as a key cap shows it: "Left Shift", "Q", "Right Mouse"
};
/// All keys, in the order of their numbers.
std::span<const KeyInfo> AllKeys();
/// The name of a key; "" for a number that no key has.
std::string_view NameOf(Key key);
/// Finds a key by its name; small letters will do: "left shift".
std::optional<Key> KeyNamed(std::string_view name);
