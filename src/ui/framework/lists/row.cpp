#include "ui/framework/lists/row.h"

#include <algorithm>
#include <cctype>

#include "engine/ui/controls/input_field.h"
#include "engine/ui/label.h"
#include "ui/framework/tips/tip_handler.h"

namespace {
void Add(std::size_t& number, unsigned part) {
    number = (number ^ part) * 0x100000001b3;
}
constexpr std::size_t Nothing = 0xcbf29ce484222325;

const Object& RowOf(const Object& part) {
    const Object* row = &part;
    while (row && row->Tag != Row::Tag) row = row->Parent();
    return row ? *row : part;
}

void Read(const Object& object, std::size_t& meaning) {
    if (!object.IsActive() || object.Get<InputField>()) return;  // a field stays the same, whatever is typed
    for (const auto& component : object.Components()) {
        if (const auto* label = dynamic_cast<const Label*>(component.get())) {
            bool isTag = false;  // which only colours the words
            for (const char c : label->Text()) {
                if (c == '<' || c == '>') isTag = c == '<';
                if (const auto letter = static_cast<unsigned char>(c); letter >= 'A' && !isTag) Add(meaning, letter);
            }
        } else if (const auto* tip = dynamic_cast<const TipHandler*>(component.get())) {
            Add(meaning, unsigned(tip->sid));
        }
    }
    for (const auto& child : object.Children()) Read(*child, meaning);
}

bool IsDigit(char c) {
    return c >= '0' && c <= '9';
}

void ReadAmounts(const Object& object, std::size_t& amounts) {
    if (!object.IsActive()) return;
    if (const auto* label = object.Get<Label>()) {
        const std::string& text = label->Text();
        if ((text.size() > 1 && text[0] == 'x' && IsDigit(text[1])) || Row::IsMoney(text))
            for (const char c : text) Add(amounts, static_cast<unsigned char>(c));
    }
    for (const auto& child : object.Children()) ReadAmounts(*child, amounts);
}

/// The first number, also one like "12 500" or "1:02:30". 0 without any.
std::int64_t NumberIn(std::string_view text) {
    std::int64_t number = 0;
    for (std::size_t i = std::min(text.find_first_of("0123456789"), text.size()); i < text.size(); ++i)
        if (IsDigit(text[i]))
            number = number * 10 + (text[i] - '0');
        else if (i + 1 == text.size() || !IsDigit(text[i + 1]))
            break;
    return number;
}
std::int64_t PriceOn(const Object& button) {
    if (!button.IsActive()) return 0;
    const auto* label = button.Get<Label>();
    std::int64_t price = label ? NumberIn(label->Text()) : 0;
    for (const auto& child : button.Children()) price = price ? price : PriceOn(*child);
    return price;
}
}  // namespace

std::size_t Row::MeaningOf(const Object& part) {
    std::size_t meaning = Nothing;
    for (const char letter : part.Tag) Add(meaning, static_cast<unsigned char>(letter));  // as whose cross it is
    Read(RowOf(part), meaning);
    return meaning;
}

bool Row::IsMoney(std::string_view text) {
    const auto isCapital = [](char c) { return c >= 'A' && c <= 'Z'; };
    for (std::size_t at = text.find(' '); at != text.npos; at = text.find(' ', at + 1)) {
        const std::string_view code = text.substr(at + 1, 3);
        const bool endsThere = at + 4 >= text.size() || !std::isalnum(static_cast<unsigned char>(text[at + 4]));
        if (at > 0 && IsDigit(text[at - 1]) && code.size() == 3 && std::ranges::all_of(code, isCapital) && endsThere)
            return true;
    }
    return false;
}

Row::Terms Row::TermsOf(const Object& part) {
    Terms terms{MeaningOf(part), Nothing, PriceOn(part)};
    ReadAmounts(RowOf(part), terms.Amounts);
    return terms;
}
