#include "ui/social/profile/custom_profile_element_tip.h"

#include "foundation/lookups/texts.h"
#include "ui/framework/tips/tip_service.h"

void CustomProfileElementTip::OnPointerDown(int sid, const RectTransform& target) {
    Hide();
    _buttonIsDown = true;
    if (sid == 0) return;
    GetObject().SetActive(true);
    _title->SetText(PointerHelper::LoadLocale("flash:1593080042"));
    _description->SetText(TipService::GetInterfaceParams(sid).Description);
    SetPosition(target);
    Start(WaitForClose());
}

void CustomProfileElementTip::SetPosition(const RectTransform& target) {
    // Places the tip over the item by its place on the screen. The tip is no part of the item, since the item's list
    // would cut it off.
    Get<RectTransform>()->Rebuild();
    GetObject().SetWorldPosition(target.WorldBounds().Center() + Vec2(0, 30));
}

Routine CustomProfileElementTip::WaitForClose() {
    co_await Seconds(2);
    while (_buttonIsDown) co_await NextFrame();
    Hide();
}

void CustomProfileElementTip::Describe(Fields<CustomProfileElementTip>& f) {
    f("title", &CustomProfileElementTip::_title);
    f("description", &CustomProfileElementTip::_description);
}
