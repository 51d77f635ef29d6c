#include "engine/ui/controls/dropdown.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/scene/template.h"

void Dropdown::Describe(Fields<Dropdown>& f) {
    f.Base<Component>();
    f("caption", &Dropdown::_caption);
    f("list", &Dropdown::_list);
    f("rows", &Dropdown::_rowsParent);
    f("row", &Dropdown::_rowTemplate);
    f.Method("Unfold", &Dropdown::Unfold);
    f.Method("Fold", &Dropdown::Fold);
    f.Event("change", &Dropdown::Changed);
}

void Dropdown::SetOptions(std::vector<std::string> options) {
    _options = std::move(options);
    Fold();
    SetValue(_value);
}

void Dropdown::SetValue(int index) {
    const int before = std::exchange(_value, std::clamp(index, 0, std::max(0, int(_options.size()) - 1)));
    _caption->SetText(Caption());
    if (_value != before) Changed.Raise();
}

void Dropdown::Unfold() {
    while (_rows.size() < _options.size()) AddRow();
    for (std::size_t i = 0; i < _rows.size(); ++i) {
        Object& row = *_rows[i];
        row.SetActive(i < _options.size());
        if (i < _options.size()) row.GetBelow<Label>(true)->SetText(_options[i]);
        row.Find("mark")->SetActive(int(i) == _value);
    }
    _list->SetActive(true);
}

void Dropdown::Fold() {
    if (_list) _list->SetActive(false);
}

void Dropdown::AddRow() {
    Button* button = Templates::Get().Create<Button>(_rowTemplate, _rowsParent.Get());
    if (!button) throw std::runtime_error("no option can be made of the template " + _rowTemplate);
    button->Clicked.Subscribe(this, [this, index = int(_rows.size())] {
        Fold();
        SetValue(index);
    });
    _rows.emplace_back(&button->GetObject());
}
