#pragma once
#include <string>
#include <vector>

#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/label.h"

/// A field that shows the chosen one of several options ("kit/dropdown"). A tap unfolds the list of all options in
/// front of everything else, below or above the field, wherever there is more room. A list longer than that scrolls.
class Dropdown : public Component {
public:
    Event<> Changed;

    /// Replaces the options. The chosen index stays, or becomes the last one if there are fewer.
    void SetOptions(std::vector<std::string> options);
    /// Replaces the options and chooses one of them, without raising `Changed`.
    void SetOptions(std::vector<std::string> options, int value);
    int Value() const { return _value; }
    void SetValue(int index);
    /// The text of the chosen option.
    std::string Caption() const { return _options.empty() ? "" : _options[std::size_t(_value)]; }

    static void Describe(Fields<Dropdown>& f);

protected:
    void OnDisable() override { Fold(); }

private:
    void Unfold();
    void Fold();
    void AddRow();
    void PlaceList();

    Ref<Label> _caption;
    Ref<Object> _list, _rowsParent;
    Ref<ScrollView> _window;
    std::string _rowTemplate;  // a button with a label, and a child "mark" for the chosen one
    std::vector<std::string> _options;
    std::vector<Ref<Object>> _rows;
    int _value = 0;
};
