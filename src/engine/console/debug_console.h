#pragma once
#include <string>
#include <vector>

#include "engine/console/console_options.h"
#include "engine/ui/controls/dropdown.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/controls/toggle.h"

class DebugConsole;

/// One option in the console ("tools/console_option"), with the control that suits it.
class ConsoleRow : public Component {
public:
    void Show(DebugConsole& console, const ConsoleOption& option);
    /// Reads the value anew.
    void Refresh();
    static void Describe(Fields<ConsoleRow>& f);

private:
    void Apply(const std::string& text);
    /// "" while what it belongs to is not loaded.
    std::string Value() const;

    Ref<DebugConsole> _console;
    const ConsoleOption* _option = nullptr;
    Ref<Label> _name, _actionName;
    Ref<Button> _action;
    Ref<Toggle> _switch;
    Ref<InputField> _field;
    Ref<Dropdown> _choice;
};

/// The developers' console: options by category, and the log. F1 opens and closes it over any screen, as do three quick
/// taps in the middle of the upper edge. While it is open, no touch and no key reaches the game.
///
/// A build for players makes none ("tools/console").
class DebugConsole : public Component {
public:
    ConsoleOptions Options;

    bool IsOpen() const;
    void Open();
    void Close();
    void OpenCategory(const std::string& category);
    /// Sets a value or runs an action, as a tap does. What fails is logged, and so is red in the console's log.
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
