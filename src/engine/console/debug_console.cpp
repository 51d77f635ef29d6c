/*
 * Shows the developers' console: buttons for categories, a row for each option of the open
 * category, and the latest log lines. `Watch` runs with each step of the input, opens or closes
 * the board and updates the log while it is open. A change in a row's control goes through
 * `ConsoleRow::Apply` to `DebugConsole::Apply`, which writes the option and then refreshes all
 * rows, since one option may change others. Category buttons are made once, but rows are made anew
 * whenever a category opens.
 */
#include "engine/console/debug_console.h"

#include <algorithm>
#include <cmath>

#include "engine/core/clock.h"
#include "engine/core/log_book.h"
#include "engine/core/text/strings.h"
#include "engine/core/text/utf8.h"
#include "engine/input/input.h"
#include "engine/scene/template.h"
#include "engine/ui/canvases.h"

namespace {

constexpr int ShownLines = 60, LongestLine = 300;  // lines are cut: whole saves are logged too

/// Breaks an option's name into two lines. A long name has no blanks, and is cut before the capital letter nearest to
/// its middle.
std::string InTwoLines(const std::string& name) {
    constexpr std::size_t LongestLine = 20;
    if (name.size() <= LongestLine) return name;
    std::size_t cut = 0;
    // At 0 the distance is half the length, so any later capital is nearer.
    // "ShowBundleGroupDataModel" has 24 letters and capitals at 4, 10, 15 and 19; the one at 10 is
    // nearest to 12, which gives "ShowBundle" and "GroupDataModel".
    const auto distance = [&](std::size_t at) { return std::abs(double(at) - double(name.size()) / 2); };
    for (std::size_t i = 1; i < name.size(); ++i)
        if (name[i] >= 'A' && name[i] <= 'Z' && distance(i) < distance(cut)) cut = i;
    return name.substr(0, cut) + "\n" + name.substr(cut);
}

void DestroyAll(auto& components) {
    for (const auto& component : components) {
        component->GetObject().SetActive(false);
        component->GetObject().Destroy();
    }
    components.clear();
}

}  // namespace

// ---- a row

void ConsoleRow::Show(DebugConsole& console, const ConsoleOption& option) {
    using enum ConsoleOption::Kinds;
    _console = &console;
    // The row keeps only pointers, so the console and the option must outlive it.
    _option = &option;
    GetObject().Name = option.Name;
    _name->SetText(InTwoLines(option.Name));
    _actionName->SetText(InTwoLines(option.Name));
    _name->GetObject().SetActive(option.Kind != Action);
    _action->GetObject().SetActive(option.Kind == Action);
    _switch->GetObject().SetActive(option.Kind == Switch);
    _field->GetObject().SetActive(option.Kind == Text || option.Kind == Number);
    _choice->GetObject().SetActive(option.Kind == Choice);
    // Comes before the subscriptions, so that filling the controls for the first time does not
    // count as a change by the user.
    Refresh();
    _action->Clicked.Subscribe(this, [this] { _console->Apply(*_option); });
    _switch->Changed.Subscribe(this, [this] { Apply(_switch->IsOn() ? "on" : "off"); });
    _field->Submitted.Subscribe(this, [this] {
        // An emptied number field gets the present value back instead of an error. An emptied text
        // field is a valid new value.
        if (_option->Kind == Number && _field->Text().empty()) return Refresh();
        Apply(_field->Text());
    });
    _choice->Changed.Subscribe(this, [this] { Apply(_choice->Caption()); });
}

/// Gives the option the value that its control shows. Ignores the change that a control reports when it has only taken
/// over the option's present value.
void ConsoleRow::Apply(const std::string& text) {
    // This also ends a circle: writing refreshes the rows, which sets their controls, which may
    // report a change again.
    if (text != Value()) _console->Apply(*_option, text);
}

std::string ConsoleRow::Value() const {
    try {
        return _option->Read();
    } catch (const std::exception&) {
        // A value that cannot be read shows as an empty text, for example a choice whose index is
        // 7 when there are three names.
        return "";
    }
}

