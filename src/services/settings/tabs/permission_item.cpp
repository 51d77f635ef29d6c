#include "services/settings/tabs/permission_item.h"

#include "economy/account/user_manager.h"
#include "economy/audio/audio_manager.h"
#include "foundation/lookups/texts.h"
#include "services/settings/panels/confirm_dialog.h"

void PermissionDescriptionTips::Initialize(const PermissionData& itemData, const PointerEvent& event) {
    GetObject().SetActive(true);
    GetObject().SetWorldPosition(event.Position);
    _title->SetText(PointerHelper::LoadLocale(itemData.Locale));
    _description->SetText(PointerHelper::LoadLocale(itemData.Description));
}

void PermissionDescriptionTips::Describe(Fields<PermissionDescriptionTips>& f) {
    f("title", &PermissionDescriptionTips::_title);
    f("description", &PermissionDescriptionTips::_description);
}

// ---- the row

void PermissionItem::Init(const PermissionData& itemData, ConfirmDialog& dialog, PermissionDescriptionTips& tips) {
    _itemData = itemData;
    _dialog = &dialog;
    _tips = &tips;
    _title->SetText(PointerHelper::LoadLocale(itemData.Locale));
    _checkBoxIcon->SetOn(itemData.IsActive);
}

unsigned PermissionItem::PointerKinds() const {
    return KindBit(PointerKind::Press) | KindBit(PointerKind::Release) | KindBit(PointerKind::Click);
}

void PermissionItem::OnPointer(const PointerEvent& event) {
    if (event.Kind == PointerKind::Press) return _tips->Initialize(_itemData, event);
    _tips->CleaunUp();
    if (event.Kind == PointerKind::Click) Click();
}

void PermissionItem::OnDisable() {
    if (_tips) _tips->CleaunUp();
}

void PermissionItem::Click() {
    AudioManager::SfxPlayer.PlayNow(_checkBoxIcon->Sound);
    _itemData.Id == int(PermissionService::PermissionType::Animation) ? ConfirmAnimation() : Flip();
}

void PermissionItem::ConfirmAnimation() {
    using PointerHelper::LoadLocale;
    const bool isOn = UserManager::Permission().GetPermission(PermissionService::PermissionType::Animation);
    _dialog->Initialize({.ConfirmAction = [this] { Flip(); },  // the dialog ends with the same window
                         .TitleText = LoadLocale(isOn ? "flash:1568884825" : "flash:1568885235"),
                         .MainText = LoadLocale(isOn ? "flash:1568885135" : "flash:1568885165"),
                         .CancelText = LoadLocale("flash:1571667319"),
                         .IsHaveChoosen = isOn});
}

void PermissionItem::Flip() {
    _checkBoxIcon->Flip();
    UserManager::Permission().OnPermissionChanged(PermissionService::PermissionType(_itemData.Id),
                                                  _checkBoxIcon->IsOn());
}

void PermissionItem::Describe(Fields<PermissionItem>& f) {
    f("title", &PermissionItem::_title);
    f("checkBoxIcon", &PermissionItem::_checkBoxIcon);
}
