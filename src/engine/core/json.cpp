#include "engine/core/json.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/core/fields.h"
#include "engine/core/text/utf8.h"

namespace {

/// How deep JSON may be nested. Trees are copied, compared and written by recursion: a text from outside must not
/// decide how deep the stack gets.
constexpr std::size_t DeepestNesting = 128;

/// Turns a position in a text into its line and column, such as "3:14", for error messages.
std::string PlaceOf(std::string_view text, std::size_t position) {
    std::size_t line = 1, column = 1;
    for (char c : text.substr(0, position > 0 ? position - 1 : 0)) {
        ++column;
        if (c == '\n') ++line, column = 1;
    }
    return fmt::format("{}:{}", line, column);
}

std::string ComplaintOf(std::string_view text, const nlohmann::detail::exception& e, std::size_t position) {
    std::string_view what = e.what();
    if (const auto at = what.find("syntax error"); at != what.npos) what.remove_prefix(at);
    constexpr std::size_t MostQuoted = 200;  // the parser may quote the whole text
    if (what.size() > MostQuoted) what = what.substr(0, std::min(what.find("; last read"), MostQuoted));
    return fmt::format("{}: {}", PlaceOf(text, position), what);
}

}  // namespace

Json ParseJson(std::string_view text) {
    Json tree;
    FromJson(text, tree);
    return tree;
}

// ---- writing

void JsonWriter::Separate() {
    if (_needsComma) _text += ',';
    _needsComma = true;
}
void JsonWriter::Raw(std::string_view text) {
    Separate();
    _text += text;
}
void JsonWriter::Open(char bracket) {
    Separate();
    _text += bracket;
    _needsComma = false;
}
void JsonWriter::Close(char bracket) {
    _text += bracket;
    _needsComma = true;
}
void JsonWriter::Key(std::string_view key) {
    Separate();
    Quote(key);
    _text += ':';
    _needsComma = false;
}
void JsonWriter::Int(std::int64_t value) {
    Raw(fmt::format_int(value).c_str());
}
void JsonWriter::Unsigned(std::uint64_t value) {
    Raw(fmt::format_int(value).c_str());
}

namespace {
template <class T>
std::string NumberText(T value) {
    if (!std::isfinite(value)) return "null";  // JSON has no other word for infinity
    std::string text = fmt::format("{}", value);
    if (text.find_first_of(".e") == text.npos) text += ".0";
    return text;
}
}  // namespace
void JsonWriter::Float(double value) {
    Raw(NumberText(value));
}
void JsonWriter::Float(float value) {
    Raw(NumberText(value));
}

void JsonWriter::Text(std::string_view value) {
    Separate();
    Quote(value);
}

void JsonWriter::Quote(std::string_view text) {
    if (!IsUtf8(text)) return Quote(CleanUtf8(text));  // otherwise no one could read the whole record again
    _text += '"';
    for (const char c : text) {
        switch (c) {
            case '"':
                _text += "\\\"";
                break;
            case '\\':
                _text += "\\\\";
                break;
            case '\n':
                _text += "\\n";
                break;
            case '\r':
                _text += "\\r";
                break;
            case '\t':
                _text += "\\t";
                break;
            case '\b':
                _text += "\\b";
                break;
            case '\f':
                _text += "\\f";
                break;
            default:
                if (static_cast<unsigned char>(c) < 0x20)
                    fmt::format_to(std::back_inserter(_text), "\\u{:04x}", int(c));
                else
                    _text += c;
        }
    }
    _text += '"';
}

void JsonWriter::Tree(const Json& value) {
    Raw(value.dump(-1, ' ', false, Json::error_handler_t::replace));
}

void ValueTypeFor<Json>::Write(JsonWriter& out, const void* value, FieldFlags) const {
    out.Tree(*static_cast<const Json*>(value));
}
bool ValueTypeFor<Json>::IsDefault(const void* value) const {
    return static_cast<const Json*>(value)->is_null();
}

// ---- reading

void ValueType::Refuse(std::string_view got) const {
    throw JsonError(fmt::format("expected {}, got {}", Expected(), got));
}

