#pragma once
#include <string>
#include <vector>

#include "engine/console/console_options.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/toggle.h"

class DebugConsole;

/// The row of one option in the developers' console ("tools/console_option"), with the control that suits the option.
class ConsoleRow : public Component {
public:
    void Show(DebugConsole& console, const ConsoleOption& option);
    void Refresh();
    static void Describe(Fields<ConsoleRow>& f);

private:
    void Apply(const std::string& text);
    /// The option's present value; "" while the part of the game that it belongs to is not loaded.
    std::string Value() const;

    Ref<DebugConsole> _console;
    const ConsoleOption* _option = nullptr;
    Ref<Label> _name, _actionName;
    Ref<Button> _action;
    Ref<Toggle> _switch;
    Ref<InputField> _field;
    Ref<Dropdown> _choice;
};

/// The developers' console: options by category, and the log. F1 opens and closes it over any screen; three quick taps
/// in the middle of the upper edge open it. While the console is open, no touch and no key reaches the game.
///
/// Builds for players never create the console, whose template is "tools/console".
class DebugConsole : public Component {
public:
    ConsoleOptions Options;

    bool IsOpen() const;
    void Open();
    void Close();
    void OpenCategory(const std::string& category);
    /// Sets an option's value or runs its action, as a tap does. A failure is logged, in red.
    void Apply(const ConsoleOption& option, const std::string& text = {});

    static void Describe(Fields<DebugConsole>& f);

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    void Watch();
    bool IsTappedOpen();
    void ShowCategories();
    void ShowLog();

    Ref<Object> _board, _categories, _options, _lines;
    Ref<ScrollView> _log;
    std::string _category;
    std::vector<Ref<Button>> _categoryButtons;
    std::vector<Ref<ConsoleRow>> _rows;
    std::vector<Ref<Label>> _lineLabels;
    std::size_t _seenLines = 0;
    std::vector<double> _taps;  // when the upper edge was tapped
};