void ConsoleRow::Refresh() {
    using enum ConsoleOption::Kinds;
    // Must come before `Value`, as actions have no `Read`.
    if (_option->Kind == Action) return;
    const std::string value = Value();
    if (_option->Kind == Switch) _switch->SetOn(value == "on");
    // Leaves a field alone while someone types in it, since using any other option refreshes this
    // row, too.
    if ((_option->Kind == Text || _option->Kind == Number) && !_field->IsTyping()) _field->SetText(value);
    if (_option->Kind != Choice || _choice->Caption() == value) return;
    // A value that is none of the option's choices comes first in the list, until another one is chosen.
    std::vector<std::string> choices = _option->Choices;
    if (!std::ranges::count(choices, value)) choices.insert(choices.begin(), value);
    // `value` is surely in the list by now. With the choices Low and High, "High" gives place 1,
    // while an unknown "7" gives the list 7, Low, High and place 0.
    const int place = int(std::ranges::find(choices, value) - choices.begin());
    _choice->SetOptions(std::move(choices), place);
}

void ConsoleRow::Describe(Fields<ConsoleRow>& f) {
    f.Base<Component>();
    f("name", &ConsoleRow::_name);
    f("actionName", &ConsoleRow::_actionName);
    f("action", &ConsoleRow::_action);
    f("switch", &ConsoleRow::_switch);
    f("field", &ConsoleRow::_field);
    f("choice", &ConsoleRow::_choice);
}

// ---- opening

void DebugConsole::OnCreate() {
    Input::Get().Stepped.Subscribe(this, [this] { Watch(); });
}
void DebugConsole::OnDestroy() {
    // Gives back what `Open` reserved. The input may already be gone when everything is shut down.
    if (IsOpen() && Input::Exists()) Input::Get().Reserve(false);
}

void DebugConsole::Watch() {
    if (Input::Get().WasPressed(Key::F1) || IsTappedOpen()) IsOpen() ? Close() : Open();
    // Comes after the switch above, so the log is up to date in the very step in which the console
    // opens.
    if (IsOpen()) ShowLog();
}

// Tells whether three taps within a second ended in a strip at the middle of the screen's edge. On
// a screen of 1000 by 2000, x must lie between 400 and 600 and y beyond 1760. Taps count only
// while the console is closed, so they open it but never close it.
bool DebugConsole::IsTappedOpen() {
    constexpr double Quick = 1;  // seconds from the first to the third
    const Vec2 screen = Canvases::Get().ScreenSize();
    const auto isThere = [&](Vec2 point) {
        return std::abs(point.x - screen.x / 2) < screen.x * 0.1f && point.y > screen.y * 0.88f;
    };
    for (const Touch& touch : Input::Get().Touches())
        if (touch.Phase == TouchPhase::Ended && !IsOpen()) {
            // The touch must both begin and end in the strip, which rules out swipes; one
            // elsewhere starts the count anew.
            if (!isThere(touch.Start) || !isThere(touch.Position))
                _taps.clear();
            else
                _taps.push_back(Clock::Get().RealTime());
        }
    // Taps at 10.0, 10.4 and 10.9 open the console. With taps at 10.0, 10.6 and 11.2, the first is
    // dropped at the third, and two remain.
    std::erase_if(_taps, [](double time) { return time < Clock::Get().RealTime() - Quick; });
    if (_taps.size() < 3) return false;
    _taps.clear();
    return true;
}

bool DebugConsole::IsOpen() const {
    return _board->IsActiveSelf();
}

void DebugConsole::Open() {
    Input::Get().Reserve(true);
    _board->SetActive(true);
    // Happens at the first opening that finds options, and is tried again at the next one while
    // there are none.
    if (_categoryButtons.empty()) ShowCategories();
    // Opens the category shown last, with new rows that read the present values.
    if (!_categoryButtons.empty()) OpenCategory(_category);
}

void DebugConsole::Close() {
    _board->SetActive(false);
    Input::Get().Reserve(false);
}

