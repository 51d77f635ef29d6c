/*
 * Turns the keys and wheel of each frame into one list of events and runs the callback of the
 * first subscriber whose keys match it. Names are resolved to keys through the shortcut service,
 * which `SetDependency` must set before anyone subscribes by name. `Matches` decides everything:
 * whether a shortcut fires, whether a subscription is already taken, and which ones are removed.
 */
#include "tools/units_constructor/core/input_handler.h"

#include <algorithm>

#include "engine/input/input.h"
#include "engine/ui/pointers.h"

namespace UnitsConstructor {

using enum SubscribeType;

bool InputHandler::Matches(const ShortcutKeys& waited, const ShortcutKeys& happened) {
    // The order of keys doesn't matter, but their number does: a shortcut of a held Ctrl and a
    // pressed S doesn't match once Shift is held too, since 3 events aren't 2.
    return waited.size() == happened.size() && std::ranges::all_of(waited, [&](const auto& key) {
               return std::ranges::any_of(happened, [&](const auto& event) {
                   return event.SubscribeType == key.SubscribeType &&
                          (event.KeyCode == key.KeyCode ||
                           (key.AlternativeKeyCode != 0 && event.KeyCode == key.AlternativeKeyCode));
               });
           });
}

void InputHandler::Subscribe(ShortcutKeys keys, Action callback) {
    const auto isTaken = [&](const Subscriber& other) { return Matches(other.AllKeys, keys); };
    // A second subscription to the same keys is dropped silently, so the earlier one has to be
    // removed before a callback can be replaced.
    if (std::ranges::none_of(_subscribers, isTaken)) _subscribers.push_back({std::move(keys), std::move(callback)});
}
void InputHandler::Subscribe(std::string_view shortcutName, Action callback) {
    Subscribe((*_shortcutService)[shortcutName], std::move(callback));
}
void InputHandler::SubscribeUpAndDown(std::string_view shortcutName, Action onDown, Action onUp, bool isScroll) {
    Subscribe(KeysOf(shortcutName, isScroll ? ScrollDown : OnButtonDown), std::move(onDown));
    Subscribe(KeysOf(shortcutName, isScroll ? ScrollUp : OnButtonUp), std::move(onUp));
}

void InputHandler::UnSubscribe(const ShortcutKeys& keys) {
    // Goes by the keys alone, and does nothing when nobody has subscribed to them.
    std::erase_if(_subscribers, [&](const Subscriber& one) { return Matches(one.AllKeys, keys); });
}
void InputHandler::UnSubscribe(std::string_view shortcutName) {
    UnSubscribe((*_shortcutService)[shortcutName]);
}
void InputHandler::UnSubscribeUpAndDown(std::string_view shortcutName, bool isScroll) {
    UnSubscribe(KeysOf(shortcutName, isScroll ? ScrollDown : OnButtonDown));
    UnSubscribe(KeysOf(shortcutName, isScroll ? ScrollUp : OnButtonUp));
}

ShortcutKeys InputHandler::KeysOf(std::string_view shortcutName, SubscribeType trigger) const {
    ShortcutKeys keys = (*_shortcutService)[shortcutName];
    // Changes a copy, so the shortcut itself stays as it is. Keys before the last keep their own
    // triggers, and there must be at least one key, since `back` needs an element.
    keys.back().SubscribeType = trigger;
    return keys;
}

bool InputHandler::IsPointerOverUiElement() {
    return Pointers::Get().IsOverInterface(Input::Get().Pointer());
}

void InputHandler::CollectKeys() {
    const Input& input = Input::Get();
    _pressedKeys.clear();
    const auto add = [this](Key key, SubscribeType type) { _pressedKeys.push_back({int(key), 0, type}); };
    for (const KeyInfo& key : AllKeys()) {
        // Each key gives one event at most, with a fresh press before a hold; a second event for
        // it would break the count in `Matches`.
        if (input.WasPressed(key.Value))
            add(key.Value, OnButtonDown);
        else if (input.WasReleased(key.Value))
            add(key.Value, OnButtonUp);
        else if (input.IsHeld(key.Value))
            add(key.Value, OnButtonHold);
    }
    // The wheel is entered as the middle mouse button with a scroll trigger. Over the interface it
    // is left out.
    if (input.Wheel() != 0 && !IsPointerOverUiElement())
        add(Key::MouseMiddle, input.Wheel() > 0 ? ScrollUp : ScrollDown);
}

void InputHandler::OnUpdate() {
    // `IsBlocked` is tested first because calling an empty `std::function` throws.
    if (Pointers::Get().Typing() || (IsBlocked && IsBlocked())) return;
    CollectKeys();
    if (_pressedKeys.empty()) return;
    const auto met =
        std::ranges::find_if(_subscribers, [&](const auto& one) { return Matches(one.AllKeys, _pressedKeys); });
    if (met == _subscribers.end()) return;
    const Action callback = met->Callback;  // a copy, since the call may change the subscribers
    callback();
}

}  // namespace UnitsConstructor
