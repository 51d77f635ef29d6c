/*
 * Draws the list of shortcuts in the settings section. The view creates a row from a template for
 * each shortcut, and the row adds an element for each key, with separators between them. Which
 * component an element has decides whether it shows a key's name or a picture of the mouse.
 */
#include "tools/units_constructor/framework/settings_section.h"

#include "engine/scene/template.h"

namespace UnitsConstructor {

void KeyInputItem::Describe(Fields<KeyInputItem>& f) {
    f.Base<Component>();
    f("label", &KeyInputItem::_shortcutKeyCode);
}

void MouseInputItem::Describe(Fields<MouseInputItem>& f) {
    f.Base<Component>();
    f("scrollIcon", &MouseInputItem::_scrollIcon);
    f("mouseIcon", &MouseInputItem::_mouseIcon);
    f("image", &MouseInputItem::_image);
}
void MouseInputItem::Init(Key keyCode) {
    _image->SetSprite(keyCode == Key::MouseMiddle ? _scrollIcon : _mouseIcon);
    // The left and right buttons share one icon; a horizontal scale of -1 mirrors it for the right
    // one.
    GetObject().SetScale({keyCode == Key::MouseRight ? -1 : 1, 1});
}

void ShortcutItem::Describe(Fields<ShortcutItem>& f) {
    f.Base<Component>();
    f("plus", &ShortcutItem::_plusIcon);
    f("slash", &ShortcutItem::_slashIcon);
    f("key", &ShortcutItem::_keyInputItem);
    f("mouse", &ShortcutItem::_mouseInputItem);
    f("name", &ShortcutItem::_shortcutName);
    f("keys", &ShortcutItem::_inputFields);
}

Object* ShortcutItem::InitElement(const std::string& original) const {
    return Templates::Get().Create(original, _inputFields.Get());
}
void ShortcutItem::InitElement(Key keyCode) const {
    // Relies on the mouse buttons being consecutive in `Key`, from `MouseLeft` to `MouseMiddle`.
    const bool isMouse = keyCode >= Key::MouseLeft && keyCode <= Key::MouseMiddle;
    Object* element = InitElement(isMouse ? _mouseInputItem : _keyInputItem);
    if (!element) return;
    if (auto* mouse = element->Get<MouseInputItem>()) mouse->Init(keyCode);
    if (auto* key = element->Get<KeyInputItem>()) key->Init(keyCode);
}
void ShortcutItem::Init(const ShortcutDataItem& shortcut) {
    _shortcutName->SetText(shortcut.Name);
    for (const KeyCodeWithSubscribeType& key : shortcut.ShortcutKeys) {
        // Compares addresses rather than key codes, so a later key equal to the first still gets
        // its plus.
        if (&key != &shortcut.ShortcutKeys.front()) InitElement(_plusIcon);
        InitElement(Key(key.KeyCode));
        // Zero means that there is no alternative. Keys A and B, where B has the alternative C,
        // are drawn as A + B / C.
        if (key.AlternativeKeyCode == 0) continue;
        InitElement(_slashIcon);
        InitElement(Key(key.AlternativeKeyCode));
    }
}

void SettingsView::Describe(Fields<SettingsView>& f) {
    f.Base<SectionBaseView>();
    f("shortcutItem", &SettingsView::_shortcutItem);
    f("content", &SettingsView::_contentRectTransform);
}
// Adds rows without removing earlier ones, so a second call would list the shortcuts twice.
void SettingsView::DrawShortcuts(const ShortcutService& shortcutService) {
    for (const ShortcutDataItem& shortcut : shortcutService.AllShortcuts())
        if (auto* item = Templates::Get().Create<ShortcutItem>(_shortcutItem, _contentRectTransform.Get()))
            item->Init(shortcut);
}

}  // namespace UnitsConstructor
