#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/scene.h"
#include "tools/units_constructor/core/shortcut_service.h"

namespace UnitsConstructor {

/// Handles the units constructor's shortcuts: calls the first subscriber whose keys are exactly what happened in a
/// frame. No shortcut works while another key or mouse button is held, or somebody types in a text field.
class InputHandler : public Component {
public:
    using Action = std::function<void()>;

    void SetDependency(const ShortcutService& shortcutService) { _shortcutService = &shortcutService; }
    /// No shortcut works while this function returns true.
    std::function<bool()> IsBlocked;

    /// Calls `callback` whenever the keys are used. Only the first subscription to the same keys counts.
    void Subscribe(ShortcutKeys keys, Action callback);
    void Subscribe(std::string_view shortcutName, Action callback);
    /// Subscribes a callback for each way of a shortcut's last key: pressed and released, or the wheel turned down and
    /// up.
    void SubscribeUpAndDown(std::string_view shortcutName, Action onDown, Action onUp, bool isScroll);
    void UnSubscribe(const ShortcutKeys& keys);
    void UnSubscribe(std::string_view shortcutName);
    void UnSubscribeUpAndDown(std::string_view shortcutName, bool isScroll);

    /// True while the mouse is over the interface. The stage does not count, so the wheel works over it.
    static bool IsPointerOverUiElement();

protected:
    void OnUpdate() override;

private:
    struct Subscriber {
        ShortcutKeys AllKeys;
        Action Callback;
    };
    static bool Matches(const ShortcutKeys& waited, const ShortcutKeys& happened);
    ShortcutKeys KeysOf(std::string_view shortcutName, SubscribeType trigger) const;
    void CollectKeys();

    ShortcutKeys _pressedKeys;  // what happened in this frame
    std::vector<Subscriber> _subscribers;
    const ShortcutService* _shortcutService = nullptr;
};

}  // namespace UnitsConstructor
