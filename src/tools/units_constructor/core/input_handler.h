#pragma once
#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/scene.h"
#include "tools/units_constructor/core/shortcut_service.h"

namespace UnitsConstructor {

/// Calls the first subscriber whose keys are exactly what happened in a frame. Any other key that is held, a mouse
/// button too, keeps a shortcut from it; so does a text field that is typed in.
class InputHandler : public Component {
public:
    using Action = std::function<void()>;

    void SetDependency(const ShortcutService& shortcutService) { _shortcutService = &shortcutService; }
    /// While it answers true, no shortcut is heard.
    std::function<bool()> IsBlocked;

    /// The first subscription to some keys holds; later ones to the same are left out.
    void Subscribe(ShortcutKeys keys, Action callback);
    void Subscribe(std::string_view shortcutName, Action callback);
    /// Two callbacks for the two ways of the last key: pressed and released, or the wheel turned down and up.
    void SubscribeUpAndDown(std::string_view shortcutName, Action onDown, Action onUp, bool isScroll);
    void UnSubscribe(const ShortcutKeys& keys);
    void UnSubscribe(std::string_view shortcutName);
    void UnSubscribeUpAndDown(std::string_view shortcutName, bool isScroll);

    /// The stage is no part of the interface, so that the wheel works over it.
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

    ShortcutKeys _pressedKeys;  // in this frame
    std::vector<Subscriber> _subscribers;
    const ShortcutService* _shortcutService = nullptr;
};

}  // namespace UnitsConstructor
