#include "artkit/sound/description.h"

#include <fmt/format.h>

namespace artkit::sound {

namespace {

/// Finds where the value at a path begins in a well-formed JSON text, for error messages.
class Locator {
public:
    explicit Locator(const std::string& text) : _text(WithoutComments(text)) {}

    std::size_t Find(std::string_view path) {
        std::size_t member = Space(0);
        while (!path.empty()) {
            path.remove_prefix(1);
            const std::string_view step = path.substr(0, path.find('/'));
            path.remove_prefix(step.size());
            const std::size_t found = Step(_at, step);
            if (found == std::string::npos) break;
            member = found;
        }
        return member;
    }

private:
    std::size_t Space(std::size_t at) { return _at = _text.find_first_not_of(" \t\r\n", at); }

    /// Moves `_at` to the value of a member or a list's item, and returns where the member's name, or the item, begins.
    std::size_t Step(std::size_t at, std::string_view step) {
        const bool object = _text[at] == '{';
        at = Space(at + 1);
        for (int index = 0; _text[at] != '}' && _text[at] != ']'; ++index) {
            const std::size_t begin = at;
            std::string name = std::to_string(index);
            if (object) {
                const std::size_t end = Skip(at);
                name = _text.substr(at + 1, end - at - 2);
                at = Space(Space(end) + 1);
            }
            if (name == step) return begin;
            at = Space(Skip(at));
            if (_text[at] == ',') at = Space(at + 1);
        }
        return std::string::npos;
    }

    std::size_t Skip(std::size_t at) {
        int depth = 0;
        do {
            const char c = _text[at];
            if (c == '"') {
                for (++at; _text[at] != '"'; ++at)
                    if (_text[at] == '\\') ++at;
                ++at;
            } else if (c == '{' || c == '[') {
                ++depth, ++at;
            } else if (c == '}' || c == ']') {
                --depth, ++at;
            } else {
                at = _text.find_first_of(depth > 0 ? "\"{}[]" : ",}] \t\r\n", at);
            }
        } while (depth > 0);
        return at;
    }

    std::string _text;
    std::size_t _at = 0;
};

}  // namespace

Document::Document(const std::filesystem::path& file)
    : File(file), Text(ReadFile(file)), Content(ParseJson(file, Text)) {
    if (!Content.is_object()) throw SourceError(file, Text, 0, "a sound description is a JSON object");
}

Members::Members(const Document& document, const Json& value, std::string path)
    : _document(&document), _value(&value), _path(std::move(path)) {}

void Members::Fail(const std::string& name, const std::string& what) const {
    const std::size_t offset = Locator(_document->Text).Find(name.empty() ? _path : _path + '/' + name);
    throw SourceError(_document->File, _document->Text, offset, name.empty() ? what : name + ": " + what);
}

const Json* Members::Find(const std::string& name) {
    _asked.insert(name);
    const auto found = _value->find(name);
    return found == _value->end() ? nullptr : &*found;
}

std::vector<std::string> Members::Names() const {
    std::vector<std::string> names;
    for (const auto& member : _value->items()) names.push_back(member.key());
    return names;
}

double Members::Number(const std::string& name, double fallback, double least, double most) {
    const Json* value = Find(name);
    if (!value) return fallback;
    if (!value->is_number() || value->get<double>() < least || value->get<double>() > most)
        Fail(name, fmt::format("must be a number from {} to {}", least, most));
    return value->get<double>();
}

std::vector<double> Members::Numbers(const std::string& name, std::size_t most) {
    const Json* value = Find(name);
    if (!value) return {};
    if (value->is_number()) return {value->get<double>()};
    std::vector<double> numbers;
    if (value->is_array())
        for (const Json& item : *value)
            if (item.is_number()) numbers.push_back(item.get<double>());
    if (numbers.empty() || numbers.size() > most || numbers.size() != value->size())
        Fail(name, fmt::format("must be a number or a list of up to {} numbers", most));
    return numbers;
}

std::vector<std::pair<double, double>> Members::Pairs(const std::string& name) {
    const Json* value = Find(name);
    if (!value) return {};
    std::vector<std::pair<double, double>> pairs;
    if (value->is_array())
        for (const Json& item : *value)
            if (item.is_array() && item.size() == 2 && item[0].is_number() && item[1].is_number())
                pairs.emplace_back(item[0].get<double>(), item[1].get<double>());
    if (pairs.empty() || pairs.size() != value->size()) Fail(name, "must be a list of pairs of numbers");
    return pairs;
}

std::string Members::Text(const std::string& name, const std::string& fallback) {
    const Json* value = Find(name);
    if (!value) return fallback;
    if (!value->is_string()) Fail(name, "must be a text");
    return value->get<std::string>();
}

bool Members::Flag(const std::string& name, bool fallback) {
    const Json* value = Find(name);
    if (!value) return fallback;
    if (!value->is_boolean()) Fail(name, "must be true or false");
    return value->get<bool>();
}

Members Members::Object(const std::string& name) {
    static const Json empty = Json::object();
    const Json* value = Find(name);
    if (value && !value->is_object()) Fail(name, "must be an object");
    return {*_document, value ? *value : empty, _path + '/' + name};
}

std::vector<Members> Members::Objects(const std::string& name) {
    std::vector<Members> objects;
    const Json* value = Find(name);
    if (!value) return objects;
    if (!value->is_array()) Fail(name, "must be a list of objects");
    for (std::size_t i = 0; i < value->size(); ++i) {
        const std::string path = fmt::format("{}/{}", name, i);
        if (!(*value)[i].is_object()) Fail(path, "must be an object");
        objects.push_back({*_document, (*value)[i], _path + '/' + path});
    }
    return objects;
}

void Members::End() const {
    for (const auto& member : _value->items())
        if (!_asked.contains(member.key())) Fail(member.key(), "is not known here");
}

}  // namespace artkit::sound
