#pragma once
#include "engine/input/keys.h"
#include "tools/units_constructor/core/shortcut_service.h"
#include "tools/units_constructor/framework/section.h"

namespace UnitsConstructor {

/// Shows a key of a shortcut as a cap with the key's name.
class KeyInputItem : public Component {
public:
    void Init(Key keyCode) { _shortcutKeyCode->SetText(NameOf(keyCode)); }
    static void Describe(Fields<KeyInputItem>& f);

private:
    Ref<Label> _shortcutKeyCode;
};
/// Shows a mouse button of a shortcut as a picture of the mouse.
class MouseInputItem : public Component {
public:
    void Init(Key keyCode);
    static void Describe(Fields<MouseInputItem>& f);

private:
    std::string _scrollIcon, _mouseIcon;
    Ref<Image> _image;
};

/// Shows a shortcut's name and keys, with "+" between keys that go together and "/" before an alternative.
class ShortcutItem : public Component {
public:
    void Init(const ShortcutDataItem& shortcut);
    static void Describe(Fields<ShortcutItem>& f);

private:
    Object* InitElement(const std::string& original) const;
    void InitElement(Key keyCode) const;
    std::string _plusIcon, _slashIcon, _keyInputItem, _mouseInputItem;  // templates
    Ref<Label> _shortcutName;
    Ref<Object> _inputFields;
};

class SettingsView : public SectionBaseView {
public:
    void DrawShortcuts(const ShortcutService& shortcutService);
    static void Describe(Fields<SettingsView>& f);

private:
    std::string _shortcutItem;
    Ref<Object> _contentRectTransform;
};

/// The section that shows all shortcuts; `ShortcutService` tells where they can be changed.
class SettingsSection : public Section {
public:
    explicit SettingsSection(SettingsView& view) : Section(view), _view(&view) {}
    using Section::SetDependency;
    void SetDependency(const ShortcutService& shortcutService) { _shortcutService = &shortcutService; }
    void Initialize() { _view->DrawShortcuts(*_shortcutService); }

private:
    Ref<SettingsView> _view;
    const ShortcutService* _shortcutService = nullptr;
};

}  // namespace UnitsConstructor
