#pragma once
#include "engine/ui/controls/toggle.h"
#include "engine/ui/label.h"
#include "gamedata/first_start/first_start_models.h"

class ConfirmDialog;

/// The box that explains the switch of the settings on which a finger rests.
class PermissionDescriptionTips : public Component {
public:
    void Initialize(const PermissionData& itemData, const PointerEvent& event);
    void CleaunUp() { GetObject().SetActive(false); }
    static void Describe(Fields<PermissionDescriptionTips>& f);

private:
    Ref<Label> _title, _description;
};

/// One switch of the settings, in a row that can be tapped anywhere.
class PermissionItem : public Component, public PointerHandler {
public:
    void Init(const PermissionData& itemData, ConfirmDialog& dialog, PermissionDescriptionTips& tips);

    unsigned PointerKinds() const override;
    void OnPointer(const PointerEvent& event) override;
    static void Describe(Fields<PermissionItem>& f);

protected:
    /// Hides the switch's explanation together with the switch: another finger may change the tab or close the window.
    void OnDisable() override;

private:
    void Click();
    void ConfirmAnimation();
    void Flip();

    Ref<Label> _title;
    Ref<Toggle> _checkBoxIcon;  // only shows the state
    Ref<ConfirmDialog> _dialog;
    Ref<PermissionDescriptionTips> _tips;
    PermissionData _itemData;
};