namespace {

/// Hands each piece of JSON, from a text or a tree, to the value that it belongs to.
class Reader : public nlohmann::json_sax<Json> {
public:
    Reader(Slot root, const ReadContext& context) : _root(root), _context(context) { _frames.reserve(8); }

    bool null() override {
        return Scalar([&](Slot s) { s.type->Null(s, _context); }, nullptr);
    }
    bool boolean(bool v) override {
        return Scalar([&](Slot s) { s.type->Bool(s, v, _context); }, v);
    }
    bool number_integer(std::int64_t v) override {
        return Scalar([&](Slot s) { s.type->Int(s, v, _context); }, v);
    }
    bool number_unsigned(std::uint64_t v) override {
        if (v > std::uint64_t(INT64_MAX)) return number_float(double(v), {});
        return number_integer(std::int64_t(v));
    }
    bool number_float(double v, const std::string&) override {
        return Scalar([&](Slot s) { s.type->Float(s, v, _context); }, v);
    }
    bool string(std::string& v) override {
        return Scalar([&](Slot s) { s.type->Text(s, v, _context); }, v);
    }
    bool binary(Json::binary_t&) override { return false; }

    bool start_object(std::size_t) override { return Open(false); }
    bool start_array(std::size_t) override { return Open(true); }
    bool end_object() override { return Close(); }
    bool end_array() override { return Close(); }
    bool key(std::string& name) override {
        _frames.back().key = name;
        return true;
    }
    bool parse_error(std::size_t position, const std::string&, const nlohmann::detail::exception& e) override {
        throw JsonError(ComplaintOf(text, e, position));
    }

    void Tree(const Json& value) {
        switch (value.type()) {
            case Json::value_t::object:
                start_object(0);
                for (const auto& [name, member] : value.items()) {
                    _frames.back().key = name;
                    Tree(member);
                }
                end_object();
                break;
            case Json::value_t::array:
                start_array(0);
                for (const Json& element : value) Tree(element);
                end_array();
                break;
            case Json::value_t::string:
                Scalar([&](Slot s) { s.type->Text(s, value.get_ref<const std::string&>(), _context); }, value);
                break;
            case Json::value_t::boolean:
                boolean(value.get<bool>());
                break;
            case Json::value_t::number_integer:
                number_integer(value.get<std::int64_t>());
                break;
            case Json::value_t::number_unsigned:
                number_unsigned(value.get<std::uint64_t>());
                break;
            case Json::value_t::number_float:
                number_float(value.get<double>(), {});
                break;
            default:
                null();
        }
    }

    std::string_view text;

private:
    struct Frame {
        Slot slot;
        std::string key;
        int count = 0;
        bool isArray;
        Json* tree = nullptr;  // set while a whole value is being kept
    };

    /// Finds the slot into which the next value of the JSON text goes.
    Slot Next() {
        if (_frames.empty()) return _root;
        Frame& frame = _frames.back();
        const int index = frame.count++;
        if (!frame.slot.type) return {};
        return frame.isArray ? frame.slot.type->Element(frame.slot, index, _context)
                             : frame.slot.type->Member(frame.slot, frame.key, _context);
    }
    static bool IsTree(const Slot& slot) { return slot.type == &TypeOf<Json>(); }
    /// Finds the place of the next value in the tree that is being built; null when no tree is.
    Json* NextInTree() {
        if (_frames.empty() || !_frames.back().tree) return nullptr;
        Frame& frame = _frames.back();
        if (frame.isArray) {
            frame.tree->push_back(nullptr);
            return &frame.tree->back();
        }
        return &(*frame.tree)[frame.key];
    }

