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
    // Places the tip by the item's place on the screen: as part of the item, it would be cut off by the item's list.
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
