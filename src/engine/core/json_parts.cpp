#include "engine/core/json_parts.h"

#include <algorithm>
#include <cctype>

namespace {

class PartScanner {
public:
    PartScanner(std::string_view text, std::size_t at) : _text(text), _at(at) { Skip(); }

    std::vector<JsonPart> Parts() {
        std::vector<JsonPart> parts;
        const bool isList = Next() == '[';
        if (!isList && Next() != '{') return parts;
        ++_at;
        for (Skip(); Next() != '}' && Next() != ']' && Next() != '\0'; Skip()) {
            JsonPart part;
            if (!isList) {
                part.Key = TakeText();
                Skip();
            }
            part.Begin = _at;
            TakeValue();
            part.End = _at;
            parts.push_back(part);
        }
        return parts;
    }

private:
    char Next() const { return _at < _text.size() ? _text[_at] : '\0'; }
    /// Moves on over spaces, comments, commas and colons.
    void Skip() {
        while (_at < _text.size()) {
            const std::string_view rest = _text.substr(_at);
            if (rest.starts_with("//"))
                _at = std::min(_text.find('\n', _at), _text.size());
            else if (rest.starts_with("/*"))
                _at = std::min(_text.find("*/", _at), _text.size() - 2) + 2;
            else if (std::isspace(static_cast<unsigned char>(rest[0])) || rest[0] == ',' || rest[0] == ':')
                ++_at;
            else
                break;
        }
    }
    std::string_view TakeText() {
        const std::size_t start = ++_at;
        while (_at < _text.size() && _text[_at] != '"') _at += _text[_at] == '\\' ? 2 : 1;
        _at = std::min(_at, _text.size());
        return _text.substr(start, _at++ - start);
    }
    void TakeValue() {
        int depth = 0;
        do {
            Skip();
            const char c = Next();
            if (c == '"') {
                TakeText();
            } else if (c == '{' || c == '[' || c == '}' || c == ']') {
                depth += c == '{' || c == '[' ? 1 : -1;
                ++_at;
            } else {
                while (_at < _text.size() && std::string_view(",]} \t\r\n/").find(_text[_at]) == std::string_view::npos)
                    ++_at;
            }
        } while (depth > 0 && _at < _text.size());
    }

    std::string_view _text;
    std::size_t _at;
};

}  // namespace

std::vector<JsonPart> JsonPartsOf(std::string_view text, std::size_t at) {
    return PartScanner(text, at).Parts();
}