// ---- options

void DebugConsole::ShowCategories() {
    const std::vector<std::string> categories = Options.Categories();
    for (const std::string& category : categories) {
        Button* button = Templates::Get().Create<Button>("tools/console_category", _categories.Get());
        const std::string name = category.empty() ? "No category" : category;
        button->GetObject().Name = name;
        button->GetObject().GetBelow<Label>(true)->SetText(name);
        // Captures the category itself, not the label's text: the group without a name is still ""
        // in the options.
        button->Clicked.Subscribe(this, [this, category] { OpenCategory(category); });
        _categoryButtons.emplace_back(button);
    }
    if (!categories.empty()) _category = categories.front();
}

void DebugConsole::OpenCategory(const std::string& category) {
    _category = category;
    const std::vector<std::string> categories = Options.Categories();
    // Button i belongs to `categories[i]`, as `ShowCategories` made them in that order. So the
    // categories must stay the same once the buttons exist.
    for (std::size_t i = 0; i < _categoryButtons.size(); ++i)
        _categoryButtons[i]->Get<Image>()->SetSprite(categories[i] == category ? "card_selected" : "card");
    DestroyAll(_rows);
    for (const ConsoleOption& option : Options.All()) {
        if (option.Category != category) continue;
        auto* row = Templates::Get().Create<ConsoleRow>("tools/console_option", _options.Get());
        row->Show(*this, option);
        _rows.emplace_back(row);
    }
}

void DebugConsole::Apply(const ConsoleOption& option, const std::string& text) {
    // Logs the use of an option even when the log is off: whoever presses a button in the console wants to see that it
    // was heard.
    LogBook::Get().Write(Log::Level::Info, text.empty() ? option.Name : option.Name + " = " + text);
    try {
        option.Write(text);
    } catch (const std::exception& e) {
        // An option that fails must not end the game: the reason goes to the log, and the refresh
        // below puts the option's real value back in place of the refused text.
        Log::Error("{}: {}", option.Name, e.what());
    }
    for (const Ref<ConsoleRow>& row : _rows)
        if (row) row->Refresh();
}

// ---- the log

void DebugConsole::ShowLog() {
    const std::size_t written = LogBook::Get().CountOfEntries();
    // This runs at each step, so it stops here unless something new was logged.
    if (written == _seenLines) return;
    _seenLines = written;
    const std::vector<LogBook::Entry> entries = LogBook::Get().Recent();
    // With 100 entries the first one shown is number 40; with 25 it is 0, since `min` keeps the
    // difference from going below zero.
    const std::size_t first = entries.size() - std::min<std::size_t>(entries.size(), ShownLines);
    // Labels are made only as the log grows, up to `ShownLines`, and are then filled again with
    // newer entries.
    while (_lineLabels.size() < entries.size() - first)
        _lineLabels.emplace_back(Templates::Get().Create<Label>("tools/console_line", _lines.Get()));
    // The level's number is the index, so there must be a colour for each level, in the same
    // order.
    constexpr ::Color colors[] = {Color(1, 1, 1), Color(1, 0.85f, 0.45f), Color(1, 0.45f, 0.4f)};
    for (std::size_t i = first; i < entries.size(); ++i) {
        Label& line = *_lineLabels[i - first];
        line.SetText(Utf16Part(Replace(entries[i].Text, "\n", " "), 0, LongestLine));
        line.SetColor(colors[int(entries[i].Level)]);
    }
    // Arranges the new texts first, so that the position below is set for the log at its new
    // height.
    Canvases::Get().Arrange();
    _log->SetVerticalPosition(0);  // the last line is at the bottom
}

void DebugConsole::Describe(Fields<DebugConsole>& f) {
    f.Base<Component>();
    f("board", &DebugConsole::_board);
    f("categories", &DebugConsole::_categories);
    f("options", &DebugConsole::_options);
    f("lines", &DebugConsole::_lines);
    f("log", &DebugConsole::_log);
    f.Method("Close", &DebugConsole::Close);
}