    template <class Take, class Value>
    bool Scalar(Take take, const Value& value) {
        try {
            if (Json* place = NextInTree()) {
                *place = value;
            } else if (const Slot slot = Next(); IsTree(slot)) {
                if (slot.setter)
                    slot.setter->Set(slot.target, Json(value), _context);
                else
                    *static_cast<Json*>(slot.target) = value;
            } else if (slot.type) {
                take(slot);
            }
        } catch (const JsonError& e) {
            Fail(e);
        }
        return true;
    }
    bool Open(bool isArray) {
        if (_frames.size() == DeepestNesting) throw JsonError(fmt::format("nested deeper than {}", DeepestNesting));
        try {
            Json* place = NextInTree();
            Slot slot;
            if (!place) {
                slot = Next();
                if (IsTree(slot))
                    place = slot.setter ? &_pending : static_cast<Json*>(slot.target);
                else if (slot.type && isArray)
                    slot.type->BeginArray(slot, _context);
                else if (slot.type)
                    slot.type->BeginObject(slot, _context);
            }
            if (place) *place = isArray ? Json::array() : Json::object();
            _frames.push_back({slot, {}, 0, isArray, place});
        } catch (const JsonError& e) {
            Fail(e);
        }
        return true;
    }
    bool Close() {
        try {
            const Frame& frame = _frames.back();
            if (frame.slot.setter)
                frame.slot.setter->Set(frame.slot.target, std::exchange(_pending, nullptr), _context);
            else if (frame.slot.type && !frame.tree)
                frame.slot.type->End(frame.slot, frame.count, _context);
        } catch (const JsonError& e) {
            Fail(e);
        }
        _frames.pop_back();
        if (!_frames.empty()) EndMember(_frames.back());
        return true;
    }
    void EndMember(const Frame& frame) {
        if (frame.isArray || frame.tree || !frame.slot.type) return;
        try {
            frame.slot.type->EndMember(frame.slot, frame.key, _context);
        } catch (const JsonError& e) {
            Fail(e);
        }
    }
    [[noreturn]] void Fail(const JsonError& e) const {
        std::string path;
        for (const Frame& frame : _frames) {
            if (frame.isArray)
                path += fmt::format("[{}]", frame.count - 1);
            else
                path += (path.empty() ? "" : ".") + frame.key;
        }
        throw JsonError(path.empty() ? e.what() : fmt::format("{}: {}", path, e.what()));
    }

    Slot _root;
    const ReadContext& _context;
    std::vector<Frame> _frames;
    Json _pending;
};

}  // namespace

void ReadJson(std::string_view text, Slot into, const ReadContext& context) {
    Reader reader(into, context);
    reader.text = text;
    Json::sax_parse(text, &reader, nlohmann::detail::input_format_t::json, true, true);
}

void ReadJson(const Json& tree, Slot into, const ReadContext& context) {
    Reader(into, context).Tree(tree);
}

void Field::Set(void* record, const Json& value, const ReadContext& context) const {
    if (set) return set(At(record), setter, value, context);
    ReadJson(value, Slot{type, At(record), flags, nullptr}, context);
}

namespace {
template <class Item>
const Item* FindByName(const std::vector<Item>& items, std::string_view name, bool ignoreCase = false) {
    // Searches a class's table of fields or methods from its end, so that the class's own entry is found before an
    // inherited one of the same name.
    for (auto item = items.rbegin(); item != items.rend(); ++item) {
        if (item->name.size() != name.size()) continue;
        if (ignoreCase ? strncasecmp(item->name.data(), name.data(), name.size()) == 0 : item->name == name)
            return &*item;
    }
    return nullptr;
}
}  // namespace
const Field* FieldTable::Find(std::string_view name, bool ignoreCase) const {
    return FindByName(fields, name, ignoreCase);
}
const Method* FieldTable::FindMethod(std::string_view name) const {
    return FindByName(methods, name);
}
const EventField* FieldTable::FindEvent(std::string_view name) const {
    return FindByName(events, name);
}

void FieldTable::AddField(const char* name, const ValueType& type, FieldFlags flags, std::ptrdiff_t offset) {
    fields.push_back({name, &type, flags, offset, {}, nullptr});
}
void FieldTable::AddSetter(const char* name, const ValueType& type, std::ptrdiff_t base, const MemberBytes& setter,
                           decltype(Field::set) set) {
    fields.push_back({name, &type, ReadOnly, base, setter, set});
}
void FieldTable::AddMethod(const char* name, std::ptrdiff_t base, const MemberBytes& method,
                           decltype(::Method::call) call) {
    methods.push_back({name, base, method, call});
}
void FieldTable::AddEvent(const char* name, std::ptrdiff_t base, const MemberBytes& event,
                          decltype(EventField::at) at) {
    events.push_back({name, base, event, at});
}
