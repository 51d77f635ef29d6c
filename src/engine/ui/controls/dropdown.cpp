#include "engine/ui/controls/dropdown.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/scene/template.h"
#include "engine/ui/canvases.h"

void Dropdown::Describe(Fields<Dropdown>& f) {
    f.Base<Component>();
    f("caption", &Dropdown::_caption);
    f("list", &Dropdown::_list);
    f("window", &Dropdown::_window);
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

void Dropdown::SetOptions(std::vector<std::string> options, int value) {
    _value = value;
    _options.clear();  // the old ones do not hold the new value
    SetOptions(std::move(options));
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
    PlaceList();
}

void Dropdown::PlaceList() {
    constexpr float Margin = 20, Frame = 36;  // distance to the screen's edge; border around the rows
    constexpr float LeastWidth = 600;         // narrow fields have long words too
    const RectTransform& rows = *_window->Content();
    _window->Content()->Rebuild();
    const Rect place = RectTransform::Of(GetObject())->WorldBounds();
    const Vec2 edge = Canvases::Get().UnitSize() * 0.5f - Margin;  // the screen's middle is (0, 0)
    const float wished = rows.Size().y + Frame, below = place.Min.y + edge.y, above = edge.y - place.Max.y;
    const float width = std::max(place.Size().x, LeastWidth), middle = place.Center().x, reach = edge.x - width / 2;
    const bool isBelow = wished <= below || below >= above;
    RectTransform& area = *RectTransform::Of(_window->GetObject());
    area.SetAnchors(isBelow ? Anchors{{0, 0}, {1, 0}} : Anchors{{0, 1}, {1, 1}});
    area.SetPivot({0.5f, isBelow ? 1.0f : 0.0f});
    area.SetAnchoredPosition({std::clamp(middle, std::min(-reach, reach), std::abs(reach)) - middle, 0});
    area.SetSize({width, std::min(wished, isBelow ? below : above)});
    // Scrolls the unfolded list so that the chosen option is in sight.
    const float hidden = rows.Size().y + Frame - area.Size().y;
    const float part = (float(_value) + 0.5f) / float(std::max<std::size_t>(1, _options.size()));
    const float top = std::clamp(part * rows.Size().y - area.Size().y / 2, 0.0f, std::max(0.0f, hidden));
    _window->SetVerticalPosition(hidden > 0 ? 1 - top / hidden : 1);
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
