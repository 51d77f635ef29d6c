#pragma once
#include <functional>
#include <optional>

#include "engine/core/ordered_map.h"
#include "engine/scene/template.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/label.h"

namespace UnitsConstructor {

class DropDownElement : public Component {
public:
    void Init(const std::string& title, std::function<void()> onButtonAction);
    void OnButtonDown() {
        if (_onButtonAction) _onButtonAction();
    }
    const std::string& Title() const { return _title->Text(); }
    static void Describe(Fields<DropDownElement>& f);

private:
    Ref<Label> _title;
    std::function<void()> _onButtonAction;
};

/// Base of all drop-downs, whatever their keys: the text of the chosen option, and the list that a click opens and
/// closes.
class DropDownBase : public Component {
public:
    void OnButtonDown() { SetOpen(!_list->IsActiveSelf()); }
    static void Describe(Fields<DropDownBase>& f);

protected:
    void SetOpen(bool isOpen);
    DropDownElement& AddElement(const std::string& title, std::function<void()> onButtonAction);

    Ref<Label> _activeElementText;
    std::function<void()> OnValueChangedCallback;

private:
    void OnDisable() override { _list->SetActive(false); }
    std::string _originalMainItem;
    Ref<Object> _contentRectTransform;  // the parent of the options
    Ref<Object> _list;                  // the options with their frame
    Ref<RectTransform> _window;         // as high as its options, up to `_mostHeight`
    float _mostHeight = 420;
};

/// A drop-down whose options have keys. Options may be left out for a while, and the chosen one is not in the list.
template <class Key>
class DropDown : public DropDownBase {
public:
    /// The key of the chosen option; no value while there is no option.
    std::optional<Key> ActiveKey;

    /// Creates the options. Without a default, the first one is chosen.
    void Init(const OrderedMap<Key, std::string>& options, std::function<void()> onValueChanged,
              std::optional<Key> byDefault = {}) {
        OnValueChangedCallback = std::move(onValueChanged);
        for (const auto& [key, text] : options)
            _elements[key] = &AddElement(text, [this, key = key] { OnValueChanged(key); });
        SetActiveKey(byDefault);
    }

    /// Chooses an option; without a key, the first that is not left out.
    void SetActiveKey(std::optional<Key> key) {
        for (auto option = _elements.begin(); !key && option != _elements.end(); ++option)
            if (IsIn(option->first)) key = option->first;
        ActiveKey = key;
        _activeElementText->SetText(key ? ElementOf(*key).Title() : "");
        if (key) ElementOf(*key).GetObject().SetActive(false);
    }

    /// Leaves out all options but those with these keys. Chooses the default if it is one of them, or else the first.
    template <class Range>
    void FilterOptions(const Range& keys, std::optional<Key> byDefault = {}) {
        for (const auto& [key, element] : _elements)
            element->GetObject().SetActive(std::ranges::find(keys, key) != std::ranges::end(keys));
        SetActiveKey(byDefault && IsIn(*byDefault) ? byDefault : std::nullopt);
        SetOpen(false);
    }

    /// Called when an option is clicked.
    void OnValueChanged(const Key& key) {
        OnButtonDown();
        ChangeActiveKey(key);
        if (OnValueChangedCallback) OnValueChangedCallback();
    }
    /// Chooses an option from code, without calling `OnValueChangedCallback`.
    void ChangeActiveKey(const Key& key) {
        if (ActiveKey && _elements.Contains(*ActiveKey)) ElementOf(*ActiveKey).GetObject().SetActive(true);
        SetActiveKey(key);
    }

private:
    DropDownElement& ElementOf(const Key& key) const { return *_elements.Get(key); }
    bool IsIn(const Key& key) const { return _elements.Contains(key) && ElementOf(key).GetObject().IsActiveSelf(); }
    OrderedMap<Key, Ref<DropDownElement>> _elements;
};

class DropDownInt : public DropDown<int> {};
class DropDownString : public DropDown<std::string> {};

}  // namespace UnitsConstructor
