#include "ui/framework/windows/double_tap_shield.h"

#include "engine/ui/graphic.h"
#include "foundation/scene/scene_navigator.h"
#include "ui/framework/windows/window.h"

namespace {
Routine LiftShieldSoon(Ref<Object> shield) {
    constexpr double DoubleTapTime = 0.35;
    co_await RealSeconds(DoubleTapTime);
    if (shield) shield->Destroy();
}
}  // namespace

void ShieldFromDoubleTap(const Component& part) {
    Object& shield = part.GetObject().GetAbove<IWindow>()->GetObject().AddChild("doubleTapShield");
    shield.Add<RectTransform>().SetAnchors({{0, 0}, {1, 1}});
    shield.Add<Image>();
    SceneNavigator::StartCoroutine(LiftShieldSoon(&shield));
}
